/*
 * Builds the requests behind a card payment: checking and fetching the key are repeatable, whereas
 * the payment itself is marked once and carries a title, as it moves money.
 */
import type { Id } from '../../../core/values';
import { type Asks, family } from './command';

export interface PaymentResult {
  transactionID: string;
  amountPaid: Id;
}

export const cardPayments = {
  /** Succeeds when the company can take cards. */
  checkStripe: family('check').repeatable.command('stripe', () => ({})),
  requestStripeKey: family('pay').repeatable.quietly.command(
    'requestKey',
    (): Asks<{ key: string }> => ({}),
  ),
  sendPaymentBase64: family('pay')
    .sent({ title: 'Processing...', once: true })
    .command('payV2', (data: string): Asks<PaymentResult> => ({ data })),
};
