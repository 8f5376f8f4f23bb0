/*
 * Follows a payment from the popup's fields to the request that the server gets, or to the alert
 * when nothing is sent. The card service is mocked to hand out the token tok_9, and the sample
 * company plays the server and keeps the requests for inspection. The tests start from one
 * complete card payment and vary single fields or replies.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { cardPayment } from '../../../platform/card-payment';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { addPayment2, type PaymentFields } from './record-payment';

/**
 * CARD and TAKE together make `payloadOf` fetch a token; with either one missing the payment is
 * only recorded.
 */
const takenCard: PaymentFields = {
  paymentAmount: '352.00',
  paymentDate: '5th Mar 2031',
  paymentPaidTo: '3',
  paymentPaySource: 'CARD',
  paymentReference: 'Van 3',
  paymentPayCreditCard: 'TAKE',
  pay_cc_email: 'grace@harbourstrata.example',
  pay_cc_sendEmail: '1',
  pay_cc_name: 'Grace Tañ',
  pay_cc_num: '4242424242424242',
  pay_cc_expiry: '07/27',
  pay_cc_csc: '123',
  desc: 'Payment for INV-00031',
};

let company: TestCompany;
/**
 * A function, because the spy is put in place anew before each test. An entry is the argument list
 * of one alert.
 */
const alerted = (): unknown[] => vi.mocked(dialogs.alert).mock.calls;

beforeEach(async () => {
  freshDevice();
  // Has to run before the spies below, which it would otherwise remove again.
  vi.restoreAllMocks();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(cardPayment, 'createToken').mockResolvedValue('tok_9');
  company = await sampleCompany();
});

/**
 * Resolves with the reply or the failure. It would hang for a card that is turned down before
 * sending, as `recordPayment` then alerts and calls neither callback; such tests await
 * `addPayment2` itself.
 */
const pay = (changes: Partial<PaymentFields> = {}): Promise<unknown> =>
  new Promise((resolve) => {
    addPayment2(31, { ...takenCard, ...changes }, resolve, (failure) => resolve(failure));
  });

test('a card that is taken now travels as a token, never as a number', async () => {
  expect(await pay()).toMatchObject({ totalPayAmount: 352 });

  expect(cardPayment.createToken).toHaveBeenCalledWith(
    expect.objectContaining({ key: 'pk_test_copperline' }),
    {
      number: '4242424242424242',
      expiryMonth: '07',
      expiryYear: '27',
      securityCode: '123',
      name: 'Grace Tañ',
    },
  );
  const [request] = await company.requests('crm/invoice');
  const { b64, ...payload } = (request?.fields.payload ?? {}) as Record<string, string>;
  // Undoes the encoding from the outside in: base64, percent signs, JSON. The comparison is exact,
  // so a card number or security code in there would fail it.
  expect(JSON.parse(decodeURIComponent(atob(b64 ?? '')))).toEqual({
    method: 'Stripe',
    email: 'grace@harbourstrata.example',
    sendEmail: '1',
    name: 'Grace Tañ',
    stripeToken: 'tok_9',
    amount: '352.00',
    invoiceID: 31,
    description: 'Payment for INV-00031',
  });
  // Exact as well, in the order in which `payloadOf` sets the fields: one that is added or moved
  // fails here.
  expect(Object.values(payload)).toEqual([
    '352.00',
    '5th Mar 2031',
    '3',
    'CARD',
    'Van 3',
    'TAKE',
    'grace@harbourstrata.example',
    '1',
  ]);
});

test('a payment made elsewhere is recorded without the card service', async () => {
  await pay({ paymentPayCreditCard: 'RECORD' });
  const [request] = await company.requests();
  expect(request).toMatchObject({ post: 'addPayment2V3' });
  expect(request?.fields.payload).not.toHaveProperty('b64');
  expect(cardPayment.createToken).not.toHaveBeenCalled();
});

test('what the worker left out is sent empty', async () => {
  // Three keys are missing altogether while the reference is an empty text. Both kinds must arrive
  // as ''.
  const { pay_cc_sendEmail, paymentPaySource, paymentPayCreditCard, ...answered } = takenCard;
  await addPayment2.promise(31, { ...answered, paymentReference: '' });
  const [request] = await company.requests();
  const empty = {
    paymentPaySource: '',
    paymentPayCreditCard: '',
    paymentReference: '',
    sendEmail: '',
  };
  expect(request?.fields.payload).toMatchObject(empty);
});

test.each([
  ['paymentAmount', 'A total of 0.00 can’t be paid by card.'],
  ['pay_cc_num', 'Please enter a valid credit card number.'],
  ['pay_cc_expiry', 'Please enter an expiry date.'],
])('without %s nothing is sent', async (field, message) => {
  // The amount and card details are checked before a token is asked for, so not even the request
  // for the key goes out.
  await addPayment2(31, { ...takenCard, [field]: '' });
  expect(alerted()).toEqual([[message, 'Error']]);
  expect(await company.requests()).toEqual([]);
});

test('a refused card and a refused key are told, and nothing is charged', async () => {
  // Holds for one call only. The second payment is thus stopped by the reply about the key, not by
  // the card service.
  vi.mocked(cardPayment.createToken).mockRejectedValueOnce(new Error('Your card has expired.'));
  await addPayment2(31, takenCard);
  await company.reply('pay', 'requestKey', { error: 'No card account.' });
  await addPayment2(31, takenCard);

  expect(alerted()).toEqual([
    ['Your card has expired.', 'Error'],
    ['No card account.', 'Error'],
  ]);
  // Narrowed to this type because the request for the key goes to 'pay'.
  expect(await company.requests('crm/invoice')).toEqual([]);
  expect(document.querySelector('.preloader')).toBeNull();
});
