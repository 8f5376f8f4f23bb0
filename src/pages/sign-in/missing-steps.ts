import { user } from '../../api/db/user';
import { logOut } from '../../api/network/log-out';
import { loginResponse, type SignedIn } from '../../api/network/sign-in';
import { settingsSave } from '../../api/settings';
import { isAsked, isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';

interface MissingStep {
  applies(reply: SignedIn): boolean;
  /** What people can do. */
  advice: string;
}

/** What a company may ask for between sign-in and work, and the app has no screen for yet. */
const missingSteps: MissingStep[] = [
  {
    applies: ({ reset_password }) => isAsked(reset_password),
    advice:
      'Your password has expired. Please set a new one on the Quillaven website, then sign in with it.',
  },
  {
    applies: ({ two_fa_required }) => isAsked(two_fa_required),
    advice:
      "Your account needs a verification code, which this version can't ask for yet. Please contact your office.",
  },
  {
    applies: ({ multiSessionPrevention }) => multiSessionPrevention === true,
    advice:
      "Your account works on one device at a time, which this version can't watch over yet. Please contact your office.",
  },
];

/**
 * Signs the worker out again when the company asks for a step that can't be taken, and tells why.
 * What the sign-in left for the next one goes too, so that nobody passes the step by off line.
 */
export async function refuseUnfinishedSignIn(reply: SignedIn): Promise<string | undefined> {
  const step = missingSteps.find(({ applies }) => applies(reply));
  if (!step) return undefined;
  logOut();
  Object.assign(myNS.settings, { hasPassword: false, password: '', passwordLength: 0 });
  await user.update.promise(reply.userID, { password: '' });
  await new Promise<void>(settingsSave);
  return step.advice;
}

/**
 * For an account that is limited to one device while nothing can watch over it. On line its sign-in
 * is refused; off line the limit becomes known when the worker is in already, if there is a signal.
 */
export async function endUnwatchedSession(): Promise<void> {
  const reply = loginResponse();
  if (!reply || !isOn(quillavenState.offlineMode)) return;
  const advice = await refuseUnfinishedSignIn({ ...reply, multiSessionPrevention: true });
  window.indexPage?.open();
  if (advice) void dialogs.alert(advice);
}
