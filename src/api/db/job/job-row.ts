import { type Id, sameId } from '../../../core/values';
import type { StoredRow } from '../layout/tables';

/** Who a job is assigned to while nobody has it, or while it is open to whoever accepts it. */
export const NOBODY = 0;
export const ANYONE = -1;

/** The `status` of a job that is done. */
export const COMPLETED = 4;

/** Whether it is the worker's, or may become theirs. */
export const isOpenTo = (userID: Id, { assignedTo }: { assignedTo?: unknown }): boolean =>
  sameId(assignedTo, userID) || sameId(assignedTo, ANYONE);

type Row = StoredRow<'job'>;

/**
 * A job that the company has dispatched. The server sends the whole job anew whenever it changes;
 * each time the row gets another `id`, and `jobID` stays.
 */
export interface Job
  extends Omit<Row, 'companyID' | 'dateModified' | 'contactid' | 'safetyRule' | 'dueDate'> {
  /** The server's id. */
  jobID: number;
  /** The job whose documents are shown with this one's; its own id when there is none. */
  parentID: number;
  /** The job's notes. */
  description: string;
  /** The worker, `NOBODY` or `ANYONE`. */
  assignedTo: number;
  /** Lists of form ids, as JSON text: a list or a record whose values are the ids. */
  forms: string;
  safetyForms: string;
  webForms: string;
  doneSafety: number;
  /** 0 and 2 keep the other forms closed until the safety forms are done. */
  safetyRule: number | string;
  /** When the work is due, in unix seconds; 0 at no set time. */
  dueDate: number | string;
  /** Seconds. */
  duration: number;
  /** 0 to 10. */
  priority: number;
  /** The site's address. */
  location: string;
  /** 0: every form must be submitted before the job can be completed. */
  singleSubmission: number;
  /** The name of the job type. */
  jobType: string;
  /** The client. */
  crmid: number;
  /** The invoice or quote that is attached to the job. */
  invoiceID: number;
  /** 1 once the answers with which the job's forms begin are on the device. */
  downloaded: number;
}
