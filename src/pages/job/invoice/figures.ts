import type { AccountsDocument } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';

const NO_TAX = 0;
const ON_TOP = 2;

/** An amount as people read it; none counts as 0. */
export const money = (amount: unknown): string => (Number(amount) || 0).toFixed(2);

export const owed = ({ total, amountpaid }: Partial<AccountsDocument>): string =>
  money(Number(total) - Number(amountpaid));

export const isQuote = ({ type }: { type: Id }): boolean => Number(type) === 2;

/** What the panel shows of a document. The office has worked out the sums. */
export function figuresOf(invoice: Partial<AccountsDocument>): object {
  const { currency = 'AUD', invoicenumber: number, lineitems, taxtype } = invoice;
  const lines = Object.values(lineitems ?? {}).map((line) => ({
    description: line.code ? `${line.code}:${line.description}` : line.description,
    quantity: line.quantity,
    total: money(Number(line.quantity) * Number(line.unitamount)),
  }));
  return {
    currency,
    number,
    lines,
    subtotal: money(invoice.subtotal),
    tax: money(invoice.tax),
    taxLabel: taxLabel(taxtype),
    total: money(invoice.total),
    owed: owed(invoice),
  };
}

function taxLabel(taxtype: Id = ''): string | undefined {
  if (taxtype !== '' && Number(taxtype) === NO_TAX) return undefined;
  return Number(taxtype) === ON_TOP ? 'Tax Exclusive' : 'Tax Inclusive';
}
