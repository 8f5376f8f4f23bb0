import { type Id, sameId } from '../../../core/values';

/** Who a job is assigned to while nobody has it, or while it is open to whoever accepts it. */
export const NOBODY = 0;
export const ANYONE = -1;

/** The `status` of a job that is done. */
export const COMPLETED = 4;

/** Whether it is the worker's, or may become theirs. */
export const isOpenTo = (userID: Id, { assignedTo }: { assignedTo?: unknown }): boolean =>
  sameId(assignedTo, userID) || sameId(assignedTo, ANYONE);

/**
 * A job that the company has dispatched. The server sends the whole job anew whenever it changes;
 * each time the row gets another `id`, and `jobID` stays.
 */
export interface Job {
  id: number;
  /** The server's id. */
  jobID: number;
  /** The job whose documents are shown with this one's; its own id when there is none. */
  parentID: number;
  title: string;
  leadID: number;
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
  orderNumber: string;
  jobNumber: string;
  /** 0 to 10. */
  priority: number;
  /** The site's address. */
  location: string;
  siteName: string;
  zone: string;
  zoneID: number;
  pickupSiteName: string;
  deliveryLocation: string;
  deliveryPhone: string;
  deliveryDate: number;
  deliveryNotes: string;
  deliveryContact: string;
  /** 0: every form must be submitted before the job can be completed. */
  singleSubmission: number;
  /** The name of the job type. */
  jobType: string;
  /** The client. */
  crmid: number;
  crmlocationid: number;
  /** The invoice or quote that is attached to the job. */
  invoiceID: number;
  invoiceNumber: string;
  invoiceAmount: number;
  invoiceAmountPaid: number;
  value: string;
  displayValueInApp: number;
  salesAgent: string;
  /** 1 once the answers with which the job's forms begin are on the device. */
  downloaded: number;
  status: number;
  syncd: number;
}

/** What a job holds where the server says nothing. */
export const emptyJob = {
  jobID: '0',
  parentID: 0,
  title: '',
  leadID: 0,
  description: '',
  assignedTo: 0,
  forms: '[]',
  doneSafety: 0,
  safetyForms: '[]',
  webForms: '[]',
  safetyRule: 0,
  dueDate: 0,
  orderNumber: '',
  jobNumber: '',
  priority: 0,
  location: '',
  pickupSiteName: '',
  deliveryLocation: '',
  deliveryPhone: '',
  siteName: '',
  deliveryDate: 0,
  deliveryNotes: '',
  deliveryContact: '',
  singleSubmission: 0,
  dateModified: 0,
  jobType: '',
  crmid: 0,
  crmlocationid: 0,
  contactid: 0,
  invoiceID: 0,
  invoiceNumber: '',
  invoiceAmount: 0,
  invoiceAmountPaid: 0,
  value: 0,
  salesAgent: '',
  displayValueInApp: 1,
  downloaded: 0,
  zone: '',
  zoneID: 0,
  duration: 0,
};
