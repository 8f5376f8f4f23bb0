import { recordsWith } from '../../../shell/list-popup/search-records';

/** Finds the clients that people look for by any text or number. */
export const clientsWith = (query: string): ((client: object) => boolean) =>
  recordsWith(withoutLeadingZeros(query));

/**
 * A number is looked for by its digits: "0412 345" finds "+61 412345678" too. The zero and the plus
 * that people type before a phone number often aren't stored.
 */
function withoutLeadingZeros(query: string): string {
  const typed = query.replace(/\s/g, '');
  if (/^[+-]?\d+$/.test(typed)) return String(BigInt(typed));
  return /^[+-]?\d*\.\d+$/.test(typed) ? String(Number(typed)) : query;
}
