import { date, dateFormat, type Instant, timeFormat } from '../../core/dates';
import { readTime } from '../../core/read-time';
import { isSetId } from '../../core/values';
import { type InvoiceTemplate, templateText } from './invoice/template';

type Row = Record<string, unknown>;

/** A moment as the editor's date and time fields show it. */
export const shownDate = (instant: Instant): string => date(dateFormat(), instant);
export const shownTime = (instant: Instant): string => date(timeFormat(), instant);

/**
 * A job as the diary's `getJobDetails` gives it, made ready for `jobnewPage.openModal`. `seriesStart` is
 * when its series begins, if it belongs to one.
 */
export function editorData(job: Row, seriesStart: unknown = job.startDate): Row {
  const data: Row = {
    ...job,
    ...shown('due', readTime(String(job.dueDate ?? ''))),
    ...shown('delivery', readTime(String(job.deliveryDate ?? ''))),
    jobID: job.id,
  };
  if (isSetId(job.maintenanceID)) {
    data.startUnixDueTime = readTime(`${data.dueDate} ${data.dueTime}`) || 0;
  }
  if (isSetId(seriesStart)) Object.assign(data, shown('start', seriesStart));
  if (job.invoiceData) data.invoiceData = templateText(job.invoiceData as string | InvoiceTemplate);
  return data;
}

/** A job without such a date has empty fields. */
const shown = (name: 'due' | 'delivery' | 'start', instant: Instant): Row => ({
  [`${name}Date`]: instant === false ? '' : shownDate(instant),
  [`${name}Time`]: instant === false ? '' : shownTime(instant),
});
