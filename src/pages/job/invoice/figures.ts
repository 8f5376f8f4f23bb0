/*
 * Turns an accounts document into display values, multiplying out each line but taking the
 * document's totals as they come.
 */
import type { AccountsDocument } from '../../../api/network/catalogue/accounts';
import { readAmount } from '../../../core/numbers';
import { money, owed, taxModes } from '../../accounts/documents';

/** What the panel shows of a document. The office has worked out the sums. */
export function figuresOf(invoice: Partial<AccountsDocument>): object {
  const { currency = 'AUD', invoicenumber: number, lineitems, taxtype } = invoice;
  // A quantity of 2 at 15.5 gives 31; an amount that can't be read counts as 0.
  const lines = Object.values(lineitems ?? {}).map((line) => ({
    description: line.code ? `${line.code}:${line.description}` : line.description,
    quantity: line.quantity,
    total: money((readAmount(line.quantity) ?? 0) * (readAmount(line.unitamount) ?? 0)),
  }));
  // Tax type 0 is tested first because the fallback to mode 1, meant for a missing type, would
  // catch it too.
  return {
    currency,
    number,
    lines,
    subtotal: money(invoice.subtotal),
    tax: money(invoice.tax),
    taxLabel: taxtype === 0 || taxtype === '0' ? undefined : taxModes[Number(taxtype) || 1],
    total: money(invoice.total),
    owed: owed(invoice),
  };
}
