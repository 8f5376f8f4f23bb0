import { written } from './money.ts';

/** Answers go out as the worker's device wrote them: their digest is compared. */
const AS_WRITTEN = 'storeData';

/** Switches of forms that are words on every server. */
const inWords = ['disableDelete', 'disableNewRow'];

const amounts = [
  'subtotal tax total taxamount unitamount expectedvalue salePrice purchasePrice',
  'amountpaid amountPaid amountOwed payamount totalPayAmount invoiceAmount invoiceAmountPaid',
].flatMap((names) => names.split(' '));

/**
 * A reply as some company servers write it: numbers as text, amounts as people read them, an empty record
 * as a list, and nothing at all for what is empty. Records of even ids have null there, and their flags
 * are numbers.
 */
export function otherSpelling(value: unknown): unknown {
  if (typeof value === 'number') return String(value);
  if (Array.isArray(value)) return value.map(otherSpelling);
  if (typeof value !== 'object' || value === null) return value;
  const isEven = 'id' in value && Number(value.id) % 2 === 0;
  const members = Object.entries(value).filter(([, member]) => isEven || !isNothing(member));
  if (members.length === 0) return [];
  const spelled = ([name, member]: [string, unknown]): unknown => {
    if (name === AS_WRITTEN) return member;
    if (isNothing(member)) return null;
    if (inWords.includes(name)) return String(member);
    if (isFlag(member)) return isEven ? Number(member) : String(Number(member));
    return amounts.includes(name) ? written(member) : otherSpelling(member);
  };
  return Object.fromEntries(members.map((member) => [member[0], spelled(member)]));
}

const isNothing = (value: unknown): boolean =>
  value === '' || value === null || value === undefined;

const isFlag = (value: unknown): boolean =>
  typeof value === 'boolean' || value === '0' || value === '1';
