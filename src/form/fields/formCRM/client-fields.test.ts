/*
 * Runs the client and place fields against client tables stored on a fresh device, and picks from
 * the real popups as a person would. One form section holds a client field, a place field that is
 * hooked to it, and text fields that both fill through their links. A pick stores the client
 * before the popup closes, but the place is read afterwards, so the tests poll for whatever
 * depends on it. The field objects are shared by the tests, which is why their settings are reset
 * before each.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { myNS, type PageObjects } from '../../../namespace';
import { openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { storeClientTables } from '../../../testing/client-tables';
import { freshDevice } from '../../../testing/device';
import { element, section, settled, showForm, text } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';

const detail = (type: string, value: string, extra = '') => ({ type, value, extra });

beforeAll(async () => {
  freshDevice();
  myNS.session.companyID = 4120;
  // Two mobiles, to show which of them wins: the first test expects the later one, 400 222. It
  // also expects the +61 in front of the home number but not of the mobile.
  const zoe = [
    detail('Mobile', '400 111', '+61'),
    detail('Home Phone', '2 9000', '+61'),
    detail('Mobile', '400 222', '+61'),
  ];
  // Client 1 has two places, of which the mill (21) is the primary one and the farm (22) is not.
  // Client 2 lacks a company name, a primary address and contact details, so it covers the
  // fallbacks and the emptying of fields.
  const [mill, farm] = ['1 High St', '2 Low St'];
  await storeClientTables({
    client: [
      {
        id: 1,
        companyName: 'Acme',
        primaryContact: 11,
        primaryContactName: 'Zoe',
        primaryAddressID: 21,
        primaryAddress: mill,
      },
      { id: 2, companyName: '', primaryContact: 12, primaryContactName: 'Ana Ng' },
    ],
    contact: [
      { id: 11, clientID: 1, name: 'Zoe', cacheData: JSON.stringify(zoe) },
      { id: 12, clientID: 2, name: 'Ana Ng' },
    ],
    location: [
      { id: 21, clientID: 1, address1: mill, siteName: 'Mill', city: 'Ryde' },
      {
        id: 22,
        clientID: 1,
        address1: farm,
        siteName: 'Farm',
        cacheData: JSON.stringify([detail('Email', 'farm@acme.example')]),
      },
      { id: 23, clientID: 2, address1: '3 End Rd' },
    ],
  });
});
afterEach(() => {
  // Popups live outside the form, so one left open would be found by the next test's openPopups
  // check.
  for (const popup of openPopups()) popup.close();
  vi.restoreAllMocks();
});
afterAll(close);

const plain = { lookupTable: '0' };
const [mobile, home, billing, lookup, siteEmail, address] = [
  text('Mobile', plain),
  text('Home', plain),
  text('Billing', plain),
  text('Fax', { lookupTable: 'Parts' }),
  text('E-mail', plain),
  text('Address', plain),
] as const;
const site = element('formCRMLocation', { links: { Email: siteEmail.id } });
const client = element('formCRM', { locationElementID: site.id });
// The link goes both ways: the client field knows its place field by locationElementID, and the
// place field finds its client through this.
site.content.hookedWithCRMElement = client.id;
const fields = [client, site, mobile, home, billing, lookup, siteEmail, address];
/**
 * Home Phone and Work Phone share a target. Zoe has only the former, and the expected +61 2 9000
 * shows that the missing one doesn't wipe it. Nobody here has a Fax, so that field has to end up
 * empty.
 */
const links = {
  Mobile: mobile.id,
  'Home Phone': home.id,
  'Work Phone': home.id,
  'Billing Name': billing.id,
  Fax: lookup.id,
  Address: address.id,
};

const stored = ({ id }: FormElement, index = '0'): unknown => openForm.getValue(id, index);
const textOf = (field: FormElement, index?: string): unknown =>
  (stored(field, index) as { text?: unknown }).text;
/**
 * Finds the input of the first instance only, hence the _0.
 */
const input = ({ id }: FormElement): HTMLInputElement | null =>
  document.querySelector(`#formObject_${id}_0 input`);

/**
 * Returns once the popups are gone. For a client, its own answer is stored by then, while its
 * place may still be on the way.
 */
async function pick(field: FormElement, row: string): Promise<void> {
  input(field)?.click();
  await vi.waitFor(() => expect(document.querySelector(row)).toBeTruthy());
  document.querySelector<HTMLElement>(row)?.click();
  await vi.waitFor(() => expect(openPopups()).toEqual([]));
}

beforeEach(async () => {
  // Tests change these settings, and drawing a client field turns an undefined displaySetting into
  // 'default', so leftovers would leak from one test into the next.
  Object.assign(client.content, { links, searchMode: undefined, displaySetting: undefined });
  delete site.content.displaySetting;
  await showForm([section(fields, { repeatable: 0 })]);
});

test('a client brings its place and details along; what it lacks is emptied', async () => {
  const triggered = vi.fn();
  // Set before the listener is added, so that only events of the pick itself are counted.
  openForm.setValue(lookup.id, 0, 'of somebody else');
  document.addEventListener('lookuptrigger', triggered);
  await pick(client, '[data-contactid="11"]');
  document.removeEventListener('lookuptrigger', triggered);
  expect(triggered).toHaveBeenCalledOnce();
  expect(stored(client)).toEqual({
    clientID: 1,
    contactID: 11,
    clientName: 'Acme',
    contactName: 'Zoe',
  });
  expect(input(client)?.value).toBe('Acme - Zoe');
  // The address joins address1 and city: '1 High St' and 'Ryde'.
  await expect.poll(() => input(site)?.value).toBe('1 High St Ryde');
  expect(stored(site)).toMatchObject({ id: 21, siteName: 'Mill', city: 'Ryde' });
  await expect
    .poll(() => [mobile, home, billing, lookup, address].map((field) => textOf(field)))
    .toEqual(['400 222', '+61 2 9000', 'Acme', '', '1 High St Ryde']);

  // Client 2 has no mobile, so the number of client 1 must go. With an empty company name the
  // field shows the contact's name alone, without a dash.
  await pick(client, '[data-contactid="12"]');
  await expect.poll(() => textOf(mobile)).toBe('');
  expect(input(client)?.value).toBe('Ana Ng');
});

test('whoever goes back while a client is read, and on to another field, gets nothing of that client', async () => {
  const before = [stored(client), stored(site)];
  input(client)?.click();
  await vi.waitFor(() => expect(document.querySelector('[data-contactid="11"]')).toBeTruthy());
  document.querySelector<HTMLElement>('[data-contactid="11"]')?.click();
  // Closes the list in the same turn as the click on the row, while the client is still being
  // read. The late result must then reach neither the client field nor the site field tapped next.
  for (const popup of openPopups()) popup.close();
  input(site)?.click();
  await settled();
  expect([stored(client), stored(site)]).toEqual(before);
});

test('a client found by one of its places gets that place', async () => {
  client.content.searchMode = 'location';
  site.content.displaySetting = 'siteaddress';
  // The farm isn't the primary place of client 1, so filling in the mill here would mean that the
  // picked row was ignored.
  await pick(client, '[data-locationid="22"]');
  await expect.poll(() => input(site)?.value).toBe('Farm - 2 Low St');
  await expect.poll(() => textOf(address)).toBe('2 Low St');
  // The e-mail address belongs to the place and arrives through the site field's own links, not
  // the client's.
  await expect.poll(() => textOf(siteEmail)).toBe('farm@acme.example');
  // Asking with true gives the text as displayed instead of the bare ID.
  expect(openForm.objects.formObject.getValue(site.id, 0, true)).toEqual(['Farm - 2 Low St']);
});

test("a place brings its client along, and then only that client's places are offered", async () => {
  await pick(site, '[data-locationid="22"]');
  expect(stored(client)).toMatchObject({ clientID: 1, contactID: 11 });
  // Gives a late fill time to arrive: the client that came along has 21 as its primary place,
  // which must not replace the picked 22.
  await settled();
  expect(stored(site)).toMatchObject({ id: 22 });
  input(site)?.click();
  await vi.waitFor(() => expect(document.querySelector('.vlist-location-select')).toBeTruthy());
  // Three places are stored, and the one of client 2 is left out.
  expect(document.querySelectorAll('.vlist-location-select')).toHaveLength(2);
});

test('people add a place to a client, once they have picked one', async () => {
  const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const openModal = vi.fn();
  // Opens the list of places and returns its link for adding one, without clicking it.
  const open = async (): Promise<HTMLElement | null> => {
    input(site)?.click();
    await vi.waitFor(() => expect(document.querySelector('[data-locationid="21"]')).toBeTruthy());
    return document.querySelector('.vlist-new-location');
  };
  Object.assign(window, { clientEditLocationPage: { openModal } });
  (await open())?.click();
  expect(alert).toHaveBeenCalledWith(
    'Please select a client before adding a new location.',
    'Error',
  );
  openPopups()[0]?.close();
  await pick(client, '[data-contactid="11"]');
  (await open())?.click();
  await vi.waitFor(() => expect(openModal).toHaveBeenCalledWith('form', 1, 0));
  // The keys are in lower case here, and the stored answer is expected to have siteName and
  // primaryAddress instead.
  const barn = { id: 24, address1: '4 End Rd', sitename: 'Barn', cachedata: [] };
  openForm.objects.formCRMLocation.setData(openForm.activeElementCRM as HTMLElement, barn);
  expect(stored(site)).toMatchObject({ id: 24, siteName: 'Barn', primaryAddress: '4 End Rd' });
  // Without an address the place is shown by its name.
  const nameOnly = { id: 25, address1: '', sitename: 'Shed' };
  openForm.objects.formCRMLocation.setData(openForm.activeElementCRM as HTMLElement, nameOnly);
  expect(input(site)?.value).toBe('Shed');
});

test('people answer with a client that they add on the way', async () => {
  const page: Partial<PageObjects['clientnewPage']> = { init: vi.fn() };
  Object.assign(window, { clientnewPage: page });
  input(client)?.click();
  await vi.waitFor(() => expect(document.querySelector('.vlist-new-client')).toBeTruthy());
  document.querySelector<HTMLElement>('.vlist-new-client')?.click();
  await vi.waitFor(() => expect(page.init).toHaveBeenCalled());
  // The page started with nothing but init, so this callback was put there by the code under test.
  // Were it missing, the popup would stay open and the next wait would fail.
  page.saveCallback?.(1);
  await vi.waitFor(() => expect(openPopups()).toEqual([]));
  expect(input(client)?.value).toBe('Acme - Zoe');
});

test('details reach every instance of a field, from a field that repeats only those beside it', async () => {
  const note = text('Note');
  const person = element('formCRM', { links: { 'Contact Name': note.id } });
  const around = section([person], { repeatable: 0 });
  await showForm([around, section([note], { repeatable: 1 })]);
  // Gives the note a second instance, so that there is an index 1 to compare.
  openForm.prepareStore(note, 1);
  await pick(person, '[data-contactid="12"]');
  await expect.poll(() => [textOf(note), textOf(note, '1')]).toEqual(['Ana Ng', 'Ana Ng']);
  // Now the client's section repeats as well, so its first instance may only fill the first note;
  // the second keeps Ana Ng from the pick before.
  around.content.repeatable = 1;
  await pick(person, '[data-contactid="11"]');
  await expect.poll(() => [textOf(note), textOf(note, '1')]).toEqual(['Zoe', 'Ana Ng']);
});
