import { hoursFromUtc } from './hours-from-utc.ts';
import { company } from './sample/company.ts';
import type { Fields } from './types.ts';

/** A record of the sample company. What the app has saved comes back as text, as it was sent. */
export interface Entry {
  id: number;
  [member: string]: unknown;
}

const PAGE = 20;

export const now = (): number => Math.floor(Date.now() / 1000);

const HOUR = 3600;
const DAY = 24 * HOUR;

/** What the company's clock shows, in the seconds at which a clock without a time zone shows the same. */
export const clockAt = (moment: number): number =>
  moment + hoursFromUtc(company.timeZone, new Date(moment * 1000)) * HOUR;

/** When the company's clock shows that. */
export const momentOf = (clock: number): number =>
  clock - hoursFromUtc(company.timeZone, new Date(clock * 1000)) * HOUR;

/** Unix seconds of an hour today on the company's clock, or so many days from today. */
export const atHour = (hour: number, days = 0): number =>
  momentOf((Math.floor(clockAt(now()) / DAY) + days) * DAY + hour * HOUR);

/**
 * Unix seconds of a moment on the company's clock, or so many days later. A day alone stands for its
 * beginning. The app writes "2027-01-05" or "5th Jan 2027"; whatever names no day gives nothing.
 */
export function companyTime(text: string, later = 0): number | undefined {
  const clock = Date.parse(`${text.replace(/(?<=\d)(st|nd|rd|th)/, '')} UTC`) / 1000;
  return Number.isNaN(clock) ? undefined : momentOf(clock + later * DAY);
}

/** A moment on the company's clock in words, nothing for none. "sv-SE" writes "2027-01-05 09:30:00". */
export function inWords(
  moment: unknown,
  language = 'en-AU',
  style: Intl.DateTimeFormatOptions = {},
): string {
  if (!Number(moment)) return '';
  const options = { timeZone: company.timeZone, ...style };
  return new Date(Number(moment) * 1000).toLocaleString(language, options);
}

/** The day alone, as in "5 Jan 2027". */
export const dayInWords = (moment: unknown): string =>
  inWords(moment, 'en-GB', { dateStyle: 'medium' });

export const sameId = (a: unknown, b: unknown): boolean => String(a) === String(b);

export const find = (entries: Entry[], id: unknown): Entry | undefined =>
  entries.find((entry) => sameId(entry.id, id));

/** The members of an entry, or none when there is no such entry. */
export const membersOf = (entries: Entry[], id: unknown): Fields => find(entries, id) ?? {};

/** Changes an entry, or adds one under the next free id when there is none of this id. */
export function save(entries: Entry[], id: unknown, changes: Fields): Entry {
  const known = find(entries, id);
  if (known) return Object.assign(known, changes, { id: known.id });
  const entry = { ...changes, id: Math.max(0, ...entries.map((other) => other.id)) + 1 };
  entries.push(entry);
  return entry;
}

export function remove(entries: Entry[], id: unknown): void {
  const index = entries.findIndex((entry) => sameId(entry.id, id));
  if (index < 0) return;
  const gone = entries.splice(index, 1).map((entry) => ({ ...entry, dateModified: now() }));
  removed.set(entries, [...removedFrom(entries), ...gone]);
}

const removed = new WeakMap<Entry[], Entry[]>();

/** What a list has lost: devices that still have it must hear so. */
export const removedFrom = (entries: Entry[]): Entry[] => removed.get(entries) ?? [];

/** One page of the entries that hold the searched text in any member. */
export function search(entries: Entry[], text: unknown, page: unknown, size = PAGE): Entry[] {
  const words = String(text ?? '').toLowerCase();
  const matching = entries.filter((entry) => JSON.stringify(entry).toLowerCase().includes(words));
  const start = Number(page ?? 0) * size;
  return matching.slice(start, start + size);
}

/** Lists that the app reads as maps. */
export const byId = <E extends { id: number }>(entries: E[]): Record<string, E> =>
  Object.fromEntries(entries.map((entry) => [entry.id, entry]));

/** Large payloads travel as JSON text in one field. */
export const fromJSON = (text: unknown): Fields => JSON.parse(String(text || '{}'));
