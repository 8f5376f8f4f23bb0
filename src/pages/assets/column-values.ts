/** What a type's own columns hold, and how people read it. */
import type { AssetColumn } from '../../api/network/catalogue/assets';
import { date, dateFormat } from '../../core/dates';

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

/** A value as the list has it. A date that came as a bare number of seconds would tell nobody anything. */
export function listedValue({ type }: AssetColumn, value: unknown): unknown {
  const isMoment = String(type) === columnTypes.TYPE_DATE && /^\d{6,}$/.test(String(value));
  return isMoment ? date(dateFormat(), Number(value)) : value;
}
