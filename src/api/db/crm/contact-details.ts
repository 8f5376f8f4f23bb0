import { date } from '../../../core/dates';
import { numberWithCode } from '../../../core/dialling-codes';
import { type Id, recordIn } from '../../../core/values';

/** One way to reach somebody, or something else that the company keeps of them. */
export interface ContactDetail {
  /** 0 until the server has saved it. */
  id: Id;
  /** Its label: "Mobile", "Work Phone", "Email" and others, or a name of the company's own. */
  type: string;
  /** "Text", "Email", "Number", "Phone", "Mobile", "Date" with unix seconds as value, or empty. */
  datatype: string;
  value: string;
  /** The calling code of a phone number with its "+", or empty. */
  extra: string;
}

/**
 * The details of a contact or a location in their order. They arrive as a list or as a record by
 * id, in JSON text or already read; whatever holds none is an empty list.
 */
export function readContactDetails(stored: unknown): ContactDetail[] {
  return Object.values(recordIn(stored)).filter(
    (detail) => typeof detail === 'object' && detail !== null,
  );
}

export const isSeconds = (value: unknown): boolean => /^-?\d+$/.test(String(value ?? '').trim());

/** What people read of a detail: a date by its day, anything else as it is. */
export const detailText = (
  { datatype, value }: Pick<ContactDetail, 'value'> & Partial<ContactDetail>,
  format = 'dS M Y',
): string => (datatype === 'Date' && isSeconds(value) ? date(format, value) : value);

/** The first mobile number among them as it is dialled and texted; empty without one. */
export function mobileNumber(details: readonly ContactDetail[]): string {
  const mobile = details.find(({ type, datatype }) => type === 'Mobile' || datatype === 'Mobile');
  return mobile && String(mobile.value ?? '').trim() ? numberWithCode(mobile) : '';
}

/** A row with its details read. */
export const withDetails = <Row extends { cacheData: unknown }>(
  row: Row,
): Row & { cacheData: ContactDetail[] } => ({
  ...row,
  cacheData: readContactDetails(row.cacheData),
});
