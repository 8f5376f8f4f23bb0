/** What the server has of the job that is being saved. */
import { scheduler } from '../../api/network/catalogue/scheduler';
import { type Id, isSetId } from '../../core/values';
import { find } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { readMoment } from './details/dates';
import { control, editor, editorForm, put, type Row, type Unconfirmed } from './editor';
import { linkDocument } from './invoice/choice';

const YES = 1;
const DAY = 86_400;

/** From now on a further try changes the job. */
export function keepMade({ id, invoiceID, data }: { id: Id; invoiceID: Id; data: Row }): void {
  editor.isMade = true;
  put({ jobID: id });
  find(editorForm(), '#job_recurring_section').hidden = true;
  if (isSetId(invoiceID)) linkDocument(invoiceID, `#${data.invoiceNumber || invoiceID}`);
  else control('invoiceID').value = String(invoiceID ?? 0);
}

export const sentJob = (): Unconfirmed => ({
  title: control('title').value,
  assignedTo: control('assignedTo').value,
  start: readMoment('due'),
});

/**
 * The server may have carried out what it didn't confirm. A new job is looked for, and changed if it is
 * there; else people say whether to send it once more.
 */
export async function maySaveAgain(sent: Unconfirmed): Promise<boolean> {
  const isNewJob = editor.jobMode === 'job' && !isSetId(control('jobID').value);
  const made = isNewJob && (await findMade(sent));
  if (made) {
    const question = `The server has a job "${made.title}" with the ID #${made.id}. Is it this one?`;
    const answer = await dialogs.confirm(question, 'Saved already?', 'Yes,No');
    if (answer === YES) {
      const { data } = await scheduler.getJobDetails.promise('job', made.id as Id);
      keepMade({ id: made.id as Id, invoiceID: data.invoiceID as Id, data });
    }
    return answer !== 0;
  }
  const warning = 'This may have been saved already. Saving it again may then do so twice.';
  return (await dialogs.confirm(warning, 'Save again?', 'Save again,Cancel')) === YES;
}

/** The newest job of that title around that time: the office may have another clock than the phone. */
async function findMade({ title, assignedTo, start }: Unconfirmed): Promise<Row | undefined> {
  if (start === false) return;
  const { jobs } = await scheduler.getJobs.promise([assignedTo], start - DAY, start + DAY, true);
  return Object.values(jobs)
    .filter((job) => job.title === title)
    .sort((a, b) => Number(b.id) - Number(a.id))[0];
}
