/*
 * Checks how a fetched job and its invoice template are turned into what the job editor holds. The
 * first test runs one series job through `editorData` twice, with its own start and with one
 * passed in. The table sends templates through `templateText` and compares the parsed result.
 */
import { expect, test } from 'vitest';
import { readTime } from '../../core/read-time';
import { freshDevice } from '../../testing/device';
import { editorData } from './fetched-job';
import { templateText } from './invoice/template';

freshDevice();

test('a job of a series comes with its dates as the fields show them', () => {
  const job = {
    id: 7,
    maintenanceID: '3',
    dueDate: '2024-03-05 14:30:45',
    deliveryDate: '0000-00-00',
    startDate: readTime('2024-01-31 09:05'),
    invoiceData: '{"jobtype":1}',
  };
  const data = editorData(job);
  // The start moment is read back from the shown date and time, so the 45 seconds drop out and
  // 14:30 remains. An all-zero date gives empty fields.
  expect(data).toMatchObject({
    id: 7,
    jobID: 7,
    dueDate: '05 Mar 2024',
    dueTime: '02:30 pm',
    deliveryDate: '',
    deliveryTime: '',
    startDate: '31 Jan 2024',
    startTime: '09:05 am',
    startUnixDueTime: readTime('2024-03-05 14:30'),
    invoiceData: '{"jobtype":1}',
  });
  const next = editorData(job, readTime('2024-02-29 10:00'));
  expect(next).toMatchObject({ startDate: '29 Feb 2024', startTime: '10:00 am' });
  // Without a series the key is absent altogether, not 0.
  expect(editorData({ id: 8, dueDate: '2024-03-05' })).not.toHaveProperty('startUnixDueTime');
});

// Lines given as an array come back keyed by index, so the first is under 0.
test.each([
  [
    "the invoice editor's names",
    { line: { 4: { id: 1, item: 9, itemCode: 'T', unitAmount: '5' } }, taxType: 'INC' },
    { taxType: 'INC', lineitems: { 4: { id: 1, itemid: 9, itemcode: 'T', unitamount: '5' } } },
  ],
  [
    'both names of an item',
    { line: [{ item: 'Tap', itemid: 9 }] },
    { lineitems: { 0: { item: 'Tap', itemid: 9 } } },
  ],
  [
    'a name in two spellings',
    { line: [{ unitAmount: 5, unitamount: 6 }] },
    { lineitems: { 0: { unitamount: 5 } } },
  ],
  ['lines that are there already', { line: {}, lineItems: {} }, { line: {}, lineItems: {} }],
  ['no lines', { currency: 'AUD' }, { currency: 'AUD' }],
])('a template with %s', (_case, data, kept) => {
  expect(JSON.parse(templateText({ invoiceType: '1', data }))).toEqual({
    invoiceType: '1',
    data: kept,
  });
});
