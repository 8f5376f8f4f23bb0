import { afterAll, beforeAll, expect, test } from 'vitest';
import { close } from '../api/db/connection';
import { myNS } from '../namespace';
import { activePage, pages } from '../page-kit';
import { storeClientTables } from '../testing/client-tables';
import { freshDevice } from '../testing/device';
import { clientEditContactPage } from './client/contact/clientEditContactPage';
import { clientEditLocationPage } from './client/location/clientEditLocationPage';

beforeAll(async () => {
  freshDevice();
  myNS.session.companyID = 4120;
  await storeClientTables({
    client: [{ id: 1, companyName: 'Acme', primaryContact: 11 }],
    contact: [{ id: 11, clientID: 1, name: 'Zoe' }],
    location: [{ id: 21, clientID: 1, address1: '1 High St' }],
  });
});
afterAll(close);

test('of two pages that take a moment the one that was asked for last opens', async () => {
  pages.open('clientview', '<div class="page"></div>');
  // The first is ready earlier.
  await Promise.all([clientEditLocationPage.open(1, 21), clientEditContactPage.open(1, 11)]);
  expect(activePage()?.name).toBe('clientcontactedit');
});
