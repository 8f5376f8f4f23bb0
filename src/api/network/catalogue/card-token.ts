import { readAmount } from '../../../core/numbers';
import { CARD_SCRIPT_ADDRESS } from '../../../deployment';
import { cardPayment } from '../../../platform/card-payment';
import { NO_CONNECTION } from '../errors';
import { waitForAnswer } from '../wait-for-answer';
import { cardPayments } from './card-payments';
import type { Row } from './command';

/** A card as people type it. */
interface TypedCard {
  number: string;
  /** As in 07/27. */
  expiry: string;
  securityCode: string;
  name: string;
}

/** Why a card can't pay a sum: there is nothing to pay, or it is the client's. */
export function refusalOf(amount: unknown): string | undefined {
  const sum = readAmount(amount) ?? 0;
  return sum > 0 ? undefined : `A total of ${sum.toFixed(2)} can’t be paid by card.`;
}

/** What people still have to type; whether a card is any good, the card service tells. */
export function missingOfCard({ number, expiry }: TypedCard): string | undefined {
  if (!number) return 'Please enter a valid credit card number.';
  return expiry ? undefined : 'Please enter an expiry date.';
}

/**
 * Has the card service turn a card into a token. The company's key for it is kept nowhere. When that can't
 * be had, it rejects with a failure to tell: with nothing, people would have changed their mind.
 */
export const cardToken = (card: TypedCard): Promise<string> =>
  waitForAnswer(askForToken(card), 'Processing...').catch((failure = { msg: NO_CONNECTION }) => {
    throw failure;
  });

async function askForToken({ number, expiry, securityCode, name }: TypedCard): Promise<string> {
  const { key } = await cardPayments.requestStripeKey.promise();
  const [expiryMonth = '', expiryYear = ''] = expiry.split('/');
  return cardPayment.createToken(
    { script: CARD_SCRIPT_ADDRESS, key },
    {
      // People and their phones write it in groups.
      number: number.replace(/\D/g, ''),
      expiryMonth,
      expiryYear,
      securityCode,
      name,
    },
  );
}

/** The form in which the server reads the details of a card payment. */
export const paymentText = (details: Row): string =>
  btoa(encodeURIComponent(JSON.stringify(details)));
