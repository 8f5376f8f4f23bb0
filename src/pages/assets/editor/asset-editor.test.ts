/*
 * Drives the asset editor by tapping and filling in its form, then checks what reaches the server,
 * the opener and the form itself. `company` is made anew before each test: `reply` sets how a
 * command is answered, and `requests` gives back what was sent. The view on `window` is a mock, so
 * a finished save on a page shows as a call of `view.open`, while a popup reports through
 * `onSaved`. Saving runs on after the tap, so tests wait for its outcome before they count
 * requests. The last cases leave the page aside and try the markup of one field.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { geo } from '../../../api/network/geo';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, find as inside, openPopups, pages } from '../../../page-kit';
import { phonePicker } from '../../../page-kit/date-fields';
import { dialogs } from '../../../platform/dialogs';
import { fileChooser } from '../../../platform/file-chooser';
import { map as mapPicker } from '../../../shell/maps';
import { allHeard } from '../../../testing/all-heard';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { pickedFile } from '../../../testing/lost-files';
import { pick } from '../../../testing/pick';
import { assetDetailListPage } from '../list/assetDetailListPage';
import { assetDetailViewPage } from '../view/assetDetailViewPage';
import { assetDetailEditPage as editor } from './assetDetailEditPage';
import { assetDetailField, type EditedColumn } from './column-input';

/**
 * Settles at once, so code that waits for people to close the message goes on. `clearAllMocks`
 * wipes the calls between tests, which is what lets them count alerts from zero.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const position = vi.spyOn(geo.getFullCoordinates, 'promise');
/**
 * Takes the place of the view on `window` only. The imported `assetDetailViewPage` is still the
 * real one, and one test opens it.
 */
const view = { open: vi.fn() };
let company: TestCompany;

// Client 702 has no company name, so its contact's name has to stand in, and its city has a comma,
// which the editor must drop from the address it shows.
beforeAll(async () => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, { assetDetailViewPage: view, assetDetailEditPage: editor });
  await storeClientTables({
    client: [
      {
        id: 701,
        companyName: 'Harbour',
        primaryContact: 11,
        primaryAddressID: 901,
        primaryAddress: '14 Wharf Rd',
      },
      {
        id: 702,
        companyName: '',
        primaryContact: 12,
        primaryContactName: 'Lena',
        primaryAddressID: 903,
      },
    ],
    contact: [
      { id: 11, clientID: 701, name: 'Grace' },
      { id: 12, clientID: 702, name: 'Lena' },
    ],
    location: [
      { id: 901, clientID: 701, address1: '14 Wharf Rd' },
      { id: 903, clientID: 702, address1: '3 Acacia Av', city: 'Ryde, West' },
    ],
  });
});
// Off line mode and the phone's position are put back here because single tests change them and
// don't clean up themselves.
beforeEach(async () => {
  company = await sampleCompany();
  quillavenState.offlineMode = false;
  position.mockResolvedValue(undefined);
});
// Popups go first, then the dashboard takes the place of the editor's page, so that `find` can't
// meet a form from the test before.
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  pages.open('dashboard', '<div class="page"></div>');
  vi.clearAllMocks();
});
afterAll(close);

/**
 * Takes the last match, because a popup comes after the page it covers. With no match it gives
 * undefined in spite of the cast, and tests use that to check for absence.
 */
const find = <Type extends HTMLElement = HTMLInputElement>(selector: string): Type =>
  [...document.querySelectorAll<Type>(selector)].at(-1) as Type;
const value = (selector: string): string => find(selector).value;
/**
 * Order: client ID, client name, location ID, address. The IDs are what is sent, the other two are
 * what people see, and both have to change together.
 */
const whereabouts = (): string[] =>
  ['[name=clientID]', '.asset-client', '[name=clientLocationID]', '.asset-location'].map(value);
const sent = async (): Promise<Record<string, unknown>[]> =>
  (await company.requests('assets', 'saveAsset')).map(({ fields }) => fields);
/**
 * Ends only when the picture is in the tile. A save tapped before that could start without the
 * photo, since `saveData` takes hold of `cover` at its very start.
 */
const takePhoto = async (photo = new File(['x'], 'Boiler.PNG')): Promise<void> => {
  vi.spyOn(fileChooser, 'open').mockResolvedValue([photo]);
  find('.asset-camera').click();
  [...document.querySelectorAll<HTMLElement>('.choice')]
    .find(({ textContent }) => textContent === 'From Library')
    ?.click();
  await expect.poll(() => find('.asset-camera img')).toBeDefined();
};

test('only who may change assets of a type gets to the editor', async () => {
  await company.reply('assets', 'checkPermission', { body: { result: false } });
  await editor.open(21, 3001);
  const [asked] = await company.requests('assets', 'checkPermission');
  expect(asked?.fields).toMatchObject({ schemaID: '21', permission: 'update' });
  expect(alert).toHaveBeenCalledExactlyOnceWith(
    'You do not have `update` access for this asset type.',
    'Incorrect Permissions.',
  );
  expect(find('.asset-editor')).toBeUndefined();
});

test('an asset that comes late opens over no page that was asked for since', async () => {
  for (const page of [editor, assetDetailViewPage]) {
    // Not awaited on purpose: the next navigation has to begin while the asset is still on its
    // way. That aborts the signal of the first, and `begin` then returns false.
    const opening = page.open(21, 3001);
    const next = pages.beginNavigation();
    await opening;
    // `next` must still be live: a late asset may neither open its page nor begin a navigation of
    // its own that would abort the newer one.
    expect([activePage()?.name, next.aborted]).toEqual(['dashboard', false]);
  }
});

test('what nobody has touched goes back as it was stored', async () => {
  // The position of a name becomes its column's `id`: `state` comes fourth and gets 3, the key
  // that its choices have in `schemaEnums` below.
  const kinds = {
    fitted: '1',
    at: '6',
    count: '2',
    state: '5',
    note: '0',
    empty: '1',
    day: '1',
    hour: '6',
  };
  const columns = Object.entries(kinds).map(([column, type], id) => [
    column,
    { id, title: column, column, type },
  ]);
  // Texts that differ from what an input holds: "2:30 PM" is shown as 14:30, yet has to go back as
  // "2:30 PM". `day` and `hour` are left out, so they start without a value.
  const stored = {
    fitted: '5th Mar 2024',
    at: '2:30 PM',
    count: '12 pcs',
    state: '',
    note: '"<i>',
  };
  await company.reply('assets', 'fetchAsset', {
    body: {
      id: 3001,
      schemaTypeArray: Object.fromEntries(columns),
      schemaEnums: { 3: [{ value: 'A' }] },
      asset: { schemaID: 21, name: 'Tap', ...stored, empty: '1970-01-01' },
    },
  });
  await editor.open(21, 3001);
  expect(find('.title').textContent).toBe('Edit Asset');
  const field = (name: string): string => value(`[name="details[${name}]"]`);
  // The first of January 1970 stands for no date and leaves the field empty. The quote and the
  // bracket in `note` must survive being written into markup.
  expect(['fitted', 'at', 'state', 'note', 'empty'].map(field)).toEqual([
    '2024-03-05',
    '14:30',
    '',
    '"<i>',
    '',
  ]);
  find('[name="details[note]"]').value = 'New';
  for (const [name, kind, picked] of [
    ['day', 'date', '2025-11-20'],
    ['hour', 'time', '21:05'],
  ] as const) {
    pick(phonePicker(find(`[name="details[${name}]"]`), kind), picked);
  }
  // A picked value is shown the way people read it, but is sent as the picker gave it: "20th Nov
  // 2025" here, 2025-11-20 in the request.
  expect(['day', 'hour'].map(field)).toEqual(['20th Nov 2025', '09:05 pm']);
  find('.asset-save').click();
  await expect.poll(() => view.open.mock.calls).toEqual([[21, 3001]]);
  const [{ data, schemaID, assetID } = {}] = await sent();
  expect([schemaID, assetID]).toEqual(['21', '3001']);
  // Only `note`, `day` and `hour` were changed. The others must equal the stored text letter for
  // letter, even "12 pcs" in a column for whole numbers.
  expect(data).toMatchObject({
    id: '3001',
    name: 'Tap',
    'details[fitted': '5th Mar 2024',
    'details[at': '2:30 PM',
    'details[count': '12 pcs',
    'details[state': '',
    'details[note': 'New',
    'details[empty': '1970-01-01',
    'details[day': '2025-11-20',
    'details[hour': '21:05',
  });
});

test('client, location and zone tell of each other', async () => {
  await editor.open(21);
  expect(find('.title').textContent).toBe('Add New Asset');
  find('.asset-zone').click();
  expect(alert.mock.lastCall?.[0]).toBe('Please select a location before selecting a zone.');
  // Waits until the popup has gone, so that the next tap and the next `find` meet the form again.
  const pick = async (box: string, row: string): Promise<void> => {
    find(box).click();
    await expect.poll(() => find(row)).toBeDefined();
    find(row).click();
    await expect.poll(openPopups).toEqual([]);
  };
  await pick('.asset-client', '.vlist-client-select[data-key="701"]');
  await expect.poll(whereabouts).toEqual(['701', 'Harbour', '901', '14 Wharf Rd']);
  // A zone is set and the client is emptied first, so the checks below can pass only if choosing a
  // location clears the one and fills in the other.
  editor.setZone(5, 'Roof');
  editor.setBillingname(0, '');
  await pick('.asset-location', '.vlist-location-select[data-locationid="903"]');
  // Location 903 belongs to client 702, so the client follows the location. "Ryde, West" loses its
  // comma on the way into the field.
  await expect.poll(whereabouts).toEqual(['702', 'Lena', '903', '3 Acacia Av Ryde West']);
  expect([value('[name=clientZoneID]'), value('.asset-zone')]).toEqual(['0', '']);
});

test('a photo that fails makes no second asset; the next try takes it along', async () => {
  await editor.open(21);
  find('[name=name]').value = 'Boiler';
  await takePhoto();
  await company.reply('assets', 'addPhotoV2', { error: 'Full' });
  find('.asset-save').click();
  // A second tap while the first save is running must do nothing. If it sent anything, `more`
  // below would not be empty.
  find('.asset-save').click();
  await expect.poll(() => find('#attachment_submit_text')?.textContent).toBe('Full');
  find('.attachment-submit-cancel').click();
  await expect.poll(openPopups).toEqual([]);
  // Giving up on the photo makes `saveData` reject, so `save` never gets as far as opening the
  // view, and people stay in the form.
  expect([view.open.mock.calls, value('[name=name]')]).toEqual([[], 'Boiler']);
  find('.asset-save').click();
  await expect.poll(() => view.open.mock.calls.length).toBe(1);
  const [first, second, ...more] = await sent();
  // The first request makes the asset with ID 0. `saveData` writes the new ID into the form before
  // it uploads, so the second try changes that same asset.
  expect([first?.assetID, second?.assetID, more]).toEqual(['0', expect.stringMatching(/^300/), []]);
  // Skips the upload that failed. The second one happens because `cover` is cleared only after an
  // upload has succeeded; its `ext` is the file's "PNG" in small letters.
  const [, upload] = await company.requests('assets', 'addPhotoV2');
  const { assetID, ext, name, coverPhoto } = upload?.fields ?? {};
  expect([assetID, ext, name, coverPhoto]).toEqual([second?.assetID, 'png', 'Image', 'true']);
});

test('a photo that the phone loses before the asset is saved arrives with it', async () => {
  const photo = await pickedFile('Boiler.PNG', 'boiler');
  await editor.open(21);
  await takePhoto(photo.file);
  // The file is gone before the save begins, so its content has to be held from the moment it was
  // picked.
  await photo.lose();
  find('.asset-save').click();
  await expect.poll(() => view.open.mock.calls.length).toBe(1);
  expect(await (await company.stored())[0]?.content.text()).toBe('boiler');
});

test('a refused save keeps what was typed, on line and off', async () => {
  await editor.open(21);
  find('[name=name]').value = 'Boiler';
  await company.reply('assets', 'saveAsset', { error: 'No number' });
  find('.asset-save').click();
  await expect.poll(() => alert.mock.lastCall).toEqual(['No number', 'Error']);
  quillavenState.offlineMode = true;
  find('.asset-save').click();
  await expect.poll(() => alert.mock.calls.length).toBe(2);
  // The ID is still 0 because `saveData` writes one only after the server has accepted the asset.
  // The next try therefore still makes a new one.
  expect([view.open.mock.calls, value('[name=name]'), value('[name=id]')]).toEqual([
    [],
    'Boiler',
    '0',
  ]);
});

test('over a form, one asset after the other is made at the same place', async () => {
  const onSaved = vi.fn();
  await editor.openModal(21, 0, onSaved);
  editor.setBillingname(701, 'Harbour');
  editor.setLocation(901, '14, Wharf Rd');
  editor.setZone(5, 'Roof');
  find('[name=name]').value = 'First';
  find('.asset-save-new').click();
  // An empty name is the sign that the form has been drawn again. Before that, the fields still
  // belong to the first asset.
  await expect.poll(() => value('[name=name]')).toBe('');
  expect([...whereabouts(), value('.asset-zone')]).toEqual([
    '701',
    'Harbour',
    '901',
    '14 Wharf Rd',
    'Roof',
  ]);
  expect(onSaved).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ schemaID: 21 }));
  find('.asset-save').click();
  await expect.poll(openPopups).toEqual([]);
  // Two and not three: `handOver` removes what it passes on, so the call that follows when the
  // popup closes finds nothing left.
  expect(onSaved).toHaveBeenCalledTimes(2);
  expect((await sent()).map(({ assetID }) => assetID)).toEqual(['0', '0']);
});

test('after "Save & New" the next asset is a new one, also when the line has broken since', async () => {
  await editor.open(21);
  editor.setBillingname(701, 'Harbour');
  find('[name=name]').value = 'Roof pump';
  find('[name=latitude]').value = '-33.8';
  // Set after the editor has opened, so a permission check during the renewal would fail.
  // `saveAndRenew` hands `begin` the record it already has, and the next form must come from that.
  await company.reply('assets', 'checkPermission', { error: 'Busy.' });
  find('.asset-save-new').click();
  await expect.poll(() => value('[name=name]')).toBe('');
  expect(find('.toast').textContent).toBe('Asset saved');
  // The client is carried over, while the latitude belonged to the saved asset and is emptied. No
  // location was chosen, so it stays at 0 with no text.
  expect([find('.title').textContent, value('[name=latitude]'), ...whereabouts()]).toEqual([
    'Add New Asset',
    '',
    '701',
    'Harbour',
    '0',
    '',
  ]);
  find('[name=name]').value = 'Tank';
  find('.asset-save').click();
  await expect.poll(() => view.open.mock.calls.length).toBe(1);
  expect((await sent()).map(({ assetID }) => assetID)).toEqual(['0', '0']);
});

test('who has left an asset for another one keeps that one and its photo, whenever the first is saved', async () => {
  await company.reply('assets', 'saveAsset', { held: true });
  await editor.open(21);
  find('.asset-save-new').click();
  // The first save must be under way before its page is left, or there would be nothing to come
  // back late.
  await expect.poll(sent).toHaveLength(1);
  pages.open('dashboard', '<div class="page"></div>');
  const onSaved = vi.fn();
  await editor.openModal(21, 0, onSaved);
  await takePhoto();
  // The first save now ends with its form gone. It had no photo, so it must leave the newer
  // `cover` alone, and `saveAndRenew` must stop before `begin`, which would empty it.
  await company.release();
  await allHeard();
  find('.asset-save').click();
  await expect.poll(() => onSaved.mock.calls.length).toBe(1);
  expect(await company.requests('assets', 'addPhotoV2')).toHaveLength(1);
});

test('an asset whose photo is given up on still reaches the form, once', async () => {
  const onSaved = vi.fn();
  await editor.openModal(21, 0, onSaved);
  await takePhoto();
  await company.reply('assets', 'addPhotoV2', { error: 'Full' });
  find('.asset-save').click();
  await expect.poll(() => find('#attachment_submit_text')?.textContent).toBe('Full');
  find('.attachment-submit-cancel').click();
  // One popup is left, the editor itself. The asset exists by now, but its opener hears of it only
  // when this popup closes.
  await expect.poll(openPopups).toHaveLength(1);
  expect(onSaved).not.toHaveBeenCalled();
  find('#asset-detail-backbutton').click();
  await expect
    .poll(() => onSaved.mock.calls)
    .toEqual([[expect.objectContaining({ schemaID: 21 })]]);
});

test('people who pick an asset may make it', async () => {
  const picking = assetDetailListPage.openModal(21, { clientID: 702, locationID: 903 });
  await expect.poll(() => find('.link.asset-new')).toBeDefined();
  find('.link.asset-new').click();
  await expect.poll(() => find('.asset-location')?.value).toBe('3 Acacia Av Ryde West');
  // An editor opened from a picker has no "Save & New", as the picker waits for just one asset.
  expect([whereabouts()[1], find('.asset-save-new')]).toEqual(['Lena', undefined]);
  find('.asset-save').click();
  expect(await picking).toEqual({ schemaID: 21, assetID: expect.any(Number) });
  await expect.poll(openPopups).toEqual([]);
});

test('the position comes from the phone or from a map', async () => {
  const place = (): string[] =>
    ['latitude', 'longitude', 'altitude'].map((name) => value(`[name=${name}]`));
  const coords = { latitude: 1.5, longitude: 2.5, altitude: 3 };
  position.mockResolvedValue({ coords } as GeolocationPosition);
  const open = vi.spyOn(mapPicker, 'open').mockResolvedValue({ latitude: -4, longitude: 5 });
  await editor.open(21);
  find('.asset-map-edit').click();
  // The form had no position, so the map starts from the phone's 1.5 and 2.5. The map gives no
  // altitude, and the 3 is the phone's.
  await expect.poll(place).toEqual(['-4', '5', '3']);
  expect(open).toHaveBeenCalledExactlyOnceWith(1.5, 2.5);
  find('.asset-fetch-position').click();
  await expect.poll(place).toEqual(['1.5', '2.5', '3']);
});

test('a tap on the small map, and a drag of its marker, write the position down', async () => {
  const point = (lat: number, lng: number): object => ({ lat: () => lat, lng: () => lng });
  const heard: Record<string, (tap?: object) => void> = {};
  let marked: object;
  // Serves as both map and marker. They can share `heard` because the map listens for "click" and
  // the marker for "drag"; two listeners for one event would overwrite each other.
  class Piece {
    addListener(event: string, listener: () => void): void {
      heard[event] = listener;
    }
    setPosition(position: object): void {
      marked = position;
    }
    getPosition = (): object => marked;
  }
  Object.assign(window, { google: { maps: { Map: Piece, Marker: Piece } } });
  await editor.open(21, 3001);
  await expect.poll(() => Object.keys(heard)).toEqual(['drag', 'click']);
  heard.click?.({ latLng: point(7, 8) });
  expect([value('[name=latitude]'), value('[name=longitude]')]).toEqual(['7', '8']);
  marked = point(9, 10);
  heard.drag?.();
  // The drag event carries no place, so the editor has to ask the marker with `getPosition`. A
  // point on the map has no height, and the altitude becomes 0.
  expect([value('[name=latitude]'), value('[name=altitude]')]).toEqual(['9', '0']);
  // Left in place, it would make editors opened by later tests draw a map with these pieces.
  Reflect.deleteProperty(window, 'google');
});

// Each row overrides the column built below. A stored "C" that is no longer among the choices is
// added at the end, so that saving doesn't lose it.
test.each<[string, Partial<EditedColumn>, string[], string?]>([
  ['offers what is stored', { type: '5', value: 'C' }, ['A', 'B', 'C'], 'C'],
  ['marks nothing', { type: '5', value: '' }, ['A', 'B']],
  ['marks one', { type: '5', value: 'B' }, ['A', 'B'], 'B'],
  ['may be empty', { type: '5', value: '', enums: [] }, []],
])('a list of choices %s', (_name, column, offered, chosen) => {
  const enums = [{ value: 'A' }, { value: 'B' }];
  const host = document.createElement('div');
  host.innerHTML = assetDetailField({ title: '', column: 'x', type: '5', enums, ...column });
  const { options } = inside<HTMLSelectElement>(host, 'select');
  expect(Array.from(options, ({ text }) => text)).toEqual(offered);
  // Looks for the attribute, not at `select.value`: a browser shows the first option when none is
  // marked, which would hide that nothing was chosen. Rows without a fourth entry expect
  // undefined.
  expect(host.querySelector('[selected]')?.textContent).toBe(chosen);
});
