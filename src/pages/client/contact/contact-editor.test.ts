/*
 * Runs the contact form from opening to saving against a sample company, with one stored client
 * and contact on a fresh device. Dialogs, synchronisation and the client page are replaced by
 * mocks, so the tests can see when each is called. The tables and settings are stored once for
 * both tests, while the company and the recorded calls begin anew before each. The tests work
 * through the real form fields and then compare the posted request, and for a new contact also the
 * stored row.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { crm } from '../../../api/crm';
import { close } from '../../../api/db/connection';
import { settings } from '../../../api/db/crm/settings';
import { sync } from '../../../api/sync';
import { myNS } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { clientEditContactPage } from './clientEditContactPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const startSync = vi.spyOn(sync, 'init').mockResolvedValue();
const clientviewPage = { open: vi.fn() };

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, countryCode: 'AU' });
  Object.assign(window, { clientviewPage });
  // The kind isn't one of those in the list, and 86400 seconds is exactly one day after the start
  // of unix time.
  const born = { id: 5, type: 'Born', datatype: 'Date', value: '86400', extra: '' };
  await storeClientTables({
    client: [{ id: 1, companyName: 'Acme', primaryContact: 11 }],
    contact: [
      {
        id: 11,
        clientID: 1,
        name: 'Zoe Ng',
        firstName: 'Zoe',
        lastName: 'Ng',
        title: 'Prof',
        cacheData: JSON.stringify([born]),
      },
    ],
  });
  // It shares its name with the default Mobile row but differs in type, value and code, so the two
  // can be told apart in what is posted.
  const variables = [{ name: 'Mobile', type: 'Phone', area: 'client', value: '13', extra: '+1' }];
  await settings.update.for(currentSession(), { companyID: 4120, variables });
});
beforeEach(async () => {
  company = await sampleCompany();
  // This forgets the calls but keeps the mocked results, so the exact counts below hold for one
  // test.
  vi.clearAllMocks();
});
afterAll(close);

const field = (name: string): HTMLInputElement =>
  document.querySelector(`#form_editcontact [name="${name}"]`) as HTMLInputElement;
const save = (): void => document.querySelector<HTMLElement>('.client-edit-save-button')?.click();

/**
 * Takes the first request alone; its contact is JSON text in the field `data`.
 */
async function posted(): Promise<Record<string, unknown>> {
  const [request] = await company.requests('crm/client/contact', 'editV2');
  return JSON.parse(String(request?.fields.data));
}

test('a new contact needs a name, and is stored as the server has it', async () => {
  await clientEditContactPage.open(1, 0);
  field('lastName').value = ' ';
  save();
  // No wait is needed: save runs up to its check of the names within the click.
  expect(alert).toHaveBeenCalledWith('Please enter a first name or last name.', 'Error');
  field('lastName').value = 'Li';
  const body = { id: 12, name: 'Ms Li', data: [] };
  await company.reply('crm/client/contact', 'editV2', { body });
  save();
  await vi.waitFor(() => expect(clientviewPage.open).toHaveBeenCalledExactlyOnceWith(1));
  // The client page opens at once, but the synchronisation waits for SYNC_AFTER, a second.
  expect(startSync).not.toHaveBeenCalled();
  const { id, clientID, detail } = await posted();
  expect([id, clientID]).toEqual(['0', '0']);
  // The default rows come first, with +61 for the country AU; then comes the company's detail with
  // its own +1 and 13.
  expect(Object.values(detail as object)).toMatchObject([
    { choice: 'Mobile', datatype: 'Mobile', extra: '+61', value: '' },
    { choice: 'Email' },
    { choice: 'Mobile', datatype: 'Phone', extra: '+1', value: '13' },
  ]);
  // The name is from the reply, the last name from the form.
  expect(await crm.loadContact(12)).toMatchObject({ name: 'Ms Li', lastName: 'Li' });
  await vi.waitFor(() => expect(startSync).toHaveBeenCalledWith(['tables']));
});

test('a contact that nobody changes is sent as it is stored', async () => {
  // The ids are texts here and numbers in the tables; the contact must be found all the same.
  await clientEditContactPage.open('1', '11');
  save();
  await vi.waitFor(() => expect(clientviewPage.open).toHaveBeenCalled());
  const { detail, ...contact } = await posted();
  expect(contact).toEqual({
    id: '11',
    clientID: '1',
    title: 'Prof',
    firstName: 'Zoe',
    lastName: 'Ng',
  });
  // The stored contact lacks Mobile, so a row with id 0 is added for it. It stays empty: the
  // company's 13 and +1 are only for new contacts.
  expect(Object.values(detail as object)).toEqual([
    { id: '5', choice: 'Born', datatype: 'Date', extra: '', value: '86400' },
    { id: '0', choice: 'Mobile', datatype: 'Phone', extra: '', value: '' },
  ]);
});
