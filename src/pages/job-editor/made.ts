/** What the server has of the job that is being saved. */
import { scheduler } from '../../api/network/catalogue/scheduler';
import { readTime } from '../../core/read-time';
import { type Id, isSetId } from '../../core/values';
import { find } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { type Found, newest } from '../../shell/send-once';
import { control, editor, editorForm, put, type Row } from './editor';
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

/**
 * How to find the job that is being sent, should the answer get lost. A new one that the diary doesn't
 * list can't be found: then people decide.
 */
export function findSent(fields: Row): () => Promise<Found | undefined | false> {
  const { jobID, title, dueDate, dueTime } = fields;
  const assignedTo = Number(fields.assignedTo);
  const start = dueDate !== '' && readTime(`${dueDate} ${dueTime}`);
  if (isSetId(jobID)) return () => findChange(jobID, start, fields);
  if (assignedTo <= 0 || start === false) return askToSendAgain;
  return async () => {
    const around = [start - DAY, start + DAY] as const;
    const { jobs } = await scheduler.getJobs.promise([assignedTo], ...around, true);
    const made = newest(jobs, (job) => job.title === title);
    return (
      made && { name: `a job "${title}" with the ID #${made.id}`, take: () => take(made.id as Id) }
    );
  };
}

/** A known job that has its new invoice, or has moved with its series, isn't to do so again. */
async function findChange(id: Id, start: number | false, sent: Row): Promise<undefined> {
  const { data } = await scheduler.getJobDetails.promise('job', id);
  const begins = readTime(String(data.dueDate ?? ''));
  const hasMoved = begins === start && begins !== Number(sent.startUnixDueTime);
  const hasInvoice = /^automatic/.test(String(sent.invoiceID)) && Number(data.invoiceID) > 0;
  if (hasMoved || hasInvoice) keepMade({ id, invoiceID: data.invoiceID as Id, data });
}

async function take(id: Id): Promise<void> {
  const { data } = await scheduler.getJobDetails.promise('job', id);
  keepMade({ id, invoiceID: data.invoiceID as Id, data });
}

async function askToSendAgain(): Promise<undefined | false> {
  const warning = 'This may have been saved already. Saving it again may then do so twice.';
  const answer = await dialogs.confirm(warning, 'Save again?', 'Save again,Cancel');
  return answer === YES ? undefined : false;
}
