import { log_error } from '../api/base/log-error';
import { exists, writeFile } from '../api/file-tree/data-files';
import { errors, NO_CONNECTION } from '../api/network/errors';
import { isUnconfirmed } from '../api/network/gateway';
import { isOn } from '../core/values';
import { quillavenState } from '../namespace';
import { dialogs } from '../platform/dialogs';
import { currentSession } from '../records/session';

const AGAIN = 1;

export const MAY_BE_THERE =
  'This was sent before and may have gone through. Sent again, it may be saved or paid twice.';

/** What was last sent from these was not confirmed. */
const forms = new WeakSet<HTMLElement>();
/** The same by what it was, and what is on its way: people may begin it anew in another form, or after a restart. */
const texts = new Set<string>();

/** Where the next start finds them. No tool of repair empties this folder. */
const FILE = ['misc', 'unconfirmed.json'] as const;

/** Reads the file first, then writes it, one change after the other. */
let kept = exists(...FILE)
  .then(async (file) => {
    const ofLastRun: string[] = file ? JSON.parse(await file.text()) : [];
    for (const text of ofLastRun) texts.add(text);
  })
  .catch(log_error);

function keepTexts(): Promise<void> {
  kept = kept.then(() => writeFile(...FILE, JSON.stringify([...texts]))).catch(log_error);
  return kept;
}

function remember(text: string): Promise<void> {
  texts.add(text);
  return keepTexts();
}

function forget(text: string): void {
  if (texts.delete(text)) void keepTexts();
}

/**
 * Sends what would be there twice if it were sent twice. When the answer gets lost, people decide about
 * the next try from the same form, or with the same text; it rejects with nothing when they would rather not.
 * Only the command belongs in here: what fails after its answer leaves nothing in doubt.
 *
 *     const { success } = await sendOnce(() => leadCommands.editLead.for(session, id, posted), form);
 */
export async function sendOnce<Reply>(
  send: () => Promise<Reply>,
  form: HTMLElement,
  text = '',
): Promise<Reply> {
  // Some commands would answer with nothing, as if it had gone through.
  if (isOn(quillavenState.offlineMode)) throw { msg: NO_CONNECTION, type: errors.NO_NETWORK };
  // Another company has other records of the same ids.
  const key = text && `${currentSession().companyID} ${text}`;
  if (key) await kept;
  const isInDoubt = forms.has(form) || texts.has(key);
  if (isInDoubt) {
    const answer = await dialogs.confirm(MAY_BE_THERE, 'Send again?', 'Send again,Cancel');
    if (answer !== AGAIN) throw undefined;
  }
  // Before it goes out: the app may be ended at any moment.
  if (key) await remember(key);
  try {
    const reply = await send();
    forms.delete(form);
    forget(key);
    return reply;
  } catch (failure) {
    if (isUnconfirmed(failure)) {
      forms.add(form);
      // Another one with this text may have been answered meanwhile.
      if (key) void remember(key);
      // People look whether it is there. Callers themselves bring what the device keeps.
      window.dispatchEvent(new Event('records.changed'));
    } else if (!isInDoubt) forget(key);
    throw failure;
  }
}

/**
 * The server has confirmed what was sent from a form. Whoever has left it by then sees the change where they
 * are, and would otherwise add the record again. They aren't taken anywhere.
 */
export function tellIfLeft(form: Element, what: 'records' | 'tables' | 'jobs'): boolean {
  if (!form.isConnected) window.dispatchEvent(new Event(`${what}.changed`));
  return !form.isConnected;
}
