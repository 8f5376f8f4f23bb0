/*
 * Checks that company settings fall back to the usual ones and come back in the same shape however
 * they were sent. The tests share one device but write the rows of different companies, 7 and 8.
 */
import { afterAll, expect, test } from 'vitest';
import { myNS } from '../../../namespace';
import { freshDevice } from '../../../testing/device';
import { close, promiseExecuteQuery } from '../connection';
import { settings } from './settings';

freshDevice();
afterAll(close);

const usual = {
  defaultSalesDueDate: '+14 Days',
  defaultQuoteExpiry: '+30 Days',
  quoteTitle: '',
  quoteSummary: '',
  quoteTC: '',
  purchaseTerms: '',
  settings: {},
  variables: [],
};

test('a company without settings gets the usual ones, even without their table', async () => {
  await promiseExecuteQuery('DROP TABLE "crm_settings"');
  expect(await settings.load()).toEqual(usual);
  // The update goes to the row of the last company, 7, which `load` finds only once the session
  // has that company.
  myNS.settings.lastCompanyID = '7';
  await settings.update({ quoteTitle: 'Offer' });
  expect(await settings.load()).toEqual(usual);

  myNS.session.companyID = 7;
  expect(await settings.load()).toEqual({ ...usual, quoteTitle: 'Offer' });
});

test('takes settings as records or text and gives them as records and lists', async () => {
  myNS.session.companyID = 8;
  const variables = { 3: { name: 'Fax' }, 1: { name: 'Gate code' } };
  const received = {
    defaultSalesDueDate: '',
    quoteTC: 'No refunds.',
    settings: { invoiceTaxType: 2 },
  };
  await settings.update({ companyID: '8', ...received, variables });
  expect(await settings.load()).toEqual({
    ...usual,
    quoteTC: 'No refunds.',
    settings: { invoiceTaxType: 2 },
    variables: [{ name: 'Gate code' }, { name: 'Fax' }],
  });

  // An update replaces the whole row, so `quoteTC` is empty again; the broken list reads as no
  // variables.
  await settings.update({ settings: '{"invoiceTaxType":1}', variables: '[broken' });
  expect(await settings.load()).toEqual({ ...usual, settings: { invoiceTaxType: 1 } });
});
