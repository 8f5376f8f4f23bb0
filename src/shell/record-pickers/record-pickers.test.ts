/*
 * Drives the pickers for clients, locations and zones through their popups, against stored tables
 * and a sample company that answers as the server. A test starts a pick without awaiting it, taps
 * through the popups, and then awaits the result. The tables are filled once and shared, while
 * popups, the offline switch and spies are reset after each test.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { close } from '../../api/db/connection';
import { myNS, type PageObjects, quillavenState } from '../../namespace';
import { openPopups } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { storeClientTables } from '../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import { recordPickers } from '.';

let company: TestCompany;

beforeAll(async () => {
  freshDevice();
  company = await sampleCompany();
  myNS.session.companyID = 4120;
  // Client 2 has no company name, just a contact, which is the case where a person goes by their
  // own name.
  await storeClientTables({
    client: [
      { id: 1, companyName: 'Acme', primaryContact: 11 },
      { id: 2, companyName: '', primaryContact: 12, primaryContactName: 'Ana Ng' },
    ],
    contact: [
      { id: 11, clientID: 1, name: 'Zoe' },
      { id: 12, clientID: 2, name: 'Ana Ng' },
    ],
    location: [
      { id: 21, clientID: 1, address1: '1 High St', siteName: 'Mill' },
      { id: 22, clientID: 2, address1: '2 Low St' },
    ],
  });
});
afterEach(() => {
  // Some tests end with a popup open on purpose, and `tap` looks at the topmost one, so leftovers
  // would mislead the next test.
  for (const popup of openPopups()) popup.close();
  quillavenState.offlineMode = false;
  vi.restoreAllMocks();
});
afterAll(close);

/** Waits for an element of the topmost popup and taps it. */
async function tap(selector: string): Promise<void> {
  // Looked up anew on each try, because the popup may not be open yet or may be covered by a newer
  // one.
  const find = (): HTMLElement | null | undefined =>
    openPopups().at(-1)?.element.querySelector<HTMLElement>(selector);
  await vi.waitFor(() => expect(find(), selector).toBeTruthy());
  find()?.click();
}

const titles = (): (string | null)[] =>
  [...document.querySelectorAll('.item-title')].map(({ textContent }) => textContent);

const alerts = () => vi.spyOn(dialogs, 'alert').mockResolvedValue();

test('picks a client, a person under their own name', async () => {
  const picked = recordPickers.openModal();
  await tap('.vlist-client-select[data-key="2"]');
  const { details, contacts } = await picked;
  expect(details).toMatchObject({ id: 2, companyName: 'Ana Ng' });
  expect(contacts).toMatchObject([{ id: 12 }]);
  expect(openPopups()).toEqual([]);
});

test('picks the client that was added on the way', async () => {
  // The leftover `id: 7` shows that the form's data is emptied before it starts.
  const form: Partial<PageObjects['clientnewPage']> = { data: { id: 7 }, init: vi.fn() };
  Object.assign(window, { clientnewPage: form });
  const picked = recordPickers.openModal();
  await tap('.vlist-new-client');
  // One Save button sits in the bar and one below the form.
  expect(document.querySelectorAll('#vlist_newclient .client-new-save-button')).toHaveLength(2);
  expect(form.init).toHaveBeenCalledOnce();
  expect(form.data).toEqual({});
  // Stands for the form having saved client 1. That client is loaded, the form closes, and the
  // list beneath resolves with it.
  form.saveCallback?.(1);
  expect((await picked).details).toMatchObject({ id: 1, companyName: 'Acme' });
  expect(openPopups()).toEqual([]);
});

test.each([
  ['client', () => recordPickers.openModal()],
  ['location', () => recordPickers.openLocationModal()],
  ['zone', () => recordPickers.openZoneModal(21)],
])('a %s list that is closed or opened anew gives up the pick', async (_kind, open) => {
  // Both open in the same turn. The second has the same popup id, so it pushes out the first,
  // whose promise rejects without a reason.
  const [first, second] = [open(), open()];
  await expect(first).rejects.toBeUndefined();
  await tap('.back');
  await expect(second).rejects.toBeUndefined();
  expect(openPopups()).toEqual([]);
});

test("picks a client's location or anybody's, or adds one to a client", async () => {
  const alert = alerts();
  // Without a client the list holds the locations of both clients, and there is nobody to add a
  // new one to.
  const anybodys = recordPickers.openLocationModal();
  await tap('.vlist-new-location');
  expect(alert).toHaveBeenCalledWith(
    'Please select a client before adding a new location.',
    'Error',
  );
  // The alert leaves the list as it was, so a row can still be tapped.
  expect(titles()).toHaveLength(2);
  await tap('[data-locationid="21"]');
  // `clientid` is copied from the stored `clientID`, which is 1 for location 21.
  expect(await anybodys).toMatchObject({ id: 21, clientid: 1, siteName: 'Mill' });

  const barn = {
    id: 23,
    clientid: 2,
    siteName: 'Barn',
    sitename: 'Barn',
    attentionto: '',
    type: 1,
    cachedata: [],
    address1: '3 End Rd',
    address2: '',
    city: '',
    state: '',
    postcode: '',
    country: '',
  };
  const editor: Partial<PageObjects['clientEditLocationPage']> = { openModal: vi.fn() };
  Object.assign(window, { clientEditLocationPage: editor });
  const added = recordPickers.openLocationModal('2');
  await tap('.vlist-new-location');
  expect(editor.openModal).toHaveBeenCalledWith('custom', '2', 0);
  editor.customCallback?.(barn);
  // The picker overwrites the editor's `clientid` of 2 with the id it was opened with, here the
  // text "2".
  expect(await added).toEqual({ ...barn, clientid: '2' });
});

async function nameZone(name: string): Promise<void> {
  // The name field appears some time after the tap, so it is waited for before it is filled in.
  await vi.waitFor(() => expect(document.getElementById('popupZoneName')).toBeTruthy());
  (document.getElementById('popupZoneName') as HTMLInputElement).value = name;
  document.querySelector<HTMLElement>('.dialog-go')?.click();
}

test('adds a zone once the server has made it, and offers it from then on', async () => {
  const alert = alerts();
  // This one promise stays pending through the blank name, the lost connection and the server's
  // refusal below, and resolves with the fourth try.
  const added = recordPickers.openZoneModal(21);
  await tap('.vlist-new-data-entry');

  await nameZone(' ');
  expect(alert).toHaveBeenLastCalledWith('Please fill out a name for the new znoe.', 'Error');
  quillavenState.offlineMode = true;
  await nameZone('Roof');
  await vi.waitFor(() =>
    expect(alert).toHaveBeenLastCalledWith('No network connection could be established.', 'Error'),
  );
  quillavenState.offlineMode = false;
  await company.reply('crm/client/location', 'editZone', { error: 'There is a roof already.' });
  await nameZone('Roof');
  await vi.waitFor(() =>
    expect(alert).toHaveBeenLastCalledWith('There is a roof already.', 'Error'),
  );

  await nameZone('Upper roof');
  const zone = await added;
  expect(zone).toMatchObject({ id: expect.any(Number), value: 'Upper roof' });
  expect(openPopups()).toEqual([]);
  // The new zone is among the options afterwards, under the id that the pick returned.
  expect(await recordPickers.getZoneOptions(21)).toEqual([{ id: zone.id, value: 'Upper roof' }]);

  // The second argument adds a row for all zones, whose id is "-" instead of a number.
  const everyZone = recordPickers.openZoneModal(21, true);
  await tap('[data-id="-"]');
  expect(await everyZone).toEqual({ id: '-', value: 'All Zones' });
});

test('a zone asked for on its own fails with the words of the server', async () => {
  await company.reply('crm/client/location', 'editZone', { error: 'No more zones.' });
  const refused = recordPickers.newZonePopup(21);
  await nameZone('Cellar');
  await expect(refused).rejects.toMatchObject({ msg: 'No more zones.' });
  // The refusal rejects the promise, yet the dialog stays open.
  expect(openPopups()).toHaveLength(1);

  const cancelled = recordPickers.newZonePopup(21);
  await tap('.dialog-close');
  // Closing the dialog rejects without a reason, which tells it apart from a refusal with its
  // `msg`.
  await expect(cancelled).rejects.toBeUndefined();
});
