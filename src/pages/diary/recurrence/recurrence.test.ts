/*
 * Checks when recurring jobs take place and which occurrences the diary shows. The first table
 * asks `calendarHelper` for start times alone. The other tests run `expand` over a fixed period,
 * so that the ends of a series, skipped days and the user filter work together. The filter and the
 * skips live in the shared `diary` state and are set anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { date } from '../../../core/dates';
import { readTime } from '../../../core/read-time';
import { myNS } from '../../../namespace';
import { defaultRecords } from '../../../records/shared-records';
import { diary } from '../state';
import { calendarHelper } from './calendar-helper';
import { expand } from './expand';
import type { RecurringJob } from './recurring-job';

const DAY = 86_400;

Object.assign(myNS, defaultRecords());

const at = (text: string): number => readTime(text) as number;
/**
 * Without leading zeros and with the hour last, as in "2027-1-31-10".
 */
const dayOf = (seconds: number): string => date('Y-n-j-G', seconds);

/**
 * Interval "1" is seven days, and an `endAmount` of 0 with `endType` 0 sets no end. The tests put
 * in a `nextDate` of their own.
 */
const weekly: RecurringJob = {
  id: 7,
  title: 'Check',
  billingName: '',
  location: '',
  assignedTo: 31,
  duration: 3600,
  startDate: 0,
  nextDate: 0,
  intervalType: '1',
  intervalAmount: 1,
  endType: 0,
  endAmount: 0,
};
/**
 * A Monday. The period runs for eight days, so a weekly job on Mondays falls into it twice, on the
 * 1st and the 8th.
 */
const from = at('2027-03-01T00:00');
const to = at('2027-03-09T00:00');

beforeEach(() => {
  diary.userFilterSelected = { 31: 31 };
  diary.maintenanceSkips = [];
});

/**
 * Shortens "maintid7i3" to "7i3": job 7, occurrence 3, counted from 0. `key` is what skips are
 * matched by.
 */
const shown = (changes: Partial<RecurringJob>, key: number | string = 7): string[] =>
  expand(key, { ...weekly, ...changes }, from, to).map(({ id }) =>
    String(id).replace('maintid', ''),
  );

// 2 January 2027 is a Saturday, so the daily job starts on Monday the 4th, and after Friday the
// 8th comes the 11th. Weekday "1" is Tuesday and 6 is Sunday, as they count from Monday as 0.
test.each<[string, Partial<RecurringJob>, string, string[]]>([
  [
    'a month from the 31st ends with the last day of short months',
    { intervalType: '3' },
    '2027-01-31T10:00',
    ['2027-1-31-10', '2027-2-28-10', '2027-3-31-10', '2027-4-30-10'],
  ],
  [
    'days that are skipped move what follows',
    { intervalType: 0, skip: '{"Sat":"Sat","Sun":"Sun"}' },
    '2027-01-02T08:00',
    ['2027-1-4-8', '2027-1-5-8', '2027-1-6-8', '2027-1-7-8', '2027-1-8-8', '2027-1-11-8'],
  ],
  [
    'the second Tuesday',
    { intervalType: '3', repeatType: '2', repeatTypeDayOfWeek: '1' },
    '2027-01-01T09:00',
    ['2027-1-12-9', '2027-2-9-9', '2027-3-9-9'],
  ],
  [
    'the last Sunday, every second month',
    { intervalType: '8', repeatType: 5, repeatTypeDayOfWeek: 6 },
    '2027-01-01T09:00',
    ['2027-1-31-9', '2027-3-28-9', '2027-5-30-9'],
  ],
  ['leap days', { intervalType: '6' }, '2028-02-29T07:00', ['2028-2-29-7', '2029-2-28-7']],
])('%s', (_name, record, base, starts) => {
  const series = { ...weekly, ...record };
  const { intervalType, intervalAmount } = series;
  const found = starts.map((_start, index) =>
    calendarHelper.calcMaintUnitStartDate(at(base), intervalType, index, intervalAmount, series),
  );
  expect(found.map(dayOf)).toEqual(starts);
});

test('a series is shown from its first to its last occurrence in the period', () => {
  // Three weeks earlier, so occurrence 3 starts exactly at `from` and occurrence 4 a week later.
  // Four jobs are the indexes 0 to 3, which leaves only "7i3".
  const nextDate = from - 21 * DAY;
  expect(shown({ nextDate })).toEqual(['7i3', '7i4']);
  expect(shown({ nextDate, endAmount: '4' })).toEqual(['7i3']);
  const dated = { endType: 1, startDate: nextDate, nextDate };
  expect(shown({ ...dated, endAmount: to, endDate: from + DAY })).toEqual(['7i3']);
  expect(shown({ ...dated, endAmount: to })).toEqual(['7i3', '7i4']);
  // A series that is over at `from` is dropped before any occurrence is worked out.
  expect(shown({ ...dated, endAmount: from })).toEqual([]);
  // What began before the next date is over.
  expect(shown({ ...dated, endAmount: to, nextDate: from + 1 })).toEqual(['7i4']);
});

test('skipped weekdays and single skipped occurrences stay out', () => {
  const nextDate = from + 8 * 3600;
  // Only a daily job moves on from a skipped weekday. A weekly one loses the occurrence.
  expect(shown({ nextDate, skip: { Mon: 'Mon' } })).toEqual([]);
  // The first skip matches although its id and date are text. The second is one second off, so
  // occurrence 1 stays.
  diary.maintenanceSkips = [
    { maintenanceID: '7', skipDate: String(nextDate) },
    { maintenanceID: 7, skipDate: nextDate + 7 * DAY + 1 },
  ];
  expect(shown({ nextDate })).toEqual(['7i1']);
});

// Undefined means that no event came through the filter. A dispatch list that is an array counts
// as empty, so user 9 in it doesn't help. Nobody's job, 0, shows only when the filter has 0.
test.each([
  [
    { assignedTo: 5, massDispatchList: { 7: '7', 9: '9', groups: { 2: 2 } } },
    { 9: 9 },
    ['7', '9', 5],
  ],
  [{ assignedTo: -1 }, { '-1': -1 }, [-1]],
  [{ assignedTo: 0 }, { 0: 0 }, [0]],
  [{ assignedTo: 5, massDispatchList: [9] }, { 9: 9 }, undefined],
  [{ assignedTo: 5, massDispatchList: '{}' }, { 5: 5 }, [5]],
  [{ assignedTo: 0 }, { 31: 31 }, undefined],
])('%o shows for the filter %o', (record, filter, users) => {
  diary.userFilterSelected = filter as Record<string, number>;
  const [event] = expand(7, { ...weekly, nextDate: from, ...record }, from, to);
  expect(event?.resourceIds).toEqual(users);
});

test('a job that never moves on is one, and one that has gone on for ever ends the search', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  // With an amount of 0 each index gives the same start, which is shown once.
  expect(shown({ nextDate: from, intervalAmount: 0 })).toEqual(['7i0']);
  const skip = '{"Sun":"Sun"}';
  // 10,000 days from 1970, Sundays left out, cover about 32 years, so the search stops long before
  // 2027.
  expect(shown({ nextDate: 1, intervalType: '0', skip, endAmount: 1e9 })).toEqual([]);
  expect(warn).toHaveBeenCalled();
  expect(shown({ nextDate: undefined })).toEqual([]);
});
