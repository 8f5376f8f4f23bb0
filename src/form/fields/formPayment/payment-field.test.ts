import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { NO_CONNECTION } from '../../../api/network/errors';
import { OUTCOME_UNKNOWN } from '../../../api/network/gateway';
import { quillavenState } from '../../../namespace';
import { find, openPopups } from '../../../page-kit';
import { cardPayment } from '../../../platform/card-payment';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm, text } from '../../../testing/open-form';
import { flushPending } from '../../effects';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';

freshDevice();

const NUMBER = '4242 4242 4242 4242';
const address = text('Receipt to');
const due = text('Due');
const alert = vi.spyOn(dialogs, 'alert');

let company: TestCompany;
let payment: FormElement;
let page: HTMLElement;

async function open(content: object = {}, ...answers: object[]): Promise<void> {
  payment = element('formPayment', { question: 'Deposit', paymentType: 'stripe', ...content });
  page = await showForm(
    [section([address, due, payment])],
    answersTo(address, { 0: { text: 'ann@harbour.example' } }),
    ...answers.map((value) => answersTo(payment, { 0: value })),
  );
}

beforeEach(async () => {
  company = await sampleCompany();
  quillavenState.offlineMode = false;
  alert.mockReset().mockResolvedValue();
  vi.spyOn(cardPayment, 'createToken').mockReset().mockResolvedValue('tok_9');
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  openForm.clear();
});

const paid = (): unknown => openForm.getValue(payment.id, 0);
const shown = (part: string): string => find(page, `.formPayment-${part}`).textContent ?? '';
const press = (button: string): void =>
  document.querySelector<HTMLElement>(`.formPayment-${button}`)?.click();
const fill = (field: HTMLInputElement, typed: string): void => {
  field.value = typed;
  field.dispatchEvent(new Event('change', { bubbles: true }));
};
const enterPrice = (price: string): void => fill(find(page, '.formPayment-price'), price);

function enterCard(typed: Record<string, string> = {}): void {
  const card = { name: 'Ann Lee ', num: NUMBER, expiry: '07/27', csc: '98-7', ...typed };
  for (const [name, detail] of Object.entries(card)) {
    fill(find(document.body, `#cc_${name}`), detail);
  }
}

test.each([
  ['12.5', { includeTax: true, taxAmount: 0.1 }, ['12.50', '1.25', '13.75']],
  ['10.05', { includeTax: true, taxAmount: '0.1' }, ['10.05', '1.01', '11.06']],
  ['$99.90 AUD', {}, ['99.90', 0, '99.90']],
  ['12,50', { includeTax: true, taxAmount: 0.1 }, ['12.50', '1.25', '13.75']],
  ['1,5', {}, ['1.50', 0, '1.50']],
  ['0,00', {}, ['0.00', 0, '0.00']],
  ['1,234', {}, ['1234.00', 0, '1234.00']],
  ['1.234,50', {}, ['1234.50', 0, '1234.50']],
  ['-5', {}, ['5.00', 0, '5.00']],
  ['', { includeTax: true }, ['0.00', '0.00', '0.00']],
  ['1.234.50', {}, ['0.00', 0, '0.00']],
  ['3e-7', {}, ['0.00', 0, '0.00']],
])('a price of "%s" with %j comes to %j', async (price, tax, [subTotal, taxed, amount]) => {
  await open(tax);
  enterPrice(price);
  flushPending();
  expect(paid()).toMatchObject({ subTotal, tax: taxed, amount });
  expect([shown('tax'), shown('total')]).toEqual([taxed || '0.00', amount]);
  expect(find<HTMLInputElement>(page, '.formPayment-price').value).toBe(subTotal);
  expect(page.querySelector('.error') !== null).toBe(price === '1.234.50');
  find(page, '.formPayment-price').dispatchEvent(new Event('input', { bubbles: true }));
  expect(page.querySelector('.error')).toBeNull();
});

test.each([
  ['[due] * -3', '11', ['-33.00', '-3.30', '-36.30']],
  ['[due] / 10000000', '3', ['0.00', '0.00', '0.00']],
])('what %s comes to is no price for a card', async (calculation, typed, figures) => {
  const due = text('Due', { choiceType: 'number' });
  const sum = element('formCalculate', { calculation: calculation.replace('due', due.name) });
  payment = element('formPayment', { amountFrom: sum.id, includeTax: true, taxAmount: 0.1 });
  page = await showForm([section([due, sum, payment])]);
  fill(find(page, `#formText_${due.id}_0`), typed);
  flushPending();
  expect(paid()).toMatchObject({ subTotal: figures[0], tax: figures[1], amount: figures[2] });

  press('begin');
  expect(alert.mock.calls).toEqual([[`A total of ${figures[2]} can’t be paid by card.`]]);
  expect(openPopups()).toEqual([]);
});

test('one press charges a card once, and only its token reaches the company', async () => {
  await open({ emailFrom: address.id });
  fill(find(page, '.formPayment-description'), 'Half of it – today');
  // The tap on the button is what ends the typing.
  enterPrice('80');
  press('begin');
  expect(find(document.body, '#cc_amount').textContent).toBe('80.00');
  enterCard();
  press('process');
  press('process');
  await vi.waitUntil(() => openPopups().length === 0);

  const card = { number: NUMBER.replaceAll(' ', ''), expiryMonth: '07', expiryYear: '27' };
  expect(vi.mocked(cardPayment.createToken).mock.calls).toEqual([
    [
      expect.objectContaining({ key: 'pk_test_copperline' }),
      { ...card, securityCode: '98-7', name: 'Ann Lee' },
    ],
  ]);
  const charges = await company.requests('pay', 'payV2');
  expect(charges).toHaveLength(1);
  const sent = decodeURIComponent(atob(String(charges[0]?.fields.data)));
  expect(Object.entries(JSON.parse(sent))).toEqual([
    ['method', 'stripe'],
    ['email', 'ann@harbour.example'],
    ['name', 'Ann Lee'],
    ['amount', '80.00'],
    ['description', 'Half of it – today'],
    ['stripeToken', 'tok_9'],
  ]);
  const kept = JSON.stringify([await company.requests(), openForm.storeData]) + sent;
  expect(kept).not.toMatch(/4242|98-7|07\/27/);

  expect(paid()).toMatchObject({ amountPaid: '80.00', billingName: 'Ann Lee' });
  const receipt = [...find(page, '.formPayment-details').children].map((line) => line.textContent);
  expect(receipt).toEqual([
    expect.stringMatching(/^Transaction ID: ch_\d+$/),
    'Amount: 80.00',
    'Name: Ann Lee',
    'Email: ann@harbour.example',
    'Description: Half of it – today',
  ]);
  expect(find(page, '.formPayment-payment').checkVisibility()).toBe(false);
});

test('a description stays as it was written, however often the form opens', async () => {
  const description = 'Half of it\n  today';
  await open({}, { description });
  expect(find<HTMLTextAreaElement>(page, '.formPayment-description').value).toBe(description);
});

test.each([
  ['a broken line', { lost: true }, OUTCOME_UNKNOWN, 1],
  ['a refusal', { error: { message: 'The card was declined.' } }, 'The card was declined.', 0],
])(
  '%s is told, charges nothing again by itself, and leaves the card to try',
  async (_, reply, told, asked) => {
    const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
    await open();
    enterPrice('80');
    press('begin');
    fill(find(document.body, '#cc_email'), 'ann@harbour.example');
    enterCard();
    await company.reply('pay', 'payV2', reply);
    press('process');
    await expect.poll(() => alert.mock.calls).toEqual([[told, 'Error']]);
    expect(await company.requests('pay', 'payV2')).toHaveLength(1);
    expect(paid()).toMatchObject({ transactionID: '', billingName: '' });

    press('process');
    await vi.waitUntil(() => openPopups().length === 0);
    expect(paid()).toMatchObject({ amountPaid: '80.00' });
    expect(confirm).toHaveBeenCalledTimes(asked);
    confirm.mockRestore();
  },
);

test.each([
  ['email', 'Please enter an email address.'],
  ['num', 'Please enter a valid credit card number.'],
  ['expiry', 'Please enter an expiry date.'],
])('without %s nobody is asked', async (left, message) => {
  await open({ emailFrom: address.id }, { amount: '80.00' });
  press('begin');
  enterCard({ [left]: ' ' });
  press('process');
  expect(alert.mock.calls).toEqual([[message, 'Error']]);
  expect(await company.requests('pay')).toEqual([]);
});

test('a card that is no good, a missing signal and a step back charge nothing', async () => {
  await open({ emailFrom: address.id }, { amount: '80.00' });
  press('begin');
  enterCard();
  for (let times = 0; times < 5; times++) {
    await company.reply('pay', 'requestKey', { lost: true });
  }
  press('process');
  await expect.poll(() => alert.mock.lastCall).toEqual([NO_CONNECTION, 'Error']);
  vi.mocked(cardPayment.createToken).mockRejectedValueOnce(new Error('Your card has expired.'));
  press('process');
  await expect.poll(() => alert.mock.lastCall).toEqual(['Your card has expired.', 'Error']);
  quillavenState.offlineMode = true;
  press('process');
  await expect.poll(() => alert.mock.lastCall?.[0]).toMatch('No network connection');
  expect(document.querySelector('.preloader')).toBeNull();

  quillavenState.offlineMode = false;
  vi.mocked(cardPayment.createToken).mockImplementationOnce(async () => {
    openPopups()[0]?.close();
    return 'tok_9';
  });
  press('process');
  await vi.waitUntil(() => openPopups().length === 0 && !document.querySelector('.preloader'));
  expect(await company.requests('pay', 'payV2')).toEqual([]);
});

test.each([
  ['ch_7', false, '80.00'],
  ['0', true, '120.00'],
])(
  'a payment with the transaction "%s" opens for entry: %s',
  async (transactionID, isOpen, amount) => {
    await open({ amountFrom: due.id }, { transactionID, amountPaid: 80, amount: '80.00' });
    expect(find(page, '.formPayment-payment').checkVisibility()).toBe(isOpen);
    expect(shown('details') === '').toBe(isOpen);
    // What has been charged is no longer changed by the field that feeds it.
    fill(find(page, `#formText_${due.id}_0`), '120');
    flushPending();
    expect(paid()).toMatchObject({ amount });
  },
);

test('while a card is being charged nobody begins another payment', async () => {
  await open({ emailFrom: address.id }, { amount: '80.00' });
  press('begin');
  enterCard();
  await company.reply('pay', 'payV2', { held: true });
  press('process');
  await vi.waitUntil(async () => (await company.requests('pay', 'payV2')).length === 1);
  // As a back press does, also while people are kept waiting.
  openPopups()[0]?.close();
  press('begin');
  expect([openPopups(), alert.mock.lastCall]).toEqual([[], [expect.stringMatching(/wait/)]]);
  openForm.render(page);
  await company.release();
  await expect.poll(() => shown('details')).toMatch(/^Transaction ID: ch_/);
});

test('a payment that outlives its form is told with its transaction', async () => {
  await open({ emailFrom: address.id }, { amount: '80.00' });
  press('begin');
  enterCard();
  await company.reply('pay', 'payV2', { held: true });
  press('process');
  await vi.waitUntil(async () => (await company.requests('pay', 'payV2')).length === 1);
  openForm.clear();
  await company.release();
  await expect.poll(() => alert.mock.lastCall?.[0]).toMatch(/went through.* ch_\d+$/);
});
