import Handlebars from 'handlebars/runtime';
import { mobileNumber, readContactDetails } from '../../api/db/crm/contact-details';
import { ANYONE } from '../../api/db/job/job-row';
import type { ListedJob } from '../../api/db/job/listed-jobs';
import { zoneDate } from '../../core/dates';
import { readAmount } from '../../core/numbers';

/** What the worker may do with jobs. */
interface Rights {
  canEdit: boolean;
  canDelete: boolean;
}

/** A job as lists show it. */
export interface JobRow extends ListedJob, Rights {
  /** Unix seconds; 0 at no set time. */
  dueDate: number;
  /** It is open to whoever accepts it. */
  taxi: boolean;
  swipe: boolean;
  readonly dueDateFormat?: string;
  /** The time alone. */
  readonly dueDateFormat2?: string;
  readonly deliveryDateFormat?: string;
  readonly downloadedText: string;
  invoiceStatusText?: string;
  invoiceTagClass?: string;
}

const DAY_AND_TIME = 'Do MMM YYYY h:mm a';

/**
 * There may be thousands of jobs, and a screen shows ten: what takes time is written when it is
 * asked for.
 */
export function jobRow(job: ListedJob, rights: Rights): JobRow {
  const isQueued = Number(job.assignedTo) === ANYONE;
  return {
    ...job,
    ...rights,
    ...invoiceTag(job),
    dueDate: Number(job.dueDate) || 0,
    taxi: isQueued,
    swipe: isQueued,
    get primaryContactPhone() {
      return mobileNumber(readContactDetails(job.cachedata)) || job.primaryContactPhone;
    },
    get dueDateFormat() {
      return moment(DAY_AND_TIME, job.dueDate);
    },
    get dueDateFormat2() {
      return moment('h:mm a', job.dueDate);
    },
    get deliveryDateFormat() {
      return moment(DAY_AND_TIME, job.deliveryDate);
    },
    get downloadedText() {
      return Number(this.downloaded) === 0 ? 'No' : 'Yes';
    },
  };
}

const moment = (format: string, time: number | string): string | undefined =>
  Number(time) ? zoneDate(format, time) : undefined;

function invoiceTag({
  invoiceNumber,
  invoiceAmount,
  invoiceAmountPaid,
}: ListedJob): Partial<JobRow> {
  if (!invoiceNumber) return {};
  const paid = readAmount(invoiceAmountPaid);
  return paid && paid >= (readAmount(invoiceAmount) ?? Infinity)
    ? { invoiceStatusText: 'Paid', invoiceTagClass: 'tag-green' }
    : { invoiceStatusText: 'Unpaid', invoiceTagClass: 'tag-orange' };
}

export interface Line {
  label: string;
  text: unknown;
  /** Set by its looks. */
  kind?: 'due' | 'notes';
  /** A class by which others find the text. */
  mark?: string;
}

/** What a row tells below its title, in order. */
export function jobLines(job: JobRow): Line[] {
  const lines: Line[] = [
    { label: 'Job Type:', text: job.jobType },
    { label: 'Company:', text: job.companyName },
    { label: 'Contact:', text: job.name },
    {
      label: 'Forms Downloaded:',
      text: job.downloadedText ?? ' ',
      mark: `job-list-offline-status-${job.jobID}`,
    },
    { label: 'Quote/Invoice:', text: job.invoiceNumber },
    { label: 'Site Name:', text: job.pickupSiteName },
    { label: 'Location:', text: job.location },
    { label: 'Zone:', text: job.zone },
    { label: 'Delivery Location:', text: job.deliveryLocation },
    { label: 'Due:', text: job.dueDateFormat, kind: 'due' },
    ...lastLines(job),
  ];
  return lines.filter(({ text }) => text);
}

type Last =
  | 'deliveryLocation'
  | 'deliveryDateFormat'
  | 'orderNumber'
  | 'jobNumber'
  | 'description'
  | 'deliveryContact'
  | 'deliveryPhone'
  | 'deliveryNotes';

/** How the rows of open and of completed jobs end. */
export const lastLines = (job: Partial<Record<Last, unknown>>): Line[] => [
  { label: 'Delivery Date:', text: job.deliveryLocation && job.deliveryDateFormat },
  { label: 'Order Number:', text: job.orderNumber },
  { label: 'Job Number:', text: job.jobNumber },
  { label: 'Notes:', text: job.description, kind: 'notes' },
  { label: 'Delivery Contact:', text: job.deliveryContact },
  { label: 'Delivery Phone:', text: job.deliveryPhone },
  { label: 'Delivery Notes:', text: job.deliveryNotes },
];

Handlebars.registerHelper('jobLines', jobLines);
