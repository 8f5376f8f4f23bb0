import type { AccountsDocument } from '../../../api/network/catalogue/accounts';
import { readAmount } from '../../../core/numbers';
import { sameId } from '../../../core/values';
import { find, openPopups } from '../../../page-kit';
import { takePayment } from '../../../shell/payment/take-payment';
import { day, money, owed } from '../documents';
import tInvoiceViewPayment from './tInvoiceViewPayment.hbs';
import { screen, viewing } from './viewing';

/** Records a payment or takes one. The view shows it without asking for the document again. */
export async function addPayment(): Promise<void> {
  const { id, type, data } = viewing;
  const view = screen();
  const document = {
    id,
    number: data.invoicenumber ?? '',
    kind: type,
    owed: owed(data),
    email: data.primaryemail,
  };
  await takePayment(document, ({ totalPayAmount, amountPaid, date }) => {
    const paid = sameId(viewing.id, id) ? viewing.data : data;
    paid.amountpaid = totalPayAmount;
    // The document may have come anew in the meantime, with this payment.
    const isListed = isAllListed(paid);
    if (!isListed) {
      paid.payments = [...Object.values(paid.payments ?? {}), { payamount: amountPaid, date }];
    }
    if (!view?.isConnected) return;
    find(view, '.invoice-view-paid').hidden = false;
    find(view, '.invoice-view-owed').textContent = owed(paid);
    if (isListed) return;
    const line = { currency: paid.currency, amount: amountPaid, date: day(date) };
    find(view, '.invoice-view-payments').insertAdjacentHTML('beforeend', tInvoiceViewPayment(line));
    // Only the server can tell of others, such as one whose answer got lost.
    if (!isAllListed(paid)) window.dispatchEvent(new Event('records.changed'));
  });
}

/** Whether the payments that are known come to what has been paid. */
function isAllListed({ payments, amountpaid }: Partial<AccountsDocument>): boolean {
  const amounts = Object.values(payments ?? {}).map(({ payamount }) => readAmount(payamount) ?? 0);
  return money(amounts.reduce((sum, amount) => sum + amount, 0)) === money(amountpaid);
}

/** Lists the document's payments on a page of their own. The view may stand in a popup, which would cover it. */
export function viewPayments(): void {
  for (const popup of openPopups()) popup.close();
  void window.invoicePaymentListPage?.open(viewing.id, 'invoiceview');
}
