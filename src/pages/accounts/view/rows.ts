/** What comes into the view once it is drawn: the lines, whose accounts are looked up, and the signatures. */
import { invoice } from '../../../api/db/crm/invoice';
import type { AccountsDocument, DocumentLine } from '../../../api/network/catalogue/accounts';
import { decimalsOf } from '../../../core/currencies';
import { dateFormat } from '../../../core/dates';
import { readAmount } from '../../../core/numbers';
import { rewriteTime } from '../../../core/read-time';
import { find, SignaturePad } from '../../../page-kit';
import { signaturesOf } from '../stored-signatures';
import tInvoiceLineText from '../tInvoiceLineText.hbs';
import tInvoiceViewSignature from '../tInvoiceViewSignature.hbs';
import { discounted, taxRateOf } from '../totals';

type Document = Partial<AccountsDocument>;

export async function showLines(
  view: HTMLElement,
  { lineitems, taxtype, currency }: Document,
): Promise<void> {
  // Found before the wait. If the view is drawn again meanwhile, these rows go into the old,
  // detached table and not twice into the new one.
  const rows = find(view, '.invoice-view-lines tbody');
  const accounts = await invoice.account.list.promise();
  // Code 200 with the name Sales gives "200 - Sales". A code without a known name stands alone,
  // and no code gives an empty text.
  const accountText = ({ accountcode }: DocumentLine): string => {
    const name = accountcode && accounts[accountcode]?.name;
    return name ? `${accountcode} - ${name}` : accountcode || '';
  };
  rows.innerHTML = Object.values(lineitems ?? {})
    .map((line) => {
      const { code: name, description, quantity, discount } = line;
      // Numbers for the sums only, with 0 for what can't be read; the row itself shows quantity
      // and discount as stored. Two at 100 with a tax of 20 make 20 on 200, a rate of 10.00.
      const priced = {
        amount: readAmount(line.unitamount) ?? 0,
        quantity: readAmount(quantity) ?? 0,
        discount: readAmount(discount) ?? 0,
        tax: readAmount(line.taxamount) ?? 0,
      };
      return tInvoiceLineText({
        name,
        description,
        quantity,
        discount,
        cost: discounted(priced),
        account: accountText(line),
        tax: taxRateOf(priced, Number(taxtype), decimalsOf(currency)),
      });
    })
    .join('');
}

const WIDTH = 400;

/**
 * Adds a block with a read-only pad for each signature that `signaturesOf` gives. The section is
 * revealed inside the loop, so it isn't revealed when there is none.
 */
export function showSignatures(view: HTMLElement, document: Document): void {
  const section = find(view, '.invoice-view-signed');
  const place = find(section, '.qv-accordion-item-content');
  for (const { key: count, strokes, name, date } of signaturesOf(document)) {
    // Appending leaves the earlier blocks and their pads intact, and makes the new block the last
    // child, where its pad is looked for next.
    place.insertAdjacentHTML(
      'beforeend',
      tInvoiceViewSignature({
        count,
        name,
        date: rewriteTime(dateFormat(), date),
      }),
    );
    const pad = find(place.lastElementChild as HTMLElement, '.invoice-signature-pad');
    new SignaturePad(pad, { width: WIDTH, strokes, readOnly: true });
    section.hidden = false;
  }
}
