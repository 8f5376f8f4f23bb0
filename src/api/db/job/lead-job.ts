/*
 * Finds the job that a lead has become and gives it with its form lists parsed from JSON. One
 * lookup serves both ways of calling: `promise` gives false when there is no such job, while
 * `query` turns that false into a call of `error`.
 */
import type { Id } from '../../../core/values';
import { forSession } from '../../../records/session';
import { callBack } from '../../base/callbacks';
import { promiseExecuteQuery } from '../connection';
import { transactionError } from '../error-report';
import { namedColumns } from '../rows/named-columns';
import type { Job } from './job-row';
import { worker, workersJobs } from './workers-jobs';

const formLists = ['forms', 'safetyForms', 'webForms'] as const;
type FormLists = Record<(typeof formLists)[number], object>;

const leadJobColumns = [
  'id',
  'zone',
  'zoneID',
  'jobID',
  'invoiceID',
  'invoiceNumber',
  'invoiceAmount',
  'invoiceAmountPaid',
  'assignedTo',
  'leadID',
  'title',
  'description',
  'jobType',
  'status',
  'doneSafety',
  'safetyRule',
  'dueDate',
  'crmid',
  'crmlocationid',
  'duration',
] as const;

/** The job that a lead has become, with its lists of forms read. */
type LeadJob = Pick<Job, (typeof leadJobColumns)[number]> & FormLists;

const jobOfLead = forSession(async (session, leadID: Id): Promise<LeadJob | false> => {
  // `workersJobs` brings two placeholders of its own, for company and worker, so the lead's id
  // comes third.
  const [job] = await promiseExecuteQuery<Job>(
    `SELECT ${namedColumns([...leadJobColumns, ...formLists])} FROM "job"
     WHERE ${workersJobs} AND "leadID" = ? LIMIT 1`,
    [...worker(session), leadID],
  );
  if (!job) return false;
  // `JSON.parse` throws on empty text, so an empty column reads as {}. Other text that isn't JSON
  // makes the whole lookup fail.
  const read = formLists.map((name) => [name, JSON.parse(job[name] || '{}')]);
  return { ...job, ...(Object.fromEntries(read) as FormLists) };
});

export const loadByLeadID = {
  /** False when the lead has no job that the worker can do. */
  promise: jobOfLead,
  /** Without such a job, `error` is called without one. */
  query(leadID: Id, success: (job: LeadJob) => void, error?: (error?: unknown) => void): void {
    // Without a job and without an `error` callback nothing happens, whereas a failed lookup then
    // goes to `transactionError`.
    const tell = (job: LeadJob | false): void => (job ? success(job) : error?.());
    void callBack(jobOfLead(leadID), tell, error ?? transactionError);
  },
};
