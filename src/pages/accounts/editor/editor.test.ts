/*
 * Opens the editor on its own page with the id 31 and checks that the page named `invoiceedit` is
 * the active one, then prints the first 500 characters of its form's markup.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { sampleCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { myNS } from '../../../namespace';
import { activePage } from '../../../page-kit';
import { invoiceEditPage } from '.';

beforeAll(async () => {
  freshDevice();
  await sampleCompany();
  Object.assign(myNS.session, { companyID: 4120, userID: 31, flags: 1 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
});
test('x', async () => {
  await invoiceEditPage.open(31, 'invoice', 'invoicelist');
  expect(activePage()?.name).toBe('invoiceedit');
  console.log(activePage()?.element.querySelector('form')?.innerHTML.slice(0, 500));
});
