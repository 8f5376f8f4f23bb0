/** What the popup of a job tells, field by field. */

import { log_error } from '../../../api/base/log-error';
import { COMPLETED } from '../../../api/db/job/job-row';
import { date } from '../../../core/dates';
import { textMarkup } from '../../../core/endless-words';
import { readTime } from '../../../core/read-time';
import { type Id, isSetId, sameId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { dispatchList } from '../recurrence/calendar-helper';
import { diary } from '../state';

/** A job as the server sends it to the diary. */
export type JobDetails = Record<string, unknown>;

const FORMAT = 'd M Y h:ia';
const QUOTE = 2;

export const isCompleted = ({ status }: JobDetails): boolean => Number(status) === COMPLETED;

const statusNames: Record<string, string> = {
  0: 'Creating',
  1: 'Created',
  2: 'Assigned',
  3: 'In-Progress',
  4: 'Completed',
  6: 'Rejected',
  8: 'Rescheduled',
};

export const statusName = ({ status }: JobDetails): string =>
  statusNames[String(status)] ?? 'Dispatched';

/** The server writes it on the company's clock already. What names no date stays as it is. */
function serverTime(text: unknown): unknown {
  const time = isSetId(text) && readTime(String(text));
  return time === false ? text : date(FORMAT, time);
}

const moment = (seconds: unknown): unknown => (isSetId(seconds) ? date(FORMAT, seconds) : seconds);

const words: Record<string, (value: unknown, job: JobDetails) => unknown> = {
  dueDate: serverTime,
  deliveryDate: serverTime,
  dateFinished: serverTime,
  startDate: moment,
  nextDate: moment,
  assignedTo: assignees,
};

/** Writes each field into the element of its name, and shows the rows of those that are set. */
export function fillDetails(popup: HTMLElement, job: JobDetails): void {
  for (const [name, value] of Object.entries(job)) {
    const element = popup.querySelector(`.job-${CSS.escape(name)}`);
    if (!element) continue;
    const text = String(inWords(name, value, job) ?? '');
    element.innerHTML = textMarkup(text);
    const row = popup.querySelector<HTMLElement>(`.job-${CSS.escape(name)}-li`);
    if (row) row.hidden = text === '' || text === '0';
  }
  const label = popup.querySelector('.job-invoiceNumber-li dt');
  if (label) label.textContent = Number(job.invoiceType) === QUOTE ? 'Quote' : 'Invoice';
}

function inWords(name: string, value: unknown, job: JobDetails): unknown {
  try {
    return Object.hasOwn(words, name) ? words[name]?.(value, job) : value;
  } catch (error) {
    log_error(error);
    return value;
  }
}

/** Everybody whom a job was sent to, or the one who has it. */
function assignees(assignedTo: unknown, { massDispatchList }: JobDetails): string {
  const list = dispatchList(massDispatchList);
  if (!list) return assignee(assignedTo as Id);
  return (
    Object.keys(list)
      .filter((id) => id !== 'groups')
      .map((id) => {
        const { name = '', userName = id } = diary.users[id] ?? {};
        return name ? `${name} (${userName})` : userName;
      })
      .join(', ') || 'N/A'
  );
}

const nobodys: Record<string, string> = { '-2': 'N/A', '-1': 'Queued', 0: 'Unassigned' };

function assignee(id: Id): string {
  const known = nobodys[String(id)];
  if (known) return known;
  const user = diary.users[id];
  if (!user) return String(id);
  const isWorker = sameId(id, myNS.session.userID);
  return `${isWorker ? 'You - ' : ''}${user.name} ( ${user.userName} )`;
}
