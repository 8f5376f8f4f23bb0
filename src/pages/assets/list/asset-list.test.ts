/*
 * Drives the list of asset types and the list of assets through the real page: the tests tap and
 * type in the document, then check the rows shown and the requests that reached a sample company.
 * Scanner, dialogs and position are spied on, so a test decides what they give. Replies are set
 * before the step that asks for them. Each test starts with a new company and no remembered types,
 * and leaves no popup behind.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { asset as scanner } from '../../../api/asset';
import { geo } from '../../../api/network/geo';
import { myNS } from '../../../namespace';
import { activePage, openPopups, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { allHeard } from '../../../testing/all-heard';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { assetSchemaListPage } from '../types/assetSchemaListPage';
import { assetDetailListPage } from './assetDetailListPage';

/**
 * clearAllMocks after each test empties the calls but keeps this implementation, so no real alert
 * opens.
 */
const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
const confirm = vi.spyOn(dialogs, 'confirm');
const scan = vi.spyOn(scanner, 'scanAssetPromise');
/**
 * Put on window in beforeAll, it records which asset a tap would open.
 */
const view = { open: vi.fn() };
let company: TestCompany;

beforeAll(() => {
  freshDevice();
  Object.assign(myNS.session, { companyID: 4120, userID: 31 });
  Object.assign(myNS.settings, { username: 'sam', password: 'spanner' });
  Object.assign(window, { assetDetailViewPage: view });
});
beforeEach(async () => {
  company = await sampleCompany();
  // Columns and choices are remembered here; without the reset a test would get those of the one
  // before and ask the server for nothing.
  assetSchemaListPage.data = {};
});
afterEach(() => {
  for (const popup of openPopups()) popup.close();
  // An empty page takes the place of the last list, so its rows aren't counted by the next test.
  pages.open('dashboard', '<div class="page"></div>');
  vi.clearAllMocks();
});

/**
 * The last match counts when several are in the document. Without a match this is undefined in
 * spite of the cast, so a click on it throws.
 */
const find = <Type extends HTMLElement>(selector: string): Type =>
  [...document.querySelectorAll<Type>(selector)].at(-1) as Type;
const rows = (): string[] =>
  [...document.querySelectorAll('.asset-row')].map(({ textContent }) => textContent.trim());
const lines = (): string[] =>
  [...document.querySelectorAll('.asset-row .item-text')].map(({ textContent }) => textContent);
const asked = async (): Promise<Record<string, unknown>[]> =>
  (await company.requests('assets', 'fetchByPage')).map(({ fields }) => fields);
const answer = (...results: object[]): Promise<void> =>
  company.reply('assets', 'fetchByPage', { body: { results } });
const type = (text: string): void => {
  const search = find<HTMLInputElement>('.asset-search input');
  search.value = text;
  search.dispatchEvent(new Event('input', { bubbles: true }));
};

test('types come by their ids, and each leads to its assets', async () => {
  const schemas = { a: { id: 12, title: 'Lifts' }, b: { id: 3, title: 'Taps <i>' } };
  await company.reply('assets', 'fetchSchemas', { body: { schemas, cols: { 3: {} }, enums: {} } });
  await assetSchemaListPage.open();
  const titles = [...document.querySelectorAll('#asset-schema-list li')].map((row) =>
    row.textContent.trim(),
  );
  // Id 3 comes before 12 although the server sent 12 first, and the markup in a title is shown as
  // plain text.
  expect(titles).toEqual(['Scan barcode', 'Taps <i>', 'Lifts']);
  Object.assign(window, { assetDetailListPage });
  find('[data-id="3"]').click();
  await expect.poll(() => find('.title').textContent).toBe('Taps <i>');
  // The columns for type 3 came with the first answer, so opening its assets asks for no schemas
  // again.
  expect(await company.requests('assets', 'fetchSchemas')).toHaveLength(1);
});

test('a double tap scans once, and the asset is shown', async () => {
  await assetSchemaListPage.open();
  // Had the second tap scanned as well, it would have used up the rejection that is meant for the
  // third.
  scan.mockResolvedValueOnce('3002').mockRejectedValueOnce(new Error('No camera'));
  find('.asset-scan').click();
  find('.asset-scan').click();
  await expect.poll(() => view.open.mock.calls).toEqual([[0, '3002']]);
  expect(scan).toHaveBeenCalledOnce();
  find('.asset-scan').click();
  await expect.poll(() => alert.mock.calls).toEqual([['No camera']]);
});

test("the server's columns are asked for once, and kept when it can't be reached", async () => {
  expect(Object.keys((await assetSchemaListPage.getColumns(21)) ?? {})).toEqual(['211', '212']);
  // Type 22 is served from the answer that was fetched for type 21, hence the single request
  // below.
  expect(await assetSchemaListPage.getEnums(22)).toEqual({
    221: [{ value: 'Good' }, { value: 'Worn' }, { value: 'Replace' }],
  });
  expect(await company.requests('assets', 'fetchSchemas')).toHaveLength(1);
  await company.reply('assets', 'fetchSchemas', { body: { error: 'Closed' } });
  // Type 99 isn't among the remembered ones, so the server is asked; its failure reaches the
  // caller and leaves the columns of type 21 in place.
  await expect(assetSchemaListPage.getColumns(99)).rejects.toBeDefined();
  expect(assetSchemaListPage.data.cols).toHaveProperty('21');
});

// Two columns share the title "Colour"; the row has one line for it, with the value of the later
// column.
test('a row tells what the register knows of an asset', async () => {
  const cols = {
    1: { title: 'Colour', column: 'old', type: '0' },
    2: { title: 'Colour', column: 'new', type: '0' },
    3: { title: 'Fitted', column: 'fitted', type: '1' },
  };
  const place = { address1: '1 Quay St', address2: '', city: 'Sydney', postcode: 2000 };
  const one = { ...place, id: 5, schemaID: 3, number: 'A5', name: '<i>Tap', companyName: 'Acme' };
  await company.reply('assets', 'fetchSchemas', { body: { schemas: {}, cols: { 3: cols } } });
  await answer(
    {
      ...one,
      zoneValue: 'Roof',
      old: 'red',
      new: 'blue',
      fitted: 1_709_607_720,
      __distance: 0.004,
    },
    { id: 6, __distance: 0.006 },
    { id: 7, __distance: '2' },
  );
  await assetDetailListPage.open(3, 'Taps');
  // The first nine lines belong to asset 5. Its empty address2 leaves no gap in the location, and
  // 1709607720 is read as seconds, which fall on 5 March 2024.
  await expect
    .poll(() => lines().slice(0, 9))
    .toEqual([
      'Register ID: 5',
      'Asset ID: A5',
      'Name: <i>Tap',
      'Client: Acme',
      'Location: 1 Quay St Sydney 2000',
      'Zone: Roof',
      'Colour: blue',
      'Fitted: 05th Mar 2024',
      'Distance: Close (<10m)',
    ]);
  // To two decimals 0.004 is 0.00 and reads as close, while 0.006 is 0.01 and is given in
  // kilometres. A distance sent as text is formatted too.
  expect(lines().filter((line) => line.startsWith('Distance'))).toEqual([
    'Distance: Close (<10m)',
    'Distance: 0.01km',
    'Distance: 2.00km',
  ]);
  // find takes the last row, so the asset opened is 7, with its id as text.
  find('.asset-row').click();
  expect(view.open).toHaveBeenCalledExactlyOnceWith(3, '7');
});

test('the list is searched by typing, by a code and by what is near', async () => {
  await assetDetailListPage.open(21, 'Hot water units');
  await expect.poll(rows).toHaveLength(1);
  // Three quick inputs lead to one request, for the trimmed "None".
  for (const text of ['N', 'No', 'None ']) type(text);
  await expect.poll(() => find('.searchbar-not-found').checkVisibility()).toBe(true);
  scan.mockResolvedValueOnce('3001');
  find('.asset-scan').click();
  await expect.poll(rows).toHaveLength(1);

  const coords = { latitude: -33.8, longitude: 151.1 };
  const fix = { coords } as GeolocationPosition;
  const position = vi.spyOn(geo.getFullCoordinates, 'promise').mockResolvedValue(fix);
  find('.asset-near-me').click();
  await expect.poll(() => lines().at(-1)).toMatch(/^Distance: \d+\.\d\dkm$/);
  find('.asset-near-me').click();
  await expect.poll(() => lines().at(-1)).not.toContain('Distance');
  // Somebody who has thought better of it gets no list by a late position.
  let arrive = (_fix: GeolocationPosition): void => {};
  // Holds the position back until arrive is called, so that the second tap comes while the first
  // still waits.
  position.mockReturnValue(
    new Promise((resolve) => {
      arrive = resolve;
    }),
  );
  find('.asset-near-me').click();
  find('.asset-near-me').click();
  arrive(fix);
  // Waits before counting, so that a list wrongly fetched by the late position would be among the
  // requests.
  await allHeard();
  const requests = await asked();
  // In order: opening, typing, scanning, near me on, near me off, and the double tap, which adds
  // one plain list. The scanned code stays the query throughout.
  expect(requests.map(({ query }) => query)).toEqual(['', 'None', '3001', '3001', '3001', '3001']);
  expect(requests.map(({ extra }) => Boolean((extra as { latlng?: object })?.latlng))).toEqual([
    false,
    false,
    false,
    true,
    false,
    false,
  ]);
});

test('fifty assets come at a time', async () => {
  // The two answers are used in turn: a full page of ids 0 to 49, then a single asset, which ends
  // the list.
  await answer(...Array.from({ length: 50 }, (_, id) => ({ id })));
  await answer({ id: 50 });
  await assetDetailListPage.open(21, 'Hot water units');
  await expect.poll(rows).toHaveLength(50);
  // This does check the spinner, because find gives undefined when nothing matches.
  expect(find('.list-end .spinner')).toBeDefined();
  find('.list-end').scrollIntoView();
  await expect.poll(rows).toHaveLength(51);
  expect(find('.list-end').childElementCount).toBe(0);
  expect((await asked()).map(({ page, amount }) => [page, amount])).toEqual([
    ['0', '50'],
    ['1', '50'],
  ]);
});

test('a picker hands over what people choose, once they agree', async () => {
  const picking = assetDetailListPage.openModal(21, { clientID: 701, locationID: 0, zone: '' });
  await expect.poll(rows).toHaveLength(1);
  // The location 0 and the empty zone are left out of the filter.
  expect((await asked())[0]?.extra).toEqual({ clientID: '701' });
  // The first answer, 2, declines and keeps the picker open; the second, 1, agrees.
  confirm.mockResolvedValueOnce(2).mockResolvedValueOnce(1);
  find('.asset-row').click();
  // Without this wait the popup would be counted before the refusal had been dealt with, and the
  // check would prove nothing.
  await vi.waitUntil(() => confirm.mock.settledResults.length === 1);
  expect(openPopups()).toHaveLength(1);
  find('.asset-row').click();
  expect(await picking).toEqual({ schemaID: '21', assetID: '3001' });
  expect([openPopups(), view.open.mock.calls]).toEqual([[], []]);

  const unasked = assetDetailListPage.openModal(21);
  // With the warning off a tap hands the asset over at once, so confirm stays at its two earlier
  // calls.
  assetDetailListPage.displayWarning = false;
  await expect.poll(rows).toHaveLength(1);
  find('.asset-row').click();
  expect(await unasked).toMatchObject({ assetID: '3001' });
  expect(confirm).toHaveBeenCalledTimes(2);
});

// Only one picker lives at a time: opening another rejects the one before with undefined, as going
// back does. Callers can thus tell leaving from a failure, which rejects with a reason.
test('who leaves a picker, taps twice or has no line gets no asset', async () => {
  const first = assetDetailListPage.openModal(21);
  const second = assetDetailListPage.openModal(21);
  await expect(first).rejects.toBeUndefined();
  await expect.poll(rows).toHaveLength(1);
  const third = assetDetailListPage.openModal(21);
  await expect(second).rejects.toBeUndefined();
  await expect.poll(() => openPopups().length).toBe(1);
  find('.popup .back').click();
  await expect(third).rejects.toBeUndefined();

  await company.reply('assets', 'fetchSchemas', { body: { error: 'Closed' } });
  await expect(assetDetailListPage.openModal(99)).rejects.toMatchObject({ msg: 'Closed' });
  const before = activePage();
  // The earlier reply served the request of openModal, so the failure is set up anew for open.
  await company.reply('assets', 'fetchSchemas', { body: { error: 'Closed' } });
  await assetDetailListPage.open(99, 'Nothing');
  // Unlike openModal, open doesn't reject when the columns can't be had; the page that was active
  // stays.
  expect([openPopups(), activePage()?.element]).toEqual([[], before?.element]);
});
