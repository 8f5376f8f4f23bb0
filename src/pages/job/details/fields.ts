import { textMarkup } from '../../../core/endless-words';
import { isSetId } from '../../../core/values';
import { find, type Page } from '../../../page-kit';
import { type OpenJob, visit } from '../visit';

/** Numbers and ids that stand for nothing. A code such as 0000 is one that people need. */
const NONE = /^0(\.0+)?$/;

/** Shows what is known of the job; a field without a value has no row. */
export function showDetails({ element }: Page): void {
  const { job } = visit;
  if (!job) return;
  find(element, '#job_edit_title').textContent = job.title;
  for (const row of element.querySelectorAll<HTMLElement>('.job-field')) {
    const field = row.dataset.field as keyof OpenJob;
    const text = String(job[field] ?? '').trim();
    row.hidden = !text || NONE.test(text) || !isShown(field, job);
    find(row, 'dd').innerHTML = textMarkup(text);
  }
}

function isShown(field: keyof OpenJob, job: OpenJob): boolean {
  if (field === 'deliveryDate') return isSetId(job.deliveryLocation);
  return field !== 'value' || Number(job.displayValueInApp) === 1;
}
