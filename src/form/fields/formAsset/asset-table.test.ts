/*
 * Drives a whole form in the page, from a client, place and zone down to the rows of an asset
 * table and a calculation that counts them. Each test starts from a newly shown form with client
 * 701, place 901 and zone Roof, and from a company whose server replies are set beforehand. Fields
 * act with a delay, so the helpers flush what is pending after an event, and what needs the server
 * is waited for. Answers are checked as well as rows, since the table keeps the two separately.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../../api';
import { close } from '../../../api/db/connection';
import { myNS, quillavenState } from '../../../namespace';
import { find } from '../../../page-kit';
import { codeScanner } from '../../../platform/code-scanner/code-scanner';
import { dialogs } from '../../../platform/dialogs';
import { allHeard } from '../../../testing/all-heard';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm, text } from '../../../testing/open-form';
import { flushPending } from '../../effects';
import { openForm } from '../../open-form';

freshDevice();

const client = element('formCRM');
const site = element('formCRMLocation');
const zone = element('formMultiple', { choiceType: 'dropdown', dataSource: '-1', value: {} });
const [name, fitted, old] = [text('Name'), text('Fitted'), text('Old', { visible: 0 })] as const;
const units = element(
  'formAsset',
  {
    question: 'Units',
    schemaID: 21,
    connectedCRMElement: client.id,
    connectedLocationElement: site.id,
    connectedZoneElement: zone.id,
    objectRelationships: { name: name.id, installed: fitted.id },
  },
  { children: [name, fitted, old] },
);
/**
 * The calculation names the table itself, so its result is the number of entries: 2 once assets 7
 * and 8 are in.
 */
const count = element('formCalculate', { calculation: `[${units.name}]`, decimalSpaces: 0 });

/**
 * Ids may be numbers or strings, and the table has to take 7 and '7' for the same asset. An
 * installed of 0 ends up as an empty field.
 */
const unit = (id: number | string, name = `Unit ${id}`, installed = 0) => ({ id, name, installed });
/**
 * Type '1' marks the installed column as a date, so its seconds become text before they reach a
 * field. The schema name turns up again in the question about replacing.
 */
const register = (...results: object[]) => ({
  body: { results, schema: { installed: { type: '1' } }, schemaName: 'Hot water units' },
});

let company: TestCompany;
let page: HTMLElement;
const confirm = vi.spyOn(dialogs, 'confirm');
const alert = vi.spyOn(dialogs, 'alert');

// The offline switch and the two dialog spies outlive a test, so they are set back here. One test
// goes offline and leaves it at that.
beforeEach(async () => {
  company = await sampleCompany();
  quillavenState.offlineMode = false;
  confirm.mockReset();
  alert.mockReset().mockResolvedValue();
  page = await showForm(
    [section([client, site, zone, units, count])],
    answersTo(client, { 0: { clientID: 701, clientName: 'Harbour Strata' } }),
    answersTo(site, { 0: { id: 901, primaryAddress: '14 Wharf Rd' } }),
    answersTo(zone, { 0: { 952: 'Roof', other: {} } }),
  );
});
// A page that a test has put on window would otherwise still be there for the next test.
afterEach(() => {
  openForm.clear();
  for (const page of ['assetDetailListPage', 'assetDetailEditPage'] as const) delete window[page];
});

afterAll(close);

interface Value {
  entries: Record<string, unknown>;
  inPdf: Record<string, unknown>;
}
const value = (): Value => openForm.getValue(units.id, 0) as Value;
/**
 * Entry keys such as 0_1 are not plain integers, so Object.values keeps the order in which the
 * rows were added.
 */
const listed = (): unknown[] => Object.values(value().entries);
const rows = (): HTMLElement[] => [
  ...page.querySelectorAll<HTMLElement>('.formAsset-tbody > [rc]'),
];
/** The texts in the columns of each row. */
const texts = (): string[][] =>
  rows().map((row) =>
    Array.from(row.querySelectorAll<HTMLInputElement>('.formText-input'), (input) => input.value),
  );
/**
 * Sends the event that a changed client, place or zone leads to, without going through those
 * fields. The action behind it waits 500 ms, which flushPending cuts short.
 */
const fetchAssets = (): void => {
  const container = find(page, '.formAsset-container');
  container.dispatchEvent(new CustomEvent('fetch-assets', { bubbles: true }));
  flushPending();
};
/**
 * Meant for a table that is still empty. The reply has to be set before the lookup starts, and the
 * wait ends at the first row, so rows from before would end it at once.
 */
async function list(...assets: object[]): Promise<void> {
  await company.reply('assets', 'fetchForForm', register(...assets));
  fetchAssets();
  await vi.waitUntil(() => rows().length > 0);
}
const tap = (button: string): void => {
  find(page, `.${button}`).click();
  flushPending();
};

test('a table lists the assets of the client, place and zone, each once, with readable dates', async () => {
  const prompt = 'Please select client / location';
  expect(find(page, '.formAsset-tbody').textContent?.trim()).toBe(prompt);
  // 7 and '7' are one asset, so three results make two rows. 1_700_000_000 is 22:13 on 14 November
  // in UTC, so the 15 Nov expected below needs a time zone well ahead of it.
  await list(unit(7, 'Boiler', 1_700_000_000), unit('7'), unit(8, 'Tank'));
  const [request] = await company.requests('assets', 'fetchForForm');
  const asked = { schemaID: '21', clientID: '701', locationID: '901', zone: 'Roof' };
  expect(request?.fields).toMatchObject(asked);
  expect(value()).toEqual({ entries: { '0_1': 7, '0_2': 8 }, inPdf: { '0_1': 1, '0_2': 1 } });
  expect(texts()).toEqual([
    ['Boiler', '15 Nov 2023', ''],
    ['Tank', '', ''],
  ]);
  flushPending();
  expect(openForm.getValue(count.id, 0)).toEqual({ text: 2 });
  // Old is the third child and has visible: 0. Its heading is hidden, yet its field still stands
  // in each row, which is why the texts above have an empty third column.
  const heads = page.querySelectorAll('.formAsset-container th');
  expect(heads[4]?.classList).toContain('object-hidden');
});

// The number is that of the button in 'Replace,Add', counted from 1, and 0 stands for a dialog
// left without a choice. Replace empties the table before duplicates are looked for, so 8 comes
// back together with 9. In the other two cases 8 is already known and only 9 joins 7 and 8.
test.each([
  ['Replace', 1, [8, 9]],
  ['Add', 2, [7, 8, 9]],
  ['no answer', 0, [7, 8, 9]],
])('%s makes of the old and the new assets %j: %j', async (_, button, expected) => {
  await list(unit(7), unit(8));
  confirm.mockResolvedValueOnce(button);
  await company.reply('assets', 'fetchForForm', register(unit('8'), unit(9)));
  fetchAssets();
  // After Replace the entry for 8 holds the string from the second reply, hence the conversion to
  // numbers.
  await expect.poll(() => listed().map(Number)).toEqual(expected);
  expect(confirm.mock.calls).toEqual([
    [
      'Replace existing data for asset type "Hot water units" for question "Units" with new selection, or Add new selection to existing data.',
      'Changing Data',
      'Replace,Add',
    ],
  ]);
  expect(rows()).toHaveLength(expected.length);
});

test('a register that has no answer asks for nothing to be replaced', async () => {
  await list(unit(7));
  await company.reply('assets', 'fetchForForm', { error: 'Closed for today.' });
  fetchAssets();
  // One of the two requests is that of list. The refused one has to be out before the form goes
  // offline, so that both ways of getting no answer are tried.
  await vi.waitUntil(async () => (await company.requests('assets')).length === 2);
  await allHeard();
  quillavenState.offlineMode = true;
  fetchAssets();
  await allHeard();
  expect([confirm.mock.calls, alert.mock.calls, listed()]).toEqual([[], [], [7]]);
});

test('the assets of a client who was chosen before come too late', async () => {
  await company.reply('assets', 'fetchForForm', { ...register(unit(1)), held: true });
  fetchAssets();
  // The held request must be out before the next reply is set, so that it really is the older one.
  // When it is released, the later lookup has aborted its signal: it adds no row and does not ask
  // about replacing asset 2.
  await vi.waitUntil(async () => (await company.requests('assets')).length === 1);
  await list(unit(2));
  await company.release();
  await allHeard();
  expect([listed(), confirm.mock.calls]).toEqual([[2], []]);
});

test('a new client, place or zone is looked up, and a cleared zone once', async () => {
  const asked = vi.fn();
  page.addEventListener('fetch-assets', asked);
  // The count is taken between the change and the flush. An event sent straight away, without the
  // delay, would therefore not be counted and the test would fail.
  const change = (node: Element): number => {
    node.dispatchEvent(new Event('change', { bubbles: true }));
    const before = asked.mock.calls.length;
    flushPending();
    return asked.mock.calls.length - before;
  };
  const zones = find<HTMLSelectElement>(page, `#formMultiple_${zone.id}_0`);
  expect(change(find(page, '.formCRM-obj'))).toBe(1);
  expect(change(find(page, '.formCRMLocation-obj'))).toBe(1);
  expect(change(zones)).toBe(1);
  // The first change uses up the clear mode on the list. The second finds just the text '-', which
  // counts as no answer, so 1 is followed by 0.
  zones.replaceChildren(new Option('-', 'clear', true, true));
  zones.dataset.assetClearMode = 'clear';
  expect([change(zones), change(zones)]).toEqual([1, 0]);
  await expect
    .poll(async () => (await company.requests('assets')).map(({ fields }) => fields.zone))
    .toContain('-');
});

test('people choose what the report prints, and find a row by what stands in it', async () => {
  await list(unit(7, 'Boiler'), unit(18, 'Tank'));
  const all = find<HTMLInputElement>(page, '.asset-pdf-in-row-all');
  tap('asset-pdf-in-row');
  expect([value().inPdf, all.checked]).toEqual([{ '0_1': 0, '0_2': 1 }, false]);
  // The box for all rows acts at once, so the marks can be read without a flush.
  all.click();
  expect(value().inPdf).toEqual({ '0_1': 1, '0_2': 1 });

  const filter = find<HTMLInputElement>(page, '.asset-quick-filter');
  const shownFor = (typed: string): boolean[] => {
    filter.value = typed;
    filter.dispatchEvent(new Event('input', { bubbles: true }));
    flushPending();
    return rows().map(({ hidden }) => !hidden);
  };
  // 'BOIL' finds a name in spite of its case, and '18' an id that stands in no field. 'on' is what
  // a tick box without a value of its own holds, so it would show both rows if boxes were
  // searched. The empty text is contained in any text and shows them all.
  expect(['BOIL', '18', 'on', ''].map(shownFor)).toEqual([
    [true, false],
    [false, true],
    [false, false],
    [true, true],
  ]);
  vi.spyOn(codeScanner, 'scan').mockResolvedValueOnce('18');
  tap('asset-scan-button');
  await expect.poll(() => filter.value).toBe('18');
  flushPending();
  expect(rows().map(({ hidden }) => hidden)).toEqual([true, false]);
});

const asset = { id: 3001, name: 'Hot water unit, flat 7' };

test("an asset that is brought in is the client's from then on", async () => {
  const openModal = vi.fn(async () => ({ schemaID: 21, assetID: 3001 }));
  Object.assign(window, { assetDetailListPage: { openModal } });
  tap('btn-add-existing-asset');
  await expect.poll(texts).toEqual([[asset.name, expect.any(String), '']]);
  expect(openModal).toHaveBeenCalledWith(21);
  const [saved] = await company.requests('assets', 'saveAsset');
  expect(saved?.fields.data).toEqual({ clientID: '701', clientLocationID: '901' });

  openModal.mockRejectedValueOnce(undefined);
  tap('btn-add-existing-asset');
  // The tap before this has already read client 701, because importExisting does so ahead of its
  // first await. With the client at 0 the next tap is refused before anything is awaited, so the
  // alert can be checked without polling.
  Object.assign(openForm.getValue(client.id, 0) as object, { clientID: 0 });
  tap('btn-add-existing-asset');
  const refusal = 'Please select a client before importing an asset.';
  expect(alert.mock.calls).toEqual([[refusal, 'Error']]);
  expect(listed()).toEqual([3001]);
});

test('a new asset begins where the form is, and gets a row whenever it is saved', async () => {
  myNS.session.companyID = 4120;
  await storeClientTables({
    client: [{ id: 701, companyName: '', primaryContactName: 'Grace Tan' }],
    location: [{ id: 901, clientID: 701, address1: '14 Wharf Rd', city: 'Sydney' }],
  });
  // Both zones belong to place 901. The form knows its zone by the text Roof, from which the
  // editor must get 952 and not 951.
  const zones = { companyID: 4120, listID: -1, id1: 901, id2: 0, deleted: 0 };
  await api.db.form.list.update([
    { ...zones, id: 951, value: 'Cellar' },
    { ...zones, id: 952, value: 'Roof' },
  ]);
  // One spy serves all three setters, so the calls also show their order: client, place, zone.
  const told = vi.fn();
  const openModal = vi.fn(async () => {});
  const editor = { openModal, setBillingname: told, setLocation: told, setZone: told };
  Object.assign(window, { assetDetailEditPage: editor });
  tap('btn-add-new-asset');
  await expect
    .poll(() => told.mock.calls)
    .toEqual([
      [701, 'Grace Tan'],
      [901, '14 Wharf Rd Sydney'],
      [952, 'Roof'],
    ]);
  // This has to be read after the tap, because createNew puts its own callback in place of the one
  // that was there.
  const { callback } = openForm.events.formAsset.newasset;
  expect(openModal).toHaveBeenCalledWith(21, 0, callback);
  await callback({ schemaID: 21, assetID: 3001 });
  // What is saved can carry its schema and id under other names, schemaId and data.id. Both forms
  // must lead to a row.
  await callback({ schemaId: 22, data: { id: 3002 } });
  expect(listed()).toEqual([3001, 3002]);
  expect(texts().map(([first]) => first)).toEqual([asset.name, 'Circulating pump']);
});

test('a new asset that is confirmed late gets no row in the next form of its kind', async () => {
  // This promise never settles, so createNew stays at openModal and the editor is not filled in.
  const openModal = vi.fn(async () => new Promise(() => {}));
  Object.assign(window, { assetDetailEditPage: { openModal } });
  tap('btn-add-new-asset');
  await expect.poll(() => openModal.mock.calls.length).toBe(1);
  const { callback } = openForm.events.formAsset.newasset;
  // The next form has the same elements, so the table's id cannot tell the two forms apart. The
  // callback goes by the signal of the form in which the button was tapped.
  page = await showForm([section([client, site, zone, units, count])]);
  await callback({ schemaID: 21, assetID: 3001 });
  expect(rows()).toEqual([]);
});
