import dayjs, { type Dayjs } from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { dateOf } from '../helpers/dates';
import { hostPage } from '../host-page';
import type { CellParams } from './types';

dayjs.extend(utc);
dayjs.extend(timezone);

const DATE = 'DD MMM YYYY';
const TIME = 'hh:mma';
const DATE_TIME = `${DATE} ${TIME}`;

const isMissing = (value: unknown): boolean =>
  value === undefined || value === null || value === '';

/** In the page's own time zone, if it has one that this device knows; else in the device's. */
function display(value: unknown, format: string): string {
  const date = dayjs(value as string);
  if (!date.isValid()) return '';
  const zone = hostPage.qlvGlobals?.timeZone;
  try {
    return (zone ? date.tz(zone) : date).format(format);
  } catch {
    return date.format(format);
  }
}

/** Unix seconds; nothing for none, and always in the device's time zone. */
const displaySeconds = (seconds: unknown, format: string): string =>
  Number(seconds) ? dateOf(seconds).format(format) : '';

/** An empty cell shows what it holds: nothing. */
const whenThere =
  (format: string) =>
  ({ value }: CellParams): string | null | undefined =>
    isMissing(value) ? (value as '' | null | undefined) : display(value, format);

export const dateTimeRenderer = whenThere(DATE_TIME);
export const dateRenderer = whenThere(DATE);

export const timestampToDateRenderer = ({ value }: CellParams): string =>
  displaySeconds(value, DATE);
export const timestampToDateTimeRenderer = ({ value }: CellParams): string =>
  displaySeconds(value, DATE_TIME);
export const timestampToTimeRenderer = ({ value }: CellParams): string =>
  displaySeconds(value, TIME);

/** 1970 stands for no date at all. */
export const exportDate = (value: unknown, includeTime = true): string =>
  !value || dayjs(value as string).year() === 1970
    ? ''
    : display(value, includeTime ? DATE_TIME : DATE);

export const exportTimestampAsDate = (value: unknown, includeTime = false): string =>
  displaySeconds(value, includeTime ? DATE_TIME : DATE);
export const exportTimestampAsDateTime = (value: unknown): string =>
  exportTimestampAsDate(value, true);

/** The day alone, to compare it with one that somebody has entered. */
export function dayOf(value: unknown): Dayjs | undefined {
  const day = isMissing(value) ? undefined : dayjs(value as string).startOf('day');
  return day?.isValid() ? day : undefined;
}
