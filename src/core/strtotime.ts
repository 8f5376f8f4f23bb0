import readPhrase from 'locutus/php/datetime/strtotime';
import { unixTime } from './unix-time';

const monthFirst = /^(\d{1,2})\/(\d{1,2})(?=\/\d{2,4}\b)/;

/**
 * Reads a date text ("5th Mar 2024", "2024-03-05 14:30") or a phrase ("+14 Days", "-2 minute") as
 * the phone's local time. Gives unix seconds, or false when the text names no date. Phrases count
 * from `base`.
 */
export function strtotime(text: string, base: number = unixTime()): number | false {
  const plain = text.replace(/,/g, ' ').trim();
  if (plain === '' || plain.startsWith('0000-00-00')) return false;
  const seconds = readPhrase(plain, base);
  if (seconds !== false || !monthFirst.test(plain)) return seconds;
  return readPhrase(plain.replace(monthFirst, '$2/$1'), base);
}
