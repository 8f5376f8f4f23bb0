import { quillaven } from '../namespace';
import { takePayment } from '../shell/payment/take-payment';

const account = (id: number, code: string, name: string) => ({
  [code]: { id, code, name, type: 'BANK', taxType: '' },
});

/** Pays an invoice of the sample company. */
export function showPayment(): void {
  quillaven.api.db.crm.invoice.account.list.promise = async () => ({
    ...account(543, '090', 'Business account'),
    ...account(544, '091', 'Card payments'),
  });
  const invoice = { id: 31, number: 'INV-00031', kind: 'invoice', owed: '352.00' };
  void takePayment({ ...invoice, email: 'grace@harbour.example' });
}
