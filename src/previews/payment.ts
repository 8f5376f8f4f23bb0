/*
 * Starts a payment for a made-up invoice, after replacing the stored account list with two fixed
 * accounts.
 */
import { invoice as stored } from '../api/db/crm/invoice';
import { takePayment } from '../shell/payment/take-payment';

/**
 * Keyed by code, so that several accounts can be spread into one object.
 */
const account = (id: number, code: string, name: string) => ({
  [code]: { id, code, name, type: 'BANK', taxType: '' },
});

/** Pays an invoice of the sample company. */
export function showPayment(): void {
  stored.account.list.promise = async () => ({
    ...account(543, '090', 'Business account'),
    ...account(544, '091', 'Card payments'),
  });
  const invoice = { id: 31, number: 'INV-00031', kind: 'invoice', owed: '352.00' };
  void takePayment({ ...invoice, email: 'grace@harbour.example' });
}
