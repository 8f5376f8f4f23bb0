/*
 * Runs the form for a new client as a page and as a popup, with answers of the server that each
 * test sets before it taps Save. The checks follow a save to its three ends: the fields that were
 * posted, the rows that the device then holds, and the screen that people are taken to. The tables
 * are filled once for the whole file, so a client saved in one test is still there in the next.
 * Rights, offline mode and the company's requests start anew for each test.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { crm } from '../../../api/crm';
import { close } from '../../../api/db/connection';
import { settings } from '../../../api/db/crm/settings';
import { sync } from '../../../api/sync';
import { myNS, quillavenState } from '../../../namespace';
import { openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { addClient } from '../../../shell/record-pickers/add-client';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { clientlistPage } from '../list/clientlistPage';
import { clientnewPage } from './clientnewPage';

/**
 * The form hands over dialogs.alert itself as the way to tell a refusal, so this spy gets the
 * server's bare text, without the "Database Error:" that saveOnce puts before it by default.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const startSync = vi.spyOn(sync, 'init').mockResolvedValue();
/**
 * Put on window in beforeAll, because save opens the card through window.clientviewPage.
 */
const clientviewPage = { open: vi.fn() };

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, countryCode: 'AU' });
  Object.assign(window, { clientviewPage, clientnewPage });
  // The value 99 differs from the 1 that the company's own ABN variable has below, so a test can
  // tell which of the two was sent.
  const abn = { id: 5, type: 'ABN', datatype: 'Number', value: '99', extra: '' };
  // Client 1 points to its second contact and its second location. A form that merely took the
  // first rows would show the wrong person and street.
  await storeClientTables({
    client: [
      {
        id: 1,
        companyName: 'Acme',
        clientType: 'Trade,VIP,Customer',
        status: '',
        source: 'Web',
        primaryContact: 12,
        primaryAddressID: 22,
      },
      { id: 2, companyName: 'Listed', clientType: '[]', status: '["Hot","VIP"]' },
    ],
    contact: [
      { id: 11, clientID: 1, firstName: 'Abe', cacheData: '[]' },
      { id: 12, clientID: 1, firstName: 'Zoe', title: 'Prof', cacheData: JSON.stringify([abn]) },
    ],
    location: [
      { id: 21, clientID: 1, address1: '1 Old Rd', cacheData: '[]' },
      { id: 22, clientID: 1, address1: '2 New Rd', city: 'Perth', cacheData: '[]' },
    ],
  });
  // Only the variable of the area "client" may turn up among the details of a new client.
  const variables = [
    { name: 'ABN', type: 'Number', area: 'client', value: '1' },
    { name: 'Stage', type: 'Text', area: 'lead' },
  ];
  await settings.update.for(currentSession(), { companyID: 4120, variables });
});
// clearAllMocks forgets the calls but leaves the mocked results in place. The company ID isn't set
// back here, so a test added after the last one would run as company 4121.
beforeEach(async () => {
  company = await sampleCompany();
  myNS.session.crmFlags = myNS.flags.PHONE_CONTACTS;
  quillavenState.offlineMode = 0;
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Looks the form up at each call. In spite of its type it gives null when no form is open, which
 * the first test relies on.
 */
const field = (name: string): HTMLInputElement =>
  document.querySelector(`#form_newclient [name="${name}"]`) as HTMLInputElement;
const save = (): void => document.querySelector<HTMLElement>('.client-new-save-button')?.click();

/**
 * Refused requests count as well, in the order in which they were sent.
 */
async function posted(): Promise<Record<string, unknown>[]> {
  const requests = await company.requests('crm/client', 'new');
  return requests.map(({ fields }) => fields.data as Record<string, unknown>);
}

/**
 * The data has no primaryAddressID of its own, so the stored client gets 72 from the billing
 * address.
 */
const saved = {
  success: 7,
  clientID: 7,
  data: { id: 7, companyName: 'Beta' },
  contactID: 71,
  primaryContact: { id: 71, firstName: 'Bo' },
  billingAddress: { id: 72, address1: '3 End Rd' },
};

test('nobody begins a client that could not be saved', async () => {
  document.body.replaceChildren();
  quillavenState.offlineMode = 1;
  await clientnewPage.open(1);
  // The offline check comes first in open, so it has to be off again before the missing right can
  // be what stops people.
  quillavenState.offlineMode = 0;
  myNS.session.crmFlags = 0;
  await clientnewPage.open(0);
  expect(alert.mock.calls).toEqual([
    ['Unable to create Clients in offline mode.', 'Offline Mode'],
    ['You do not have the required permission to create Contacts.', 'Error'],
  ]);
  expect(field('id')).toBeNull();
});

test('a new client is sent with a name, kept on the device and shown', async () => {
  await clientnewPage.open();
  // A last name alone isn't enough: save asks for a first name or a company name.
  field('lastName').value = 'Li';
  save();
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'Please enter either a billing name and/or firstname/lastname.',
    'Error',
    'Ok',
  );
  expect(document.activeElement).toBe(field('company_name'));
  field('company_name').value = 'Beta';
  expect(field('shipping[city]').checkVisibility()).toBe(false);
  field('shipping[same]').click();
  field('shipping[city]').value = 'York';
  expect(field('shipping[city]').checkVisibility()).toBe(true);

  await company.reply('crm/client', 'new', { error: 'No more clients.' });
  save();
  await vi.waitFor(() => expect(alert).toHaveBeenLastCalledWith('No more clients.'));
  expect(field('company_name').value).toBe('Beta');

  const shippingAddress = { id: 73, address1: '4 Far Rd' };
  await company.reply('crm/client', 'new', { body: { ...saved, shippingAddress } });
  // Only setTimeout is faked, to skip the wait before the synchronisation. The faked clock still
  // runs along with the real one, so that other timers come to their end.
  vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true });
  // Two taps in a row have to give a single request, which is checked below by there being no
  // third.
  save();
  save();
  await vi.waitFor(() => expect(clientviewPage.open).toHaveBeenCalledExactlyOnceWith(7));
  const { details, contacts, locations } = await crm.loadClient(7);
  expect(details).toMatchObject({ companyName: 'Beta', primaryAddressID: 72 });
  expect(contacts).toMatchObject([{ id: 71, firstName: 'Bo' }]);
  expect(locations.map(({ address1 }) => address1)).toEqual(['3 End Rd', '4 Far Rd']);
  expect(startSync).not.toHaveBeenCalled();
  vi.advanceTimersByTime(7500);
  vi.useRealTimers();
  expect(startSync).toHaveBeenCalledExactlyOnceWith(['tables']);

  // The first request is the one that was refused with "No more clients."
  const [, sent, ...more] = await posted();
  expect(more).toEqual([]);
  expect(sent).toMatchObject({ id: '0', contactType: 'Customer', status: 'Active' });
  expect(sent?.shipping).toMatchObject({ city: 'York' });
  // A checkbox without its tick isn't sent at all.
  expect(sent?.shipping).not.toHaveProperty('same');
  expect(Object.values(sent?.detail as object)).toMatchObject([
    { choice: 'Mobile', extra: '+61' },
    { choice: 'Email' },
    { choice: 'ABN', datatype: 'Number', value: '1' },
  ]);
});

test('who has gone back to the list before a client is saved sees it come', async () => {
  await clientnewPage.open();
  field('company_name').value = 'Late Ltd';
  await company.reply('crm/client', 'new', { held: true });
  save();
  // The request must be on its way before people leave, or this wouldn't be a save that ends
  // behind their back.
  await expect.poll(posted).toHaveLength(1);
  await clientlistPage.open();
  const list = document.querySelector('#clientlistPage_listGroup') as HTMLElement;
  // The list is drawn without the new client first, so its later coming proves that an open list
  // is brought up to date.
  await expect.poll(() => list.textContent).toContain('Acme');
  await company.release();
  await expect.poll(() => list.textContent).toContain('Late Ltd');
  expect(clientviewPage.open).not.toHaveBeenCalled();
});

test('billing details that nobody changes are sent as they are stored', async () => {
  await clientnewPage.open('1');
  await company.reply('crm/client', 'new', { body: { ...saved, shippingAddress: false } });
  save();
  await vi.waitFor(() => expect(clientviewPage.open).toHaveBeenCalled());
  const [sent] = await posted();
  // "Trade,VIP,Customer" is split into the main type "Trade", which the form shows, and the rest,
  // which is sent along unseen.
  expect(sent).toMatchObject({
    id: '1',
    company_name: 'Acme',
    title: 'Prof',
    firstName: 'Zoe',
    source: 'Web',
    contactType: 'Trade',
    contactTypeOther: 'VIP,Customer',
    status: '',
    statusOther: '',
    billing: { address1: '2 New Rd', city: 'Perth' },
    shipping: { same: '1' },
  });
  expect(Object.values(sent?.detail as object)).toEqual([
    { id: '5', choice: 'ABN', datatype: 'Number', extra: '', value: '99' },
  ]);
});

test('types and statuses that are stored as lists are chosen and sent by their names', async () => {
  await clientnewPage.open(2);
  // The type "[]" is an empty list and gives an empty name. The status list gives "Hot" to the
  // form and keeps "VIP" aside, which is still sent after "Hot" is replaced.
  expect([field('contactType').value, field('status').value]).toEqual(['', 'Hot']);
  field('status').value = 'Active';
  await company.reply('crm/client', 'new', { error: 'Not now.' });
  save();
  await vi.waitFor(() => expect(alert).toHaveBeenCalled());
  expect(await posted()).toMatchObject([
    { contactType: '', contactTypeOther: '', status: 'Active', statusOther: 'VIP' },
  ]);
});

test('whoever needs a client gets the new one from a popup', async () => {
  document.body.replaceChildren();
  myNS.session.crmFlags = 0;
  const added = addClient();
  await vi.waitFor(() => expect(field('firstName')).toBeTruthy());
  // The popup begins without the data that open prepares, so the ABN of the company is missing
  // here and two details are left of three.
  expect(document.querySelectorAll('.contact-detail')).toHaveLength(2);
  field('firstName').value = 'Bo';
  await company.reply('crm/client', 'new', { body: saved });
  save();
  expect((await added).details).toMatchObject({ id: 7, companyName: 'Beta' });
  expect(openPopups()).toEqual([]);
  expect(clientviewPage.open).not.toHaveBeenCalled();
});

test('on a new phone a client can be added before the first synchronisation is through', async () => {
  // The tables were stored for company 4120, so nothing has been put in place for this one.
  myNS.session.companyID = 4121;
  await clientnewPage.open();
  field('company_name').value = 'Beta';
  await company.reply('crm/client', 'new', { body: { ...saved, shippingAddress: false } });
  save();
  await vi.waitFor(() => expect(clientviewPage.open).toHaveBeenCalledExactlyOnceWith(7));
  expect(alert).not.toHaveBeenCalled();
  const { details, contacts, locations } = await crm.loadClient(7);
  expect([details, ...contacts, ...locations]).toMatchObject([
    { companyName: 'Beta', primaryAddressID: 72 },
    { id: 71, firstName: 'Bo' },
    { id: 72, address1: '3 End Rd' },
  ]);
});
