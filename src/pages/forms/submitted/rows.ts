/** What the list shows of a form that has been handed in: columns of the company's choice. */
import type { SubmittedForms } from '../../../api/network/catalogue/forms';
import { date, type Instant } from '../../../core/dates';
import { readTime, rewriteTime } from '../../../core/read-time';
import type { Id } from '../../../core/values';

/** The server's words for each code, in its order. */
export type Statuses = Record<string, string>;

/** The colour of a status, as a class. */
export const statusColour: Record<string, string> = {
  0: 'tag-orange',
  1: 'tag-green',
  2: 'tag-red',
  3: 'tag-grey',
  4: 'tag-red',
  30: 'tag-orange',
  31: 'tag-green',
  32: 'tag-darkblue',
  33: 'tag-pink',
};

export interface SubmittedRow {
  id: Id;
  title: string;
  status: Id;
  statusText: string;
  tagClass: string;
  header: { type: string; value: string }[];
}

/**
 * A code without an entry gives empty texts instead of undefined: status 77 with only { 0:
 * 'Pending' } yields '' for both. Whole rows use this, and so does the single tag that is redrawn
 * after a status change.
 */
export const lookOf = (
  status: Id,
  statuses: Statuses,
): Pick<SubmittedRow, 'statusText' | 'tagClass'> => ({
  statusText: statuses[status] ?? '',
  tagClass: statusColour[status] ?? '',
});

export function rowsOf(
  { data, fields }: Pick<SubmittedForms, 'data' | 'fields'>,
  statuses: Statuses,
): SubmittedRow[] {
  // Only types that readers itself holds become columns; a plain lookup would find the inherited
  // Object method for a type such as 'constructor'. Integer-like keys come out in ascending order.
  const columns = Object.values(fields ?? {}).filter(({ type }) => Object.hasOwn(readers, type));
  return Object.values(data ?? []).map((row) => ({
    id: row.id,
    title: row.title,
    status: row.status,
    ...lookOf(row.status, statuses),
    header: [
      { type: 'ID', value: String(row.id) },
      ...columns.map(({ type, title, name }) => ({
        type: title,
        value: readers[type]?.(String(row[name] ?? '')) ?? '',
      })),
    ],
  }));
}

const day = (moment: Instant): string => {
  const written = date('d M Y', moment);
  // Zero and blank count as unset. The number is tested as well as the written day, because west
  // of Greenwich moment 0 falls on 31 Dec 1969.
  return Number(moment) === 0 || written === '01 Jan 1970' ? '' : written;
};

const readers: Record<string, (value: string) => string> = {
  text: (value) => value,
  date: day,
  // A text that readTime cannot read gives false, which day counts as 0 and shows as an empty
  // cell.
  date2: (value) => day(readTime(value)),
  time: (value) => value && date('h:ia', value),
  time2: (value) => rewriteTime('h:ia', value),
};
