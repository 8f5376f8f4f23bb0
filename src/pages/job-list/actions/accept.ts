/*
 * Lets a worker take a job: ask, tell the server, then bring the row, the device and the history
 * into line. Nothing on the device changes until the server has agreed.
 */
import { transactionError } from '../../../api/db/error-report';
import { updateEx } from '../../../api/db/job/write-jobs';
import { addJobHistory, status } from '../../../api/job/status-change';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import { failureText } from '../../../api/network/catalogue/notices';
import { activePage, GLOBAL_TOAST } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { openRow } from '../open-row';
import type { JobRow } from '../rows';

const YES = 1;

/** Makes a job the worker's and opens it. */
export async function accept(job: JobRow): Promise<void> {
  const session = currentSession();
  // Taken before the first wait, so that it is the page on which the worker tapped.
  const from = activePage();
  const question = 'Are you sure you wish to accept this job?';
  if ((await dialogs.confirm(question, 'Accept?', 'Yes,No')) !== YES) return;
  try {
    await jobCommands.acceptJob.for(session, job.jobID);
  } catch (failure) {
    await dialogs.alert(failureText(failure), 'Sorry');
    return;
  }
  // The row itself is changed too, as `openRow` gets this same object.
  job.assignedTo = Number(session.userID);
  // The server has accepted by now, so a failed write is reported and the rest goes on.
  await updateEx(job.jobID, { assignedTo: job.assignedTo }).catch(transactionError);
  addJobHistory(job.jobID, status.ACCEPTED, 'Accepted Job.');
  // Whoever has left the page meanwhile isn't pulled into the job, but still gets the toast.
  if (!from?.signal.aborted) await openRow(job);
  GLOBAL_TOAST.show('Successfully accepted job.');
}
