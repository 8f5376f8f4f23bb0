import { accountingConnection } from '../../../api/network/catalogue/accounting-connection';
import { accounts, type SavedDocument } from '../../../api/network/catalogue/accounts';
import { failureText, tellFailure } from '../../../api/network/catalogue/notices';
import type { Failure } from '../../../api/network/gateway';
import { oneAtATime } from '../../../core/one-at-a-time';
import { sameId } from '../../../core/values';
import { GLOBAL_TOAST } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import type { Session } from '../../../records/session';
import { isInDoubt, maySend, sendOnce } from '../../../shell/send-once';
import { documentWord } from '../documents';
import { editForm, editing } from './editing';
import { findSent } from './find-sent';
import { keepIDs, type Refusal, type WrittenDocument } from './written-document';

/** The accounting software wants people to sign in again. */
const NOT_CONNECTED = 401;

/**
 * Sends the document. When it is refused, people are told, keep their form, and nothing comes back.
 * Whoever gives `onConnected` goes on from there once the accounting software is connected again.
 */
export async function send(
  session: Session,
  written: WrittenDocument,
  onConnected?: () => void,
): Promise<SavedDocument | undefined> {
  // A back press may close it before the answer comes.
  const form = editForm();
  try {
    const sending = accounts.invoice.edit.for(session, written.id, written);
    const word = documentWord(editing.type) ?? 'invoice';
    const saved = await sendOnce(form, sending, findSent(form, written, word));
    return session.signal.aborted ? undefined : saved;
  } catch (failure) {
    if (!session.signal.aborted) tellRefusal(form, failure as Failure | undefined, onConnected);
    return undefined;
  }
}

function tellRefusal(form: HTMLFormElement, failure?: Failure, onConnected?: () => void): void {
  const refusal = Object(failure?.msg) as Refusal;
  keepIDs(form, refusal);
  if (!sameId(refusal.code, NOT_CONNECTED)) {
    void dialogs.alert(refusal.info || failureText(failure));
    return;
  }
  if (!onConnected) GLOBAL_TOAST.show('There was a problem authenticating with Xero.');
  void accountingConnection.auth.xero(onConnected);
}

const alone = oneAtATime();

/** One tap at a time. What may have been saved already is looked for first. */
export function once(work: () => Promise<unknown>): Promise<void> {
  const form = editForm();
  return alone(async () => {
    if (!isInDoubt(form) || (await maySend(form).catch(tellFailure))) await work();
  }, form);
}
