/** What a type's own columns hold, and how people read it. */
import type { AssetColumn } from '../../api/network/catalogue/assets';
import { date } from '../../core/dates';
import { readTime } from '../../core/read-time';
import type { Id } from '../../core/values';

/** Types of assets that stay where they are; all others are mobile. */
const LOCATION = 2;

export const categoryText = (type: Id): string =>
  Number(type) === LOCATION ? 'Location' : 'Mobile';

/** Kinds of columns by the server's code. */
export const columnTypes = {
  TYPE_CHAR: '0',
  TYPE_DATE: '1',
  TYPE_INT: '2',
  TYPE_DOUBLE: '3',
  TYPE_DROPDOWN: '5',
  TYPE_TIME: '6',
  TYPE_DATE_TIME: '7',
  TYPE_BARCODE: '8',
};

/** Moments come as bare seconds, or as a text with a date. */
const SECONDS = /^\d{9,}$/;

const formats: Record<string, string> = {
  [columnTypes.TYPE_DATE]: 'dS M Y',
  [columnTypes.TYPE_DATE_TIME]: 'dS M Y h:ia',
};

/** Up to 35 hours after the beginning of 1970 a date stands for none, in whatever zone it was written. */
const NO_DATE_UNTIL = 126_000;

/** A date or a time in date letters; an empty text when there is none, or none that can be read. */
export function momentText(format: string, value: unknown): string {
  const text = String(value ?? '').trim();
  if (SECONDS.test(text)) return date(format, text);
  const moment = readTime(text);
  return moment !== false && moment > NO_DATE_UNTIL ? date(format, moment) : '';
}

/** A value of an asset as people read it. */
export function columnText({ type }: Pick<AssetColumn, 'type'>, value: unknown): unknown {
  const format = formats[type];
  const text = String(value ?? '');
  if (!format || text === '') return value;
  const isNone = text.startsWith('0') || readTime(text) !== false;
  return momentText(format, text) || (isNone ? '' : text);
}

/** Lists and logs have values as the server wrote them; only bare seconds would tell nobody anything. */
export const listedValue = (column: AssetColumn, value: unknown): unknown =>
  SECONDS.test(String(value)) ? columnText(column, value) : value;
