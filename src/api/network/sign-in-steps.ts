import { type Id, isOn } from '../../core/values';
import { myNS } from '../../namespace';
import { currentSession } from '../../records/session';
import { rememberHash } from '../base/remember-hash';
import { settingsSave, usePassingPassword } from '../settings';
import { type Asks, family } from './catalogue/command';
import { stepTaken } from './steps-left';

const security = family('security');

/** Whether the token that a device keeps still spares the worker the code. */
export const checkDeviceToken = security
  .sent({ once: false, title: 'Confirming Identity' })
  .promise('check', (token: string): Asks<{ success?: unknown }> => ({ token }));

export type CodeMethod = 'sms' | 'email';

export const requestCode = security
  .sent({ once: false, title: 'Requesting Code' })
  .promise('requestotp', (method: CodeMethod) => ({ method }));

/** Brings the token that spares this device the next code. */
export const verifyCode = security
  .sent({ once: false, title: 'Verifying Code' })
  .promise('verifyotp', (code: string): Asks<{ userID: Id; token: string }> => ({ code }));

const sendPassword = family('user')
  .sent({ once: false, title: 'Updating Password...' })
  .promise('reset', (pw: string) => ({ pw }));

/** Gives the worker a new password. From then on the device sends and keeps its hash. */
export async function resetPassword(
  userID: Id,
  companyID: Id,
  password: string,
  showPreloader: boolean,
): Promise<void> {
  const { signal } = currentSession();
  await sendPassword(password, showPreloader);
  const hash = await rememberHash(userID, companyID, password);
  // Whoever has left meanwhile signs in with the new password next time.
  if (signal.aborted) return;

  const { settings, loginDetails } = myNS;
  const isRemembered = isOn(settings.hasPassword);
  loginDetails.password = hash;
  if (isRemembered) {
    Object.assign(settings, { password: hash, passwordLength: password.length, hasPassword: true });
    settingsSave();
  } else {
    usePassingPassword(hash);
  }
  await stepTaken('reset_password', userID, isRemembered ? hash : '');
}
