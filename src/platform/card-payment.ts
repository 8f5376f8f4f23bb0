import { loadScript } from './load-script';

/** As the worker types it. It goes to the card service and nowhere else. */
export interface Card {
  number: string;
  expiryMonth: string;
  expiryYear: string;
  securityCode: string;
  name: string;
}

export interface CardService {
  /** Where the service's script lies. */
  script: string;
  /** The company's publishable key. */
  key: string;
}

/** The part of the service's script that is used here. */
interface CardScript {
  setPublishableKey(key: string): void;
  card: {
    createToken(
      card: Record<string, string>,
      done: (status: number, answer: { id?: string; error?: { message: string } }) => void,
    ): void;
  };
}

/** Turns a card into a token that the company can charge. A test puts its own function in place. */
export const cardPayment = {
  /** Rejects with the service's own words. */
  async createToken({ script, key }: CardService, card: Card): Promise<string> {
    const service = await load(script);
    service.setPublishableKey(key);
    return new Promise((resolve, reject) => {
      const { number, expiryMonth, expiryYear, securityCode, name } = card;
      service.card.createToken(
        { number, exp_month: expiryMonth, exp_year: expiryYear, cvc: securityCode, name },
        (_, { id, error }) => {
          if (id) resolve(id);
          else reject(new Error(error?.message ?? 'The card was not accepted.'));
        },
      );
    });
  },
};

let loading: Promise<void> | undefined;

async function load(address: string): Promise<CardScript> {
  loading ??= loadScript(address);
  await loading.catch(() => {});
  const { Stripe } = window as { Stripe?: CardScript };
  if (Stripe) return Stripe;
  // Also when a page came in place of the script, as hotel networks send it.
  loading = undefined;
  throw new Error('The card service could not be reached.');
}
