/*
 * Checks how often a command reaches the server when its answer gets lost. A row names the request
 * by type and post and gives a function that sends it; the test first makes the sample company
 * lose that reply, then sends the command through `attempts` and counts what arrived. Commands
 * that would add something again must show one request, the repeatable ones two. The last test
 * covers a repeat that the browser makes by itself, below the app's own rule.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import type { Failure } from '../gateway';
import { catalogue } from '.';
import type { PaymentFields } from './record-payment';

let company: TestCompany;

beforeEach(async () => {
  freshDevice();
  vi.spyOn(dialogs, 'alert').mockResolvedValue();
  vi.spyOn(dialogs, 'confirm').mockResolvedValue(2);
  company = await sampleCompany();
});

/**
 * The callbacks form a tuple, so a row can spread them behind its own arguments, or into `then`
 * where the command gives a promise, as `saveAsset` does.
 */
type Send = (...then: [done: () => void, failed: (failure?: Failure) => void]) => unknown;

const { assets, crm, scheduler, ...request } = catalogue;
const cash = { paymentPaySource: 'CASH', paymentAmount: '10' } as PaymentFields;

/**
 * Goes on after success and failure alike, then counts the company's requests without a filter. A
 * row must therefore cause no request besides its own.
 */
const attempts = async (send: Send): Promise<number> => {
  await new Promise<unknown>((resolve) => send(() => resolve(undefined), resolve));
  return (await company.requests()).length;
};

test.each<[what: string, type: string, post: string, Send]>([
  [
    'a payment',
    'crm/invoice',
    'addPayment2V3',
    (...then) => crm.invoice.addPayment2(31, cash, ...then),
  ],
  [
    'a payment by its reference',
    'crm/invoice',
    'addPayment',
    (...then) => crm.invoice.addPayment(31, '', '', '', 10, ...then),
  ],
  [
    'a reversed payment',
    'crm/invoice',
    'undoPayment',
    (...then) => crm.reversePayment(61, ...then),
  ],
  ['a charged card', 'pay', 'payV2', (...then) => request.sendPaymentBase64('e30=', ...then)],
  [
    'lines of an invoice',
    'crm/invoice',
    'edit',
    (...then) => crm.invoice.edit(31, { line: { 0: { id: '3' }, 1: { id: '0' } } }, ...then),
  ],
  [
    'an invoice from a quote',
    'crm/invoice',
    'quoteToInvoice',
    (...then) => crm.invoice.quoteToInvoice(33, {}, ...then),
  ],
  ['a new client', 'crm/client', 'new', (...then) => crm.client.new({}, ...then)],
  ['a new job', 'job', 'edit', (...then) => request.editJob('0', {}, ...then)],
  [
    'a new invoice for a job',
    'job',
    'edit',
    (...then) => request.editJob(7, { invoiceID: 'automatic' }, ...then),
  ],
  [
    'a series that is moved',
    'job',
    'edit',
    (...then) => request.editJob(7, { updateJobType: '1', startUnixDueTime: '5' }, ...then),
  ],
  [
    'a client that comes with a known lead',
    'lead',
    'edit',
    (...then) => request.editLead(1302, { clientType: 'new' }, ...then),
  ],
  ['a new asset', 'assets', 'saveAsset', (...then) => assets.saveAsset(21, 0, {}).then(...then)],
  ['a note', 'note', 'addV2', (...then) => request.addNoteV2({}, 'Call', 0, {}, ...then)],
  [
    'a text message',
    'crm/sms',
    'send',
    (...then) => crm.sendSMS(801, 0, 0, 0, '+61', 'Hi', ...then),
  ],
  [
    'a shift of all jobs that follow',
    'scheduler',
    'jobMoveFollowing',
    (...then) => scheduler.updateDispatchedRecurring(2201, 100, 60, false, ...then),
  ],
])('a broken line never makes two of %s', async (_, type, post, send) => {
  await company.reply(type, post, { lost: true });
  expect(await attempts(send)).toBe(1);
  // No question may come up either. The mocked answer would otherwise settle it unseen.
  expect(dialogs.confirm).not.toHaveBeenCalled();
});

// The counterpart: two requests are the one whose reply was lost and a single repeat.
test.each<[what: string, type: string, post: string, Send]>([
  ['look-up for a form', 'form', 'askForRule', (...then) => request.askForRule(1, '', {}, ...then)],
  [
    'change of known lines',
    'crm/invoice',
    'edit',
    (...then) => crm.invoice.edit(31, { line: { 0: { id: '3' } } }, ...then),
  ],
  ['change of a known job', 'job', 'edit', (...then) => request.editJob('2101', {}, ...then)],
  [
    'change of a known asset',
    'assets',
    'saveAsset',
    (...then) => assets.saveAsset(21, 3001, { name: 'Boiler' }).then(...then),
  ],
])('a %s is sent again', async (_, type, post, send) => {
  await company.reply(type, post, { lost: true });
  expect(await attempts(send)).toBe(2);
});

test('a payment is booked once when its answer is lost and the browser sends it again', async () => {
  const booked = async (): Promise<number> =>
    Object.keys((await request.fetchPayments.promise(0, 31, '')).data).length;
  // Only the growth is compared, so payments that the invoice already has don't matter.
  const before = await booked();
  // It does so on a connection that it has used before. With a new one the payment ends as not known.
  const paid = await vi.waitUntil(async () => {
    // The fault is arranged anew in each round. A failed payment becomes undefined, which makes
    // `waitUntil` try another round.
    await company.reply('crm/invoice', 'addPayment2V3', { unheard: true });
    return crm.invoice.addPayment2.promise(31, cash).catch(() => undefined);
  });
  const sent = await company.requests('crm/invoice');
  expect(sent.at(-1)).toMatchObject({ repeats: 1 });
  expect(paid).toMatchObject({ amountPaid: 10 });
  // The browser's repeat is noted in `repeats` and adds no entry to `sent`. Rounds that ended
  // without an answer were booked as well: after one failed and one paid round the count must have
  // grown by 2, though the last request travelled twice.
  expect(await booked()).toBe(before + sent.length);
});
