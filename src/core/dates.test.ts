/*
 * Checks how moments are shown on the company's clock, how written dates and phrases are read, and
 * how offsets and times of day are written. Each test starts with a fresh device, and those about
 * the company's clock set the zone they need. What strtotime reads is written out again with
 * dateNoTz, so that the two must agree.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { myNS } from '../namespace';
import { freshDevice } from '../testing/device';
import { ConvertTimeformat, date, dateNoTz, zoneDate } from './dates';
import { strtotime } from './strtotime';
import { returnTimezone } from './time-zone';

beforeEach(freshDevice);

describe('a moment on the company clock', () => {
  const september = Date.UTC(2020, 8, 13, 12, 26) / 1000;
  // 22:13 on the 14th in UTC is 9:13 on the 15th in Sydney, 11 hours ahead in summer, and 03:58 in
  // Kathmandu, 5:45 ahead. Months count from 0, so 10 is November.
  const november = Date.UTC(2023, 10, 14, 22, 13) / 1000;

  it.each([
    ['Australia/Sydney', 'Do MMM YYYY h:mm a', september, '13th Sep 2020 10:26 pm'],
    ['Australia/Sydney', 'Do MMM YYYY h:mm a', String(november), '15th Nov 2023 9:13 am'],
    ['Australia/Sydney', 'Do MMM YYYY h:mm a', 0, '1st Jan 1970 10:00 am'],
    ['Asia/Kathmandu', 'hh:mm a', november, '03:58 am'],
    ['Australia/Sydney', 'Do MMM YYYY', 'soon', ''],
  ])('%s, %s of %s', (zone, format, instant, shown) => {
    myNS.settings.timezoneValue = zone;
    expect(zoneDate(format, instant)).toBe(shown);
  });

  // A letter after a backslash stands for itself.
  it.each([
    ['d M Y', '15 Nov 2023'],
    ['dS M, Y h:ia', '15th Nov, 2023 09:13am'],
    ['l D F j/n/y G:H A', 'Wednesday Wed November 15/11/23 9:09 AM'],
    ['\\d\\a\\y d', 'day 15'],
  ])('in date letters: %s', (format, shown) => {
    expect(date(format, november)).toBe(shown);
  });

  it('shows the phone its own time where the zone names nothing', () => {
    myNS.settings.timezoneValue = 'Atlantis/Centre';
    expect(date('Y-m-d H:i', november)).toBe(dateNoTz('Y-m-d H:i', november));
  });

  it('shows what could not be read as the first of January 1970', () => {
    // strtotime gives false here, which date shows as second 0, whereas zoneDate leaves text it
    // can't read empty.
    expect(date('d M Y', strtotime('On Completion'))).toBe('01 Jan 1970');
  });
});

describe('strtotime', () => {
  // With slashes the month comes first, so 03/04 is the 4th of March; 13 can't be a month, so
  // 13/03 is read day first.
  it.each([
    ['5th Mar 2024', '2024-03-05 00:00:00'],
    ['5th Mar, 2024', '2024-03-05 00:00:00'],
    ['05 Mar 2024', '2024-03-05 00:00:00'],
    ['05-Mar-2024', '2024-03-05 00:00:00'],
    ['March 5, 2024', '2024-03-05 00:00:00'],
    ['05 Mar 2024 02:30pm', '2024-03-05 14:30:00'],
    ['2024-03-05 14:30', '2024-03-05 14:30:00'],
    ['03/04/2024', '2024-03-04 00:00:00'],
    ['13/03/2024', '2024-03-13 00:00:00'],
    ['13/03/2024 14:30', '2024-03-13 14:30:00'],
  ])('reads %s', (text, meant) => {
    expect(dateNoTz('Y-m-d H:i:s', strtotime(text))).toBe(meant);
  });

  // A month after the 31st of January would be the 31st of February. That month has 29 days in
  // 2024, so the date runs on to the 2nd of March.
  it.each([
    ['+14 Days', '2024-02-14 10:00:00'],
    ['-2 minute', '2024-01-31 09:58:00'],
    ['+1 Month', '2024-03-02 10:00:00'],
    ['now', '2024-01-31 10:00:00'],
  ])('counts %s from a base', (phrase, meant) => {
    const base = strtotime('2024-01-31 10:00') || 0;
    expect(dateNoTz('Y-m-d H:i:s', strtotime(phrase, base))).toBe(meant);
  });

  // The answer must be false itself, since 0 is a real moment.
  it.each(['', ' ', 'soon', '0000-00-00', '0000-00-00 00:00:00', '99/99/2024'])(
    'finds no date in "%s"',
    (text) => expect(strtotime(text)).toBe(false),
  );
});

// The browser counts minutes west of UTC, so the sign turns round: -330 is 5 hours 30 east,
// "+0530".
it.each([
  [-600, '+1000'],
  [-330, '+0530'],
  [210, '-0330'],
  [0, '-0000'],
])('writes an offset of %i minutes west as %s', (west, text) => {
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(west);
  expect(returnTimezone()).toBe(text);
  vi.restoreAllMocks();
});

// Times with am or pm come back with a space at the end and no zero in front; others stay as they
// are.
it.each([
  ['02:30 PM', '14:30 '],
  ['2:30 PM', '14:30 '],
  ['12:05 am', '0:05 '],
  ['12:05 pm', '12:05 '],
  ['09:15', '09:15'],
])('reads the time of day %s', (time, onTheDay) => {
  expect(ConvertTimeformat(time)).toBe(onTheDay);
});
