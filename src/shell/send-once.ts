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
/** The same by what it was, for what people may begin anew in another form. */
const texts = new Set<string>();

/**
 * Sends what would be there twice if it were sent twice. When the answer gets lost, people decide about
 * the next try from the same form, or with the same text; it rejects with nothing when they would rather not.
 * Only the command belongs in here: what fails after its answer leaves nothing in doubt.
 *
 *     const { success } = await sendOnce(() => leads.editLead.for(session, id, posted), form);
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
  if (forms.has(form) || texts.has(key)) {
    const answer = await dialogs.confirm(MAY_BE_THERE, 'Send again?', 'Send again,Cancel');
    if (answer !== AGAIN) throw undefined;
  }
  try {
    const reply = await send();
    forms.delete(form);
    texts.delete(key);
    return reply;
  } catch (failure) {
    if (isUnconfirmed(failure)) {
      forms.add(form);
      if (key) texts.add(key);
      // People look whether it is there. Callers themselves bring what the device keeps.
      window.dispatchEvent(new Event('records.changed'));
    }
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
