/*
 * Turns a completed job into the labelled lines of its row, leaving out those with nothing to
 * tell.
 */
import type { Id } from '../../../core/values';
import { type Line, lastLines } from '../rows';

/** A job that is done, as the server lists it, with its dates in words. */
export type CompletedJob = { id: Id; title: string } & Partial<Record<Fact, string | null>>;

/**
 * Each of these may be missing or null in a job, so a reader has to reckon with both.
 */
type Fact =
  | 'billingName'
  | 'contactName'
  | 'userName'
  | 'invoiceNumber'
  | 'pickupSiteName'
  | 'location'
  | 'zone'
  | 'deliveryLocation'
  | 'dueDateFormat'
  | 'dateFinishedFormat'
  | 'deliveryDateFormat'
  | 'orderNumber'
  | 'jobNumber'
  | 'description'
  | 'deliveryContact'
  | 'deliveryPhone'
  | 'deliveryNotes';

/** What a row tells below its title, in order. */
export function completedLines(job: CompletedJob): Line[] {
  // The order here is the order on screen, with the lines from `lastLines` at the end.
  const lines: Line[] = [
    { label: 'Company:', text: job.billingName },
    { label: 'Contact:', text: job.contactName },
    { label: 'Assigned To:', text: job.userName },
    { label: 'Invoice:', text: job.invoiceNumber },
    { label: 'Site Name:', text: job.pickupSiteName },
    { label: 'Location:', text: job.location },
    { label: 'Zone:', text: job.zone },
    { label: 'Delivery Location:', text: job.deliveryLocation },
    { label: 'Date:', text: job.dueDateFormat },
    { label: 'Date Completed:', text: job.dateFinishedFormat },
    ...lastLines(job),
  ];
  // Null, undefined and empty texts go together with their labels: a job without a zone shows no
  // bare 'Zone:'.
  return lines.filter(({ text }) => text);
}
