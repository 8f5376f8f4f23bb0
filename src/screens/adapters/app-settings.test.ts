/*
 * Reads and writes the app's settings through `appSettings`, against a device and a sample company
 * that the tests share. Their order matters: the last one switches to offline mode, so a test that
 * needs the company's answers belongs before it.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { myNS, quillavenState } from '../../namespace';
import { dialogs } from '../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { appSettings } from './app-settings';

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  company = await sampleCompany();
});

test("the device's settings are read as stored, and written back", async () => {
  // Stored values are text: '24' is read as a number and '1' as on, while 'yes' doesn't count as
  // on.
  Object.assign(myNS.settings, { timeFormat: '24', satellite: '1', showBackedup: 'yes' });
  const settings = await appSettings.read();
  expect(settings.general).toMatchObject({ timeFormat: 24, useGPS: true, showBackedUp: false });

  const { general, photos } = settings;
  // The time format goes through as the number 24 and is still stored as '24'.
  await appSettings.update({
    ...settings,
    general: { ...general, useGPS: false },
    photos: { ...photos, quality: 45 },
  });
  const stored = await api.db.config.load.promise();
  expect(stored).toMatchObject({ satellite: 0, photoQuality: '45', timeFormat: '24' });
});

test('what the company has left open gets its usual value', async () => {
  // Fields that the answer lacks, such as the prefix, get the usual value, and so does a prefix of
  // null in the quotes.
  await company.reply('settings', 'getInvoice', { body: { invoiceStatus: '', invoiceJobs: '1' } });
  await company.reply('settings', 'getQuote', { body: { quoteNum: '30', quotePrefix: null } });
  const { invoices, quotes } = await appSettings.read();
  expect(await invoices()).toMatchObject({
    xeroDefaultStatus: '',
    convertOnCreate: true,
    defaultPaymentTermsValue: '14',
    prefix: 'INV-',
  });
  expect(await quotes()).toMatchObject({ expiryNumber: 30, prefix: 'QU-' });
});

test('a refusal and a device off line end the wait', async () => {
  // The alert is replaced so that the test can see the refusal shown as well as thrown.
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  await company.reply('settings', 'getExpense', { error: 'Closed for today.' });
  const { purchases } = await appSettings.read();
  await expect(purchases()).rejects.toThrow('Closed for today.');
  expect(alert).toHaveBeenCalledWith('Closed for today.', 'Error');

  // The same `purchases` is called again: the mode counts at the call, not at the earlier `read`.
  quillavenState.offlineMode = true;
  await expect(purchases()).rejects.toThrow('offline mode');
});
