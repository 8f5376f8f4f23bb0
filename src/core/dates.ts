/**
 * Dates as the older screens and the companies' report templates write them. A moment is kept in
 * unix seconds; people see it on the company's clock, whatever zone the phone is in.
 */
import dayjs, { type Dayjs } from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import utc from 'dayjs/plugin/utc';
import { wallClock } from './company-clock';
import { nth } from './text';
import { unixTime } from './unix-time';

dayjs.extend(advancedFormat);
dayjs.extend(utc);

/** Unix seconds, or the digits that spell them. What `strtotime` couldn't read counts as 0. */
export type Instant = number | string | false | null;

/** Display formats in date letters. */
export const dateFormat = (): string => 'd M Y';
export const timeFormat = (): string => 'h:i a';

/** Display formats in tokens. */
export const dateFormatTokens = (): string => 'Do MMM YYYY';
export const timeFormatTokens = (): string => 'hh:mm a';
export const dateFormatYMD = (): string => 'YYYY-MM-DD HH:mm';

const letterTokens: Record<string, string> = {
  d: 'DD',
  j: 'D',
  D: 'ddd',
  l: 'dddd',
  w: 'd',
  F: 'MMMM',
  M: 'MMM',
  m: 'MM',
  n: 'M',
  Y: 'YYYY',
  y: 'YY',
  a: 'a',
  A: 'A',
  g: 'h',
  h: 'hh',
  G: 'H',
  H: 'HH',
  i: 'mm',
  s: 'ss',
};

/** Single-letter codes; a backslash keeps the next character, unknown letters stay. */
function writeLetters(clock: Dayjs, format: string): string {
  if (!clock.isValid()) return '';
  return format.replace(/\\(.)|[a-z]/gi, (letter, kept?: string) => {
    if (kept !== undefined) return kept;
    if (letter === 'S') return nth(clock.date());
    const token = letterTokens[letter];
    return token ? clock.format(token) : letter;
  });
}

/**
 * The company's wall clock at an instant. It is carried as if it were UTC: a phone whose own clock
 * skips an hour that night would otherwise show the hour after it.
 */
const companyClock = (instant: Instant): Dayjs => dayjs.utc(wallClock(Number(instant)) * 1000);

/** An instant in date letters, on the company's clock. */
export function date(format: string, instant: Instant = unixTime()): string {
  return writeLetters(companyClock(instant), format);
}

/** An instant in date letters, on the phone's own clock. */
export function dateNoTz(format: string, instant: Instant = unixTime()): string {
  return writeLetters(dayjs(Number(instant) * 1000), format);
}

/** An instant in a token format, on the company's clock. */
export function zoneDate(format: string, instant: Instant = unixTime()): string {
  const clock = companyClock(instant);
  return clock.isValid() ? clock.format(format) : '';
}

/** An instant as a number of seconds; not a number when the text spells none. */
export const calculateProperUnixtimestamp = (instant: Instant): number => Number(instant);

/**
 * A time of day such as "02:30 PM" on the 24-hour clock, as the date parser reads it. It may end in a
 * blank. What is no text stays as it is.
 */
export function ConvertTimeformat(time: string): string {
  if (typeof time !== 'string') return time;
  const hours = Number.parseInt(time.slice(0, 2), 10);
  let written = time.toLowerCase();
  if (written.includes('am') && hours === 12) written = written.replace('12', '0');
  if (written.includes('pm') && hours < 12) {
    written = written.replace(String(hours), String(hours + 12));
  }
  const [hour = '', ...rest] = written.split(':');
  const spelled = Number(hour) > 9 ? String(Number(hour)) : hour;
  return [spelled, ...rest].join(':').replace(/am|pm/, '');
}
