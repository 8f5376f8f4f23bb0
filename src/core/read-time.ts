import { instantOf, wallClock } from './company-clock';
import { date } from './dates';
import { strtotime } from './strtotime';
import { unixTime } from './unix-time';

const DAY = 86_400;
const withZone = /:\d\d\s*(?:Z|UTC|GMT|[+-]\d\d:?\d\d)$/i;
const dayAndTime = /^(.*\d.*?)[\sT]+(\d{1,2}:\d\d(?::\d\d)?\s*(?:[ap]m)?)$/i;
const timeAlone = /^\d{1,2}:\d\d(?::\d\d)?\s*(?:[ap]m)?$/i;

/** The clocks skip no hour on it. */
const ORDINARY_DAY = '2001-01-01';

/**
 * The instant that a text ("5th Mar 2024 02:30 pm") or a phrase ("+14 Days") names on the company's
 * clock, or on that of a zone which it names itself, in unix seconds; false when it names none.
 * Phrases count from `base`.
 */
export function readTime(text: string, base: number = unixTime()): number | false {
  if (withZone.test(text)) return strtotime(text);
  const [, day, time] = dayAndTime.exec(text.trim()) ?? [];
  if (day && time) {
    // Read apart: the phone's own clock may skip this hour on that day.
    const midnight = readOnPhone(day);
    const sinceMidnight = readOnPhone(`${ORDINARY_DAY} ${time}`);
    if (midnight === false || sinceMidnight === false) return false;
    return instantOf(midnight - (midnight % DAY) + (sinceMidnight % DAY));
  }
  const wall = readOnPhone(text, onPhone(wallClock(base)));
  return wall !== false && instantOf(wall);
}

/** A text that names a day, a time of day or both, in date letters; empty when it names none. */
export function rewriteTime(format: string, text: string): string {
  const instant = readTime(timeAlone.test(text.trim()) ? `${ORDINARY_DAY} ${text}` : text);
  return instant === false ? '' : date(format, instant);
}

/** What the phone's clock shows at the moment that a text names on it. */
function readOnPhone(text: string, base?: number): number | false {
  const instant = strtotime(text, base);
  return instant !== false && instant - new Date(instant * 1000).getTimezoneOffset() * 60;
}

/** The instant at which the phone's clock shows this: a time without a zone is read on it. */
const onPhone = (wall: number): number =>
  Date.parse(new Date(wall * 1000).toISOString().slice(0, 19)) / 1000;
