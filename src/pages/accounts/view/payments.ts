import { sameId } from '../../../core/values';
import { find, openPopups } from '../../../page-kit';
import { takePayment } from '../../../shell/payment/take-payment';
import { day, owed } from '../documents';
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
  await takePayment(document, (payment) => {
    const paid = sameId(viewing.id, id) ? viewing.data : data;
    paid.amountpaid = payment.totalPayAmount;
    if (!view?.isConnected) return;
    find(view, '.invoice-view-paid').hidden = false;
    find(view, '.invoice-view-owed').textContent = owed(paid);
    if (paid !== data) {
      // The document has come anew in the meantime, with this payment or without.
      window.dispatchEvent(new Event('records.changed'));
      return;
    }
    const line = {
      currency: data.currency,
      amount: payment.amountPaid,
      date: day(payment.date),
    };
    find(view, '.invoice-view-payments').insertAdjacentHTML('beforeend', tInvoiceViewPayment(line));
  });
}

/** Lists the document's payments on a page of their own. The view may stand in a popup, which would cover it. */
export function viewPayments(): void {
  for (const popup of openPopups()) popup.close();
  void window.invoicePaymentListPage?.open(viewing.id, 'invoiceview');
}
