import { date } from '../../../core/dates';
import { readTime } from '../../../core/read-time';
import { isSetId, sameId } from '../../../core/values';
import { find, on } from '../../../page-kit';
import { readMoment } from '../details/dates';
import { addOption, control, editor, editorForm } from '../editor';
import { moveText } from './move-text';
import { describeRecurrence } from './summary';

/** The fields of which the summary and the move amount are made, beside the days to skip. */
const sources = [
  'recurringJob',
  'intervalAmount',
  'intervalType',
  'endType',
  'endNum',
  'endDate',
  'dueDate',
  'dueTime',
  'startDate',
  'startTime',
];

export function followRecurrence(form: HTMLFormElement): void {
  const fields = sources.map((name) => `[name="${name}"]`);
  on(form, 'change', [...fields, '.job-skip input'].join(), calcNextDate);
}

const FIRST_OF_MONTH = 7;

/** One interval only the office can choose: a series or a type of job that has it keeps it. */
export function offerInterval(interval: unknown): void {
  if (!sameId(interval, FIRST_OF_MONTH)) return;
  addOption(control<HTMLSelectElement>('intervalType'), FIRST_OF_MONTH, 'First of Month');
}

/** Tells how far the start has moved, and how the job repeats. */
export function calcNextDate(): void {
  const form = editorForm();
  const start = readMoment(editor.jobMode === 'job' ? 'due' : 'start');
  if (isSetId(editor.maintenanceID) && start) {
    const before = Number(control('startUnixDueTime').value);
    find(form, '#job_move_amount').textContent = moveText(before - start);
  }
  if (!control('recurringJob').checked) return;
  const interval = control<HTMLSelectElement>('intervalType').selectedOptions[0];
  const days = form.querySelectorAll<HTMLInputElement>('.job-skip :checked');
  const { summary, next } = start
    ? describeRecurrence({
        start: readTime(date('Y-m-d', start)) || start,
        interval: interval?.text ?? '',
        frequency: control('intervalAmount').value,
        skip: [...days].map(({ value }) => value),
        endType: control<HTMLSelectElement>('endType').value,
        endNum: control('endNum').value,
        endDate: readTime(control('endDate').value),
      })
    : { summary: '', next: '' };
  find(form, '#job_recurring_summary').innerHTML = summary;
  find(form, '#job_recurring_next').innerHTML = next;
}
