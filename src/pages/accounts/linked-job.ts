/*
 * Leads from a quote or an invoice to its job. The server's answer decides whether a new job is
 * begun in the editor, the existing one is opened, or people are told why neither happens.
 */
import { COMPLETED, isOpenTo } from '../../api/db/job/job-row';
import { accountCommands } from '../../api/network/catalogue/accounts';
import { tellFailure } from '../../api/network/catalogue/notices';
import { type Id, isOn, sameId } from '../../core/values';
import { myNS } from '../../namespace';
import { activePage, pageToShow } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { ask } from './ask';

/** Opens the job of a quote or an invoice, or begins one. */
export async function openLinkedJob(id: Id, number: string): Promise<void> {
  const from = activePage();
  const found = await ask(accountCommands.invoice.job, id);
  // People may have left the page while the answer was coming, and mustn't be pulled away from
  // where they are now.
  if (!found || from?.signal.aborted) return;
  if (!isOn(found.hasJob)) {
    const { id: clientID, primarycontact } = found.clientData;
    const editor = await pageToShow('jobnewPage');
    await editor.newFromInvoice(id, clientID, primarycontact, 'quotelist', number);
    return;
  }
  // Comes before the question of whose job it is, so even the user's own job is refused once
  // completed.
  if (sameId(found.job.status, COMPLETED)) {
    const refusal = 'A job has already been completed for this Quote/Invoice.';
    void dialogs.alert(refusal, 'Error');
  } else if (isOpenTo(myNS.session.userID, found.job)) {
    const jobs = await pageToShow('joblistPage');
    await jobs.openJob(found.id).catch(tellFailure);
  } else {
    void dialogs.alert('Job is already assigned to another user.', 'Error');
  }
}
