import { outsideService } from './outside-service';

/** As the worker types it. It goes to the card service and nowhere else. */
interface Card {
  number: string;
  expiryMonth: string;
  expiryYear: string;
  securityCode: string;
  name: string;
}

interface CardService {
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

const load = outsideService('card', () => (window as { Stripe?: CardScript }).Stripe);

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
