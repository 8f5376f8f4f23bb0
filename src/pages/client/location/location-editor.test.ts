/*
 * Runs the editor of a client's places with real popups, pages and device storage, while a sample
 * company answers the requests. Each test prepares the answer, fills in the form, saves, and then
 * compares three things: what was posted, what the device has stored, and who was told. The client
 * and the place 21 are stored once for all tests.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { crm } from '../../../api/crm';
import { close } from '../../../api/db/connection';
import { sync } from '../../../api/sync';
import { myNS, quillavenState } from '../../../namespace';
import { openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { recordPickers } from '../../../shell/record-pickers';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { clientEditLocationPage } from './clientEditLocationPage';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
/**
 * Saving ends by starting a synchronisation. The mock keeps it from running and shows that it was
 * asked for once, and for the tables alone.
 */
const startSync = vi.spyOn(sync, 'init').mockResolvedValue();
const clientviewPage = { open: vi.fn() };

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, countryCode: 'AU' });
  Object.assign(window, { clientEditLocationPage, clientviewPage });
  // Stored without a datatype, unlike the gate code, to show that the form posts "Phone" for it
  // all the same.
  const phone = { id: 5, type: 'Work Phone', datatype: '', value: '9000', extra: '+64' };
  const gate = { id: 6, type: 'Gate', datatype: 'Code', value: '12#', extra: '' };
  await storeClientTables({
    client: [{ id: 1, companyName: 'Acme <b>', primaryContact: 11 }],
    location: [
      {
        id: 21,
        clientID: 1,
        siteName: 'Mill',
        attentionTo: 'Zoe',
        address1: '1 High St',
        city: 'Ryde',
        type: 3,
        cacheData: JSON.stringify({ 5: phone, 6: gate }),
      },
    ],
  });
});
beforeEach(async () => {
  company = await sampleCompany();
  vi.clearAllMocks();
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
});
afterAll(close);

/**
 * The last one in the document, since a popup's form can stand over a page that has the same form
 * with the same ID.
 */
const form = (): HTMLFormElement | undefined =>
  [...document.querySelectorAll<HTMLFormElement>('#form_editlocation')].at(-1);
const field = (name: string): HTMLInputElement =>
  form()?.querySelector(`[name="${name}"]`) as HTMLInputElement;
const save = (): void =>
  [...document.querySelectorAll<HTMLElement>('.client-edit-loc-save-button')].at(-1)?.click();

/**
 * The whole form travels as JSON text in data, beside the two IDs, so a test has to parse it
 * before comparing.
 */
async function sent(): Promise<{ clientID: unknown; id: unknown; data: string }> {
  const [request] = await company.requests('crm/client/location', 'editV2');
  return request?.fields as Awaited<ReturnType<typeof sent>>;
}

test('a place made in a picker is stored, and reaches who picks before the popups close', async () => {
  const picked = recordPickers.openLocationModal(1);
  await vi.waitFor(() => expect(document.querySelector('.vlist-new-location')).toBeTruthy());
  document.querySelector<HTMLElement>('.vlist-new-location')?.click();
  await vi.waitFor(() => expect(form()).toBeTruthy());
  expect(form()?.querySelector<HTMLElement>('.btn-add-custom')?.checkVisibility()).toBe(false);
  field('siteName').value = 'Barn';
  field('billing[address1]').value = '3 End Rd';
  // Prepared before the tap, because saving sends at once. The answer has no type, and the place
  // is expected to be stored with type 1.
  await company.reply('crm/client/location', 'editV2', { body: { id: 77, data: [] } });
  save();
  // The second tap comes while the first save is still under way and must not start another. The
  // single synchronisation below shows that.
  save();
  const place = await picked;
  expect(place).toMatchObject({ id: 77, clientid: 1, siteName: 'Barn', address1: '3 End Rd' });
  expect(openPopups()).toEqual([]);
  expect(startSync).toHaveBeenCalledExactlyOnceWith(['tables']);
  expect(await crm.loadLocation(77)).toMatchObject({ siteName: 'Barn', type: 1 });
  const { data, ...ids } = await sent();
  // A new place goes out with the ID "0", and 77 comes from the answer. Form values are texts,
  // hence "1" and "0" here but numbers in the place that is handed back.
  expect(ids).toMatchObject({ clientID: '1', id: '0' });
  expect(JSON.parse(data)).toEqual({
    id: '0',
    clientID: '1',
    siteName: 'Barn',
    attentionTo: '',
    billing: {
      address1: '3 End Rd',
      address2: '',
      city: '',
      state: '',
      postcode: '',
      country: '',
    },
  });
});

test('what the server refuses, or never hears of, stays in the form', async () => {
  const customCallback = vi.fn();
  Object.assign(clientEditLocationPage, { customCallback });
  // Not awaited: without a place to load, openModal has nothing to wait for, and the form is there
  // by the next line.
  void clientEditLocationPage.openModal('custom', 1);
  field('siteName').value = 'Shed';
  await company.reply('crm/client/location', 'editV2', { error: 'No more places.' });
  save();
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('Database Error: No more places.'));
  // Saving again after the refusal has to work, and this time it fails before anything reaches the
  // server. The second alert shows that it was tried.
  quillavenState.offlineMode = true;
  save();
  await vi.waitFor(() => expect(alert).toHaveBeenCalledTimes(2));
  expect(field('siteName').value).toBe('Shed');
  expect(customCallback).not.toHaveBeenCalled();
  expect(startSync).not.toHaveBeenCalled();
});

test('a stored place is changed on a page of its own, and only where people change it', async () => {
  // The IDs are texts here and numbers in the database, and the place must be found nevertheless.
  await clientEditLocationPage.open('1', '21');
  expect(document.getElementById('clientlocationname_title')?.textContent).toBe('Acme <b>');
  field('attentionTo').value = 'Ana';
  // Differs on purpose from what is sent: 9001 for 9000, no gate code, and type 2 where 3 was
  // stored. What the device holds afterwards shows which side each value comes from.
  const kept = [{ id: 5, type: 'Work Phone', datatype: 'Phone', value: '9001', extra: '+64' }];
  const body = { id: 21, type: 2, data: kept };
  await company.reply('crm/client/location', 'editV2', { body });
  save();
  await vi.waitFor(() => expect(clientviewPage.open).toHaveBeenCalledExactlyOnceWith());
  const posted = JSON.parse((await sent()).data);
  // Fields that nobody touched, such as the city, are posted along with the changed one.
  expect(posted).toMatchObject({ id: '21', siteName: 'Mill', billing: { city: 'Ryde' } });
  expect(Object.values(posted.detail)).toEqual([
    { id: '5', choice: 'Work Phone', datatype: 'Phone', extra: '+64', value: '9000' },
    { id: '6', choice: 'Gate', datatype: 'Code', extra: '', value: '12#' },
  ]);
  const [place] = (await crm.loadClient(1)).locations;
  // The name in attentionTo is the one typed, while the type and the details are those of the
  // answer.
  expect(place).toMatchObject({ id: 21, type: 2, attentionTo: 'Ana', address1: '1 High St' });
  expect(place?.cacheData).toEqual(kept);
});

test('a chosen address takes the place of the whole one before', async () => {
  await clientEditLocationPage.openModal('job', 1, 21);
  expect(field('id').value).toBe('21');
  // Neither of these is in the address chosen below, so they would be left standing beside the new
  // street if only the parts found were filled in.
  field('billing[address2]').value = 'Level 2';
  field('billing[state]').value = 'WA';
  clientEditLocationPage.lookupClear();
  clientEditLocationPage.lookupResult({ street1: '9 Low St', city: 'Perth' });
  const address = ['address1', 'address2', 'city', 'state'];
  expect(address.map((part) => field(`billing[${part}]`).value)).toEqual([
    '9 Low St',
    '',
    'Perth',
    '',
  ]);
});
