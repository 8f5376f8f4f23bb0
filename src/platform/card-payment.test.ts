/*
 * Tests the making of a card token with a small script served from a data address, so no network
 * is needed. The script joins the key and the card's values into the token, which shows what was
 * handed over and in which order.
 */
import { expect, test } from 'vitest';
import { cardPayment } from './card-payment';

/** Gives a token that tells what it was made of, or refuses a card without a name. */
const service = `data:text/javascript,${encodeURIComponent(`
  let key;
  window.Stripe = {
    setPublishableKey: (given) => { key = given; },
    card: {
      createToken: (card, done) => card.name
        ? done(200, { id: [key, ...Object.values(card)].join() })
        : done(402, { error: { message: 'Whose card is this?' } }),
    },
  };
`)}`;

const card = {
  number: '4242',
  expiryMonth: '07',
  expiryYear: '27',
  securityCode: '123',
  name: 'Grace',
};

// The failed load must not be remembered, or the second call would be rejected like the first.
test('a service that could not be reached is asked again for the next card', async () => {
  const unreachable = { script: '/nowhere/at-all.js', key: 'pk' };
  await expect(cardPayment.createToken(unreachable, card)).rejects.toThrow('could not be reached');

  const working = { script: service, key: 'pk' };
  expect(await cardPayment.createToken(working, card)).toBe('pk,4242,07,27,123,Grace');
  await expect(cardPayment.createToken(working, { ...card, name: '' })).rejects.toThrow(
    'Whose card is this?',
  );
});
