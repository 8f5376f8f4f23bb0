/*
 * Picks the jobs of one day for the diary and turns a job into the labelled lines below its title.
 * Both functions work on job rows that are already loaded, and leave them unchanged.
 */
import { readTime } from '../../../core/read-time';
import { myNS } from '../../../namespace';
import type { JobRow, Line } from '../../job-list/rows';

/** The jobs that are due on a day, however long they take. */
export function jobsOfDay(list: Record<string, JobRow>, day: string): Record<string, JobRow> {
  // Both ends count: for "05 Mar 2024" a job due at 00:00:00 or at 23:59:59 is in, one due a
  // second after that is not.
  const start = Number(readTime(`${day} 00:00:00`));
  const end = Number(readTime(`${day} 23:59:59`));
  // The setting may be a number or a string, so 0 and '0' both hide queued jobs; an unset one
  // shows them.
  const withQueue = String(myNS.settings.showTaxiInAll) !== '0';
  return Object.fromEntries(
    Object.entries(list).filter(
      ([, { dueDate, taxi }]) => (withQueue || !taxi) && dueDate >= start && dueDate <= end,
    ),
  );
}

/** What a row tells below its title, line by line. */
export function diaryLines(job: JobRow): Line[][] {
  const delivery: Line[][] = [
    [{ label: 'Delivery Location:', text: job.deliveryLocation }],
    [{ label: 'Delivery Date:', text: job.deliveryDateFormat }],
    [{ label: 'Delivery Contact:', text: job.deliveryContact }],
    [{ label: 'Delivery Phone:', text: job.deliveryPhone }],
    [{ label: 'Delivery Notes:', text: job.deliveryNotes }],
  ];
  const offline = {
    label: 'Offline-Ready:',
    text: job.downloadedText,
    mark: `job-list-offline-status-${job.jobID}`,
  };
  const lines: Line[][] = [
    [{ label: 'Job Type:', text: job.jobType }],
    [{ label: 'Location:', text: job.location }],
    [offline],
    [
      { label: 'Contact:', text: job.primaryContactName },
      { label: 'Company:', text: job.companyName },
    ],
    [
      { label: 'Order Number:', text: job.orderNumber },
      { label: 'Job Number:', text: job.jobNumber },
    ],
    [{ label: 'Notes:', text: job.description, kind: 'notes' }],
    ...(job.deliveryLocation ? delivery : []),
  ];
  // Empty texts go first, then lines left with nothing: a job with a company but no contact keeps
  // a line with the company alone.
  return lines.map((line) => line.filter(({ text }) => text)).filter((line) => line.length > 0);
}
