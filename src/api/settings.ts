import { wait } from '../core/wait';
import { myNS } from '../namespace';
import type { Settings } from '../records/shared-records';
import { withCallbacks } from './base/callbacks';
import { config as stored } from './db/config';
import { transactionError } from './db/error-report';
import { update } from './db/layout/update';

/** A save waits this long, so that what its caller changes meanwhile is in it. */
const SAVE_AFTER = 100;
const SAVE_NEW_VERSION_AFTER = 3000;

/** A password that serves this run of the app only and is never stored. */
let passingPassword: string | undefined;

export function usePassingPassword(password: string): void {
  passingPassword = password;
  myNS.settings.password = password;
}

/** A worker has signed in with it who wants it remembered after all. */
export function mayStorePassword(password: string): void {
  if (password === passingPassword) passingPassword = undefined;
}

/** The company's device management has set it. */
export function useManagedPassword(password: string): void {
  usePassingPassword(password);
  Object.assign(myNS.settings, { passwordLength: password.length, hasPassword: true });
}

/**
 * Lays the stored settings over the defaults. When they come from an older build, the database is
 * brought up to date first. If that fails, the version stays, so the next start tries again.
 */
export async function settingsLoad(): Promise<void> {
  const { settings, config } = myNS;
  for (const [key, value] of Object.entries(await stored.load.promise())) {
    Object.assign(settings, { [key]: inMemory(key, value) });
  }
  if (Number(settings.version) >= config.version) return;
  if (!(await update.promise(Number(settings.version)))) return;
  settings.version = config.version;
  setTimeout(() => stored.save.promise(toStore()).catch(transactionError), SAVE_NEW_VERSION_AFTER);
}

function inMemory(key: string, stored: unknown): unknown {
  if (stored === 'true') return true;
  if (stored === 'false') return false;
  if (key === 'autoSignOn' && (stored === '0' || stored === '1')) return Number(stored);
  return stored;
}

async function save(): Promise<void> {
  const { settings } = myNS;
  settings.limitRepeatables = Number(settings.limitRepeatables);
  await wait(SAVE_AFTER);
  await stored.save.promise(toStore());
}

/**
 * Writes all settings. Every call writes, and answers when its own write is done. Without `failed`
 * a failure is shown to the person.
 */
export const settingsSave = Object.assign(withCallbacks(save, 0, transactionError), {
  promise: save,
});

/** Without the passing password: what the record lacks stays in the store as it was. */
function toStore(): Partial<Settings> {
  const { password, ...others } = myNS.settings;
  return password === passingPassword ? others : myNS.settings;
}
