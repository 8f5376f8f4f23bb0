import { dateFormat, dateNoTz, type Instant, timeFormat } from '../../core/dates';
import { strtotime } from '../../core/strtotime';
import { isSetId } from '../../core/values';
import { type InvoiceTemplate, templateText } from './invoice/template';

type Row = Record<string, unknown>;

/** A moment on the phone's clock, as the editor's date and time fields show it. */
export const shownDate = (instant: Instant): string => dateNoTz(dateFormat(), instant);
export const shownTime = (instant: Instant): string => dateNoTz(timeFormat(), instant);

/**
 * A job as the diary's `getJobDetails` gives it, made ready for `jobnewPage.openModal`. `seriesStart` is
 * when its series begins, if it belongs to one.
 */
export function editorData(job: Row, seriesStart: unknown = job.startDate): Row {
  const data: Row = {
    ...job,
    ...shown('due', strtotime(String(job.dueDate ?? ''))),
    ...shown('delivery', strtotime(String(job.deliveryDate ?? ''))),
    jobID: job.id,
  };
  if (isSetId(job.maintenanceID)) {
    data.startUnixDueTime = strtotime(`${data.dueDate} ${data.dueTime}`) || 0;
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
