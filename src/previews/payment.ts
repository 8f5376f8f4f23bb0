import type { PaymentFields } from '../api/network/catalogue/record-payment';
import { quillaven } from '../namespace';
import { GLOBAL_TOAST, readForm } from '../shell/page-kit';
import { closePaymentpopup, createPaymentpopup } from '../shell/payment/payment-popup';

const account = (id: number, code: string, name: string) => ({
  [code]: { id, code, name, type: 'BANK', taxType: '' },
});

/** Pays an invoice of the sample company. */
export async function showPayment(): Promise<void> {
  const { db, network } = quillaven.api;
  db.crm.invoice.account.list.promise = async () => ({
    ...account(543, '090', 'Business account'),
    ...account(544, '091', 'Card payments'),
  });
  const { element } = await createPaymentpopup('352.00', 'invoice', pay, 'grace@harbour.example');
  const form = element.querySelector('form') as HTMLElement;

  function pay(): void {
    const fields = { ...readForm(form), desc: 'Payment for INV-00031' } as unknown;
    network.request.crm.invoice.addPayment2(31, fields as PaymentFields, () => {
      GLOBAL_TOAST.show('Payment added.');
      closePaymentpopup();
    });
  }
}
