/*
 * Opens two pages one straight after the other and checks that the one asked for last ends up
 * active. Each row gives the expected page name and the two openers, and a held invoice reply
 * keeps the invoice page waiting until the other page has settled.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { close } from '../api/db/connection';
import { myNS } from '../namespace';
import { activePage, pages } from '../page-kit';
import { storeClientTables } from '../testing/client-tables';
import { sampleCompany } from '../testing/company';
import { freshDevice } from '../testing/device';
import { invoiceEditPage } from './accounts/editor/invoiceEditPage';
import { invoiceviewPage } from './accounts/view/invoiceviewPage';
import { clientEditContactPage } from './client/contact/clientEditContactPage';
import { clientEditLocationPage } from './client/location/clientEditLocationPage';
import { jobnewPage } from './job-editor/jobnewPage';

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, flags: 1 });
  await storeClientTables({
    client: [{ id: 1, companyName: 'Acme', primaryContact: 11 }],
    contact: [{ id: 11, clientID: 1, name: 'Zoe' }],
    location: [{ id: 21, clientID: 1, address1: '1 High St' }],
  });
});
afterAll(close);

const location = () => clientEditLocationPage.open(1, 21);

test.each<[last: string, ...open: (() => Promise<unknown>)[]]>([
  ['clientcontactedit', location, () => clientEditContactPage.open(1, 11)],
  ['invoiceedit', location, () => invoiceEditPage.open(0, 'quote')],
  ['invoiceview', location, () => invoiceviewPage.open(9)],
  ['jobnew', location, () => jobnewPage.open()],
  ['clientlocationedit', () => jobnewPage.newFromCRM(1, 11), location],
])(
  'of two pages that take a moment the one that was asked for last opens: %s',
  async (name, ...open) => {
    const company = await sampleCompany();
    await company.reply('crm/invoice', 'load', { body: { id: 9, type: 0 }, held: true });
    pages.open('clientview', '<div class="page"></div>');
    // Both openers are called before either is awaited, so that the two loads overlap.
    const [first, last] = open.map((ask) => ask());
    await first;
    // The invoiceview row waits for this reply, so its promise can be awaited only afterwards. The
    // first opener of each row has to settle without it.
    await company.release();
    await last;
    expect(activePage()?.name).toBe(name);
  },
);
