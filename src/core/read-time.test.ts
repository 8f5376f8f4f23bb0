/*
 * Moves the browser through several time zones and checks that texts are still read and written by
 * Sydney's clock. The expected instants carry their own offsets, so the zone under test can't
 * shift them.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { freshDevice } from '../testing/device';
import { date } from './dates';
import { readTime, rewriteTime } from './read-time';

beforeEach(freshDevice);

const movePhone = (timezoneId: string): Promise<unknown> =>
  cdp().send('Emulation.setTimezoneOverride', { timezoneId });
afterAll(() => movePhone(''));

const at = (text: string): number => Date.parse(text) / 1000;

test.each(['America/New_York', 'Australia/Perth', 'Australia/Lord_Howe', 'Australia/Sydney'])(
  'a phone in %s reads and writes the times of a company in Sydney',
  async (zone) => {
    await movePhone(zone);
    // Shows that the override took hold; otherwise all rounds could pass in one and the same zone.
    expect(Intl.DateTimeFormat().resolvedOptions().timeZone).toBe(zone);
    // Still summer time, +11:00. Fourteen days on it is +10:00, yet the phrase must come to noon
    // again, not to 11:00.
    const noon = at('2024-03-31T12:00:00+11:00');
    const read: [text: string, instant: number | false][] = [
      ['5th Mar 2024', at('2024-03-05T00:00:00+11:00')],
      ['05 Jul 2024 12:05 am', at('2024-07-05T00:05:00+10:00')],
      // New York skips this hour.
      ['10 Mar 2024 02:30 am', at('2024-03-10T02:30:00+11:00')],
      ['2024-03-10 02:30:00', at('2024-03-10T02:30:00+11:00')],
      // The clocks of Sydney change before that.
      ['2024-03-05T14:30:00Z', at('2024-03-05T14:30:00Z')],
      ['+14 Days', at('2024-04-14T12:00:00+10:00')],
      ['now', noon],
      ['05:30 pm', at('2024-03-31T17:30:00+11:00')],
      ['soon', false],
      ['', false],
    ];
    // Compares pairs, so that a failure shows which text was misread.
    expect(read.map(([text]) => [text, readTime(text, noon)])).toEqual(read);
    // Sydney's clocks went back at 16:00 UTC, so this is the second 02:30 of that night.
    expect(date('Y-m-d H:i', at('2024-04-06T16:30:00Z'))).toBe('2024-04-07 02:30');
    expect(rewriteTime('D h:i a', '2024-03-10 02:30')).toBe('Sun 02:30 am');
  },
);

test('a time of day is the same one on a day whose clocks skip it', () => {
  // On this morning Sydney's clocks leap from 02:00 to 03:00. Read against today, 02:30 would not
  // exist; `rewriteTime` puts a bare time on an ordinary day instead.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-10-04T09:00:00+11:00') });
  expect(['02:30 am', '14:05', ''].map((time) => rewriteTime('H:i', time))).toEqual([
    '02:30',
    '14:05',
    '',
  ]);
  vi.useRealTimers();
});
