/*
 * Drives the payment popup through its form as a worker would, then checks what the test company
 * received and what people were told. Tests of the whole payment open it with takePayment, while
 * those of accounts, card fields and closing call createPaymentpopup directly. The helpers search
 * the page for the popup by its id, so they act on the one that stands at that moment. Alerts are
 * replaced before each test and resolve at once, so no dialog holds up the flow.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { NO_CONNECTION } from '../../api/network/errors';
import { date, dateFormat } from '../../core/dates';
import { myNS, quillavenState } from '../../namespace';
import { readForm } from '../../page-kit';
import { cardPayment } from '../../platform/card-payment';
import { dialogs } from '../../platform/dialogs';
import { allHeard } from '../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { closePaymentpopup, createPaymentpopup } from './payment-popup';
import { takePayment } from './take-payment';

const NUMBER = '4242 4242 4242 4242';

/**
 * Object.values puts a key like 200 before names, so the till is the first account. Its name holds
 * markup to show that names are written as text.
 */
const accounts = {
  200: { id: 3, code: '200', name: 'Till & <b>safe</b>', type: 'BANK', taxType: '' },
  Bank: { id: 5, code: '', name: 'Bank', type: 'BANK', taxType: '' },
};

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  vi.restoreAllMocks();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(api.db.crm.invoice.account.list, 'promise').mockResolvedValue(accounts);
  company = await sampleCompany();
});

const usualAccount = (invoicePayAccount: string): void => {
  vi.spyOn(api.db.crm.settings, 'load').mockResolvedValue({
    settings: { invoicePayAccount },
  } as never);
};

/**
 * The cast hides a null: a missing element makes the helpers throw, and one test below compares
 * the result with null.
 */
const find = <Type extends HTMLElement>(selector: string): Type =>
  document.querySelector(`#invoice-payment-popup ${selector}`) as Type;
const choose = (value: string): void => find(`[value=${value}]`).click();
/**
 * Setting a value from code fires no event, so it is sent by hand. It has to bubble, because the
 * popup listens on the form.
 */
const type = (name: string, text: string): void => {
  const field = find<HTMLInputElement>(`[name=${name}]`);
  field.value = text;
  field.dispatchEvent(new Event('input', { bubbles: true }));
};
const isShown = (selector: string): boolean => find(selector).checkVisibility();
/**
 * Undefined until the first alert, so it can serve as the condition of vi.waitUntil.
 */
const alerted = (): unknown => vi.mocked(dialogs.alert).mock.lastCall;

// An account that isn't in the list, such as 99, and an empty setting both fall back to the first
// one.
test.each([
  ['invoice', '5', 'Paid To', 'Bank'],
  ['quote', '99', 'Paid To', 'Till & <b>safe</b>'],
  ['pay', '', 'Paid From', 'Till & <b>safe</b>'],
])(
  'a payment of kind %s with the usual account "%s" is "%s" %s',
  async (kind, usual, caption, name) => {
    usualAccount(usual);
    await createPaymentpopup('80.00', kind);
    const choice = find<HTMLSelectElement>('[name=paymentPaidTo]');
    expect(choice.closest('label')?.textContent).toContain(caption);
    expect(choice.selectedOptions[0]?.textContent).toBe(name);
  },
);

test('on a new phone the accounts come while people write, and their choice stays', async () => {
  // Only the first reading finds no accounts; later ones get the list from beforeEach again.
  const listed = vi.mocked(api.db.crm.invoice.account.list.promise).mockResolvedValueOnce({});
  await createPaymentpopup('80.00', 'invoice');
  const choice = find<HTMLSelectElement>('[name=paymentPaidTo]');
  expect(choice.options).toHaveLength(0);
  window.dispatchEvent(new Event('tables.changed'));
  await vi.waitFor(() => expect(choice.value).toBe('3'));
  choice.value = '5';
  // Forgets the calls so far but keeps the answer, so the wait below is for the second event.
  listed.mockClear();
  window.dispatchEvent(new Event('tables.changed'));
  await vi.waitFor(() => expect(listed).toHaveBeenCalled());
  // The options are replaced only after the accounts and the settings have both been read. Checked
  // straight after the call, the 5 might stand just because nothing had touched it yet.
  await allHeard();
  expect(choice.value).toBe('5');
});

const invoice = { id: 31, number: 'INV-00031', kind: 'invoice', owed: '352.00' };

test('a card that is taken now reaches the company as a token only', async () => {
  vi.spyOn(cardPayment, 'createToken').mockResolvedValue('tok_9');
  const onPaid = vi.fn();
  await takePayment({ ...invoice, email: 'grace@harbour.example' }, onPaid);
  type('paymentAmount', '80');
  expect(find('#pay_cc_amount').textContent).toBe('80');
  choose('CARD');
  choose('TAKE');
  // The card fields show only after the card service has answered, which the tap on TAKE sets off.
  await vi.waitUntil(() => isShown('.payment-card'));
  type('pay_cc_name', 'Grace Tan');
  type('pay_cc_num', NUMBER);
  type('pay_cc_expiry', '04/27');
  type('pay_cc_csc', '987');
  find('.payment-go').click();
  await vi.waitFor(() =>
    expect(onPaid).toHaveBeenCalledWith(expect.objectContaining({ amountPaid: 80 })),
  );

  expect(cardPayment.createToken).toHaveBeenCalledWith(expect.anything(), {
    name: 'Grace Tan',
    number: '4242424242424242',
    securityCode: '987',
    expiryMonth: '04',
    expiryYear: '27',
  });
  const [sent] = await company.requests('crm/invoice');
  // The encoded part is taken out to be read by itself. The rest is compared as a whole, so a card
  // field that slipped into it would fail the test.
  const { b64, ...payload } = (sent?.fields.payload ?? {}) as Record<string, string>;
  expect(payload).toEqual({
    paymentAmount: '80',
    paymentDate: date(dateFormat()),
    paymentPaidTo: '3',
    paymentPaySource: 'CARD',
    paymentReference: '',
    paymentPayCreditCard: 'TAKE',
    paymentEmail: 'grace@harbour.example',
    sendEmail: '1',
  });
  const details = decodeURIComponent(atob(b64 as string));
  expect(JSON.parse(details)).toMatchObject({
    stripeToken: 'tok_9',
    amount: '80',
    description: 'Payment for INV-00031',
  });
  // The details are added in decoded form, since card digits inside base64 wouldn't match the
  // pattern.
  const everything = JSON.stringify(await company.requests()) + details;
  expect(everything).not.toMatch(/4242|987|04\/27/);
});

// A refusal makes pay() return before it closes the popup, so the same form can be sent again with
// a second tap.
test('a payment that was refused can be put right and added', async () => {
  await company.reply('crm/invoice', 'addPayment2V3', { error: 'That month is closed.' });
  const popup = await takePayment(invoice);
  choose('CASH');
  find('.payment-go').click();
  await vi.waitUntil(alerted);
  expect(alerted()).toEqual(['That month is closed.', 'Error']);
  find('.payment-go').click();
  await popup.closed;
  expect(document.querySelector('.toast')?.textContent).toBe('Payment added.');
});

test('a second tap takes no second payment', async () => {
  await company.reply('crm/invoice', 'addPayment2V3', { body: { totalPayAmount: 80 }, held: true });
  const popup = await takePayment(invoice);
  choose('CASH');
  find('.payment-go').click();
  // Lets the first tap get going, so that the second falls while the answer is still held.
  await Promise.resolve();
  find('.payment-go').click();
  await company.release();
  await popup.closed;
  // A second request might come late, after the popup has closed, so it is given time to show up
  // before the count.
  await allHeard();
  expect(await company.requests('crm/invoice', 'addPayment2V3')).toHaveLength(1);
});

// Number turns both "0" and an empty text into 0, which pay() stops before anything is sent.
test.each(['0', ''])('a payment of "%s" is none', async (amount) => {
  const popup = await takePayment(invoice);
  type('paymentAmount', amount);
  choose('CASH');
  find('.payment-go').click();
  await vi.waitFor(() => expect(alerted()).toEqual(['Please enter the amount paid.', 'Error']));
  popup.close();
  expect(await company.requests('crm/invoice', 'addPayment2V3')).toEqual([]);
});

/** Lets people pay that much. Resolves when the company has it, or they are told why it may not. */
async function pay(amount: string, popup = takePayment(invoice)): Promise<void> {
  const { closed } = await popup;
  // Alerts from earlier payments are still on record, so only one beyond this count ends the wait.
  const told = vi.mocked(dialogs.alert).mock.calls.length;
  type('paymentAmount', amount);
  choose('CASH');
  find('.payment-go').click();
  const isTold = vi.waitFor(() =>
    expect(vi.mocked(dialogs.alert).mock.calls.length).toBeGreaterThan(told),
  );
  // The popup closes by itself only on success, and a failure only alerts, so either may come.
  // When the popup wins, the wait for an alert fails later, and the race takes up that rejection
  // too.
  await Promise.race([closed, isTold]);
}

// The answer for 100 is lost. Sending 80 from the same popup asks first, whatever the sum; 175 in
// a new popup is another payment and doesn't ask. Each call of pay() without a popup opens its
// own.
test('after a lost answer people are asked about the same sum, and about any in the same popup', async () => {
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
  await company.reply('crm/invoice', 'addPayment2V3', { cut: true });
  const popup = takePayment(invoice);
  await pay('100', popup);
  await pay('80', popup);
  expect(confirm).toHaveBeenCalledOnce();
  // The second part of a sum.
  await pay('175');
  // Another company's invoice of the same id.
  const { companyID } = myNS.session;
  myNS.session.companyID = 7;
  await pay('100');
  expect(confirm).toHaveBeenCalledOnce();
  myNS.session.companyID = companyID;
  // The amount is read as a number before it is compared, so 100.00 counts as the 100 whose answer
  // was lost.
  await pay('100.00');
  expect(confirm).toHaveBeenCalledTimes(2);
  // All five went out: 100, 80, 175, 100 for the other company, and 100.00, as the question was
  // answered with yes each time.
  expect(await company.requests('crm/invoice', 'addPayment2V3')).toHaveLength(5);
});

test('the fields for a card stand only after the card service has been asked', async () => {
  await createPaymentpopup('80.00', 'invoice');
  choose('CARD');
  expect([isShown('.payment-by-card'), isShown('.payment-card')]).toEqual([true, false]);
  choose('TAKE');
  await vi.waitUntil(() => isShown('.payment-card'));

  choose('CASH');
  expect([isShown('.payment-by-card'), isShown('.payment-card')]).toEqual([false, false]);
  choose('CARD');
  expect([isShown('.payment-by-card'), isShown('.payment-card')]).toEqual([true, false]);
  // TAKE was chosen before, so this tap may change nothing in the form, but it still has to ask
  // the service again.
  choose('TAKE');
  await vi.waitUntil(() => isShown('.payment-card'));
  choose('RECORD');
  expect(isShown('.payment-card')).toBe(false);
  // One request for each tap on TAKE; the other choices ask nothing.
  expect(await company.requests('check', 'stripe')).toHaveLength(2);
});

test.each([
  ['refuses', { error: 'No account.' }, 'Stripe has not been setup.'],
  ['sends nonsense', { status: 502, body: 'Bad gateway' }, 'The server has a problem.'],
])('a server that %s is told, and no card can be typed', async (_what, reply, told) => {
  await company.reply('check', 'stripe', reply);
  await createPaymentpopup('80.00', 'invoice');
  choose('CARD');
  choose('TAKE');
  await vi.waitUntil(alerted);
  // The two alerts are made with different arguments, so the text is looked for among them instead
  // of comparing the whole call.
  expect(alerted()).toEqual(expect.arrayContaining([expect.stringContaining(told)]));
  expect(isShown('.payment-card')).toBe(false);
  expect(document.querySelector('.preloader')).toBeNull();
});

test('off line neither a card nor cash goes anywhere, and the worker hears why', async () => {
  quillavenState.offlineMode = '1';
  // Nothing here catches a failed request, so the second alert has to come from the request
  // itself.
  await createPaymentpopup('80.00', 'invoice', () =>
    api.network.request.crm.invoice.addPayment2(31, readForm(find('form')) as never),
  );
  choose('CARD');
  choose('TAKE');
  choose('CASH');
  find('.payment-go').click();
  await expect
    .poll(() => vi.mocked(dialogs.alert).mock.calls)
    .toEqual([
      [NO_CONNECTION, 'Error'],
      [NO_CONNECTION, 'Error'],
    ]);
  expect(document.querySelector('.preloader')).toBeNull();
});

test('one payment popup stands at a time, and "Cancel" closes it', async () => {
  const onAdd = vi.fn();
  await createPaymentpopup('1.00', 'invoice', onAdd);
  await createPaymentpopup('2.00', 'invoice');
  expect(document.querySelectorAll('#invoice-payment-popup')).toHaveLength(1);
  // The popup that stands was opened without onAdd, so the tap does nothing; the first popup's
  // callback went with it.
  find('.payment-go').click();
  expect(onAdd).not.toHaveBeenCalled();
  find('.payment-close').click();
  expect(find('form')).toBeNull();
  // Closing when no popup is open must do no harm.
  closePaymentpopup();
});

test('a payment that takes long is not taken again in another popup', async () => {
  await company.reply('crm/invoice', 'addPayment2V3', { held: true });
  const payments = (): Promise<unknown[]> => company.requests('crm/invoice', 'addPayment2V3');
  const onPaid = vi.fn();
  const first = await takePayment(invoice, onPaid);
  choose('CASH');
  find('.payment-go').click();
  // The request must have left before the popup closes. Otherwise pay() would find the popup's
  // signal aborted and send nothing.
  await vi.waitFor(async () => expect(await payments()).toHaveLength(1));
  first.close();
  const second = await takePayment(invoice);
  choose('CASH');
  find('.payment-go').click();
  // Read without waiting, because the check for a running payment comes first in pay(), before the
  // form is even read.
  expect(alerted()).toEqual([expect.stringMatching('A payment is still being processed.')]);
  await company.release();
  // The first popup is gone, but its payment went through, so its caller still has to hear of it.
  await vi.waitFor(() => expect(onPaid).toHaveBeenCalledOnce());
  second.close();
  expect(await payments()).toHaveLength(1);
});

test('whoever goes back while a card is looked at has paid nothing, and may begin anew', async () => {
  const confirm = vi.spyOn(dialogs, 'confirm').mockResolvedValue(1);
  let accept = (_token: string): void => {};
  const token = new Promise<string>((resolve) => {
    accept = resolve;
  });
  vi.spyOn(cardPayment, 'createToken').mockReturnValue(token);
  const popup = await takePayment(invoice);
  choose('CARD');
  choose('TAKE');
  type('pay_cc_num', NUMBER);
  type('pay_cc_expiry', '04/27');
  find('.payment-go').click();
  await vi.waitFor(() => expect(cardPayment.createToken).toHaveBeenCalled());
  popup.close();
  // The same sum as in the popup that was left. It goes through without a question, so a card
  // still being looked at counts neither as a running payment nor as a lost one.
  await pay('352.00');
  accept('tok_9');
  await allHeard();
  // The token came after its popup had closed, so pay() stopped there and only the cash payment
  // was sent.
  expect(await company.requests('crm/invoice', 'addPayment2V3')).toHaveLength(1);
  expect([confirm.mock.calls, alerted()]).toEqual([[], undefined]);
});
