/*
 * Runs the invoice commands by name against one sample company, to check rounding to cents and
 * when an invoice counts as paid. The tests share that company, so what they write stays in it;
 * each works with the id of an invoice of its own.
 */
import { expect, test } from 'vitest';
import { sampleData } from '../sample/index.ts';
import type { Fields, SampleCompany } from '../types.ts';
import { accountsFamilies } from './accounts.ts';

const company = { data: sampleData(false), address: '' } as SampleCompany;

const ask = (post: string, fields: Fields): Fields =>
  accountsFamilies['crm/invoice']?.[post]?.(fields, company) as Fields;

/** Writes an invoice with one line, taxed on top, and gives its id and what it comes to. */
function write(quantity: string, unitAmount: string): Fields {
  const line = { 0: { id: '0', quantity, unitAmount, tax: 'OUTPUT' } };
  const data = JSON.stringify({ invoiceType: 'invoice', taxType: '2', date: '2027-01-05', line });
  const { invoiceID: id } = ask('edit', { id: '0', data });
  const { subtotal, tax, total } = ask('load', { id });
  return { id, sums: [subtotal, tax, total] };
}

// The tax is a tenth of the rounded amount: 131.03 gives 13.103, so 13.1. At 10.05 the signs part:
// 1.005 goes up to 1.01, while -1.005 goes to -1.
test.each([
  ['1.5', '87.35', [131.03, 13.1, 144.13]],
  ['1', '10.05', [10.05, 1.01, 11.06]],
  ['-1.5', '87.35', [-131.03, -13.1, -144.13]],
  ['-1', '10.05', [-10.05, -1, -11.05]],
])('%s × %s comes to what the editor shows', (quantity, unitAmount, sums) => {
  expect(write(quantity, unitAmount).sums).toEqual(sums);
});

test('payments that add up to the total settle it, and one that is reversed opens it again', () => {
  const { id } = write('1', '655.29');
  const pay = (paymentAmount: string): Fields =>
    ask('addPayment2V3', { id, payload: { paymentAmount } });
  // The total is 655.29 and 65.53 tax, which 614.50 and 106.32 meet exactly.
  pay('614.50');
  expect(pay('106.32')).toMatchObject({ totalPayAmount: 720.82 });
  expect(ask('load', { id })).toMatchObject({ total: 720.82, amountpaid: 720.82, paid: '1' });

  ask('undoPayment', { id: company.data.payments.at(-1)?.id });
  expect(ask('load', { id })).toMatchObject({ amountpaid: 614.5, paid: '0' });
});
