/*
 * Types or scans codes into a barcode field and reads what becomes of its answer and of the fields
 * linked to it. Codes are looked up either in a table on the device or with the sample company's
 * server, depending on the link in the field's settings. Alerts, scanner and coordinates are
 * mocked, so each test decides what they give. The name starts empty and the suburb starts as
 * "kept", which tells an untouched field from one that was filled.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { transaction } from '../../../api/db/connection';
import { insertRows } from '../../../api/db/rows/change-rows';
import { table } from '../../../api/db/table-structure';
import { lookupTables } from '../../../api/lookup-tables';
import { geo } from '../../../api/network/geo';
import { myNS, quillavenState } from '../../../namespace';
import { find } from '../../../page-kit';
import { codeScanner } from '../../../platform/code-scanner/code-scanner';
import { dialogs } from '../../../platform/dialogs';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, settled, showForm, text } from '../../../testing/open-form';
import { openForm } from '../../open-form';

freshDevice();
myNS.session.companyID = 4120;
// The table's name starts with the company's id, while the settings below link to it as "Parts"
// alone.
await table.create.promise('4120_Parts', [{ name: 'code' }, { name: 'name' }]);
const valve = { id: 1, code: 'V25', name: 'Ball valve' };
await transaction((tx) => insertRows(tx, '4120_Parts', [valve]));

const name = text('Name');
const suburb = text('Suburb');
let company: TestCompany;
let code = element('formBarcode');
let page: HTMLElement;
const alert = vi.spyOn(dialogs, 'alert');

/**
 * Makes a new element each time, so code.id is known only after this has run. The given settings
 * override the link '0', which stands for a field without a table here.
 */
async function open(content: object = {}): Promise<void> {
  code = element('formBarcode', { question: 'Meter', dbLinkID: '0', ...content });
  const kept = answersTo(suburb, { 0: { text: 'kept' } });
  page = await showForm([section([code, name, suburb])], kept);
}

const input = (): HTMLInputElement => find(page, '.formBarcode-value');
const textOf = (id: unknown): unknown =>
  (openForm.getValue(String(id), 0) as { text: unknown }).text;
/**
 * Sets the input's value and calls setData directly, as no event is fired by assigning a value.
 */
const enter = (typed: string): void => {
  input().value = typed;
  openForm.objects.formBarcode.setData(input());
};

beforeEach(async () => {
  company = await sampleCompany();
  quillavenState.offlineMode = false;
  // Drops earlier calls and behaviour, then lets the alert resolve so that code waiting for it can
  // go on.
  alert.mockReset().mockResolvedValue();
  // Without coordinates unless a test gives some.
  vi.spyOn(geo.getCoords, 'promise').mockResolvedValue(undefined);
});
afterEach(() => openForm.clear());

test('a scanned code is stored with where that was', async () => {
  vi.mocked(geo.getCoords.promise).mockResolvedValue({ lat: -33.8, lng: 151.2 });
  await open();
  vi.spyOn(codeScanner, 'scan').mockResolvedValueOnce('MTR-0042');
  find(page, '.scan-button').click();
  await expect.poll(() => textOf(code.id)).toBe('MTR-0042');
  expect(input().value).toBe('MTR-0042');

  expect(openForm.getValue(code.id, 0)).toMatchObject({ text: 'MTR-0042', lat: -33.8, lng: 151.2 });
  expect(find(page, '.formBarcode-details').textContent).toBe('Lat: -33.8 Lng: 151.2');
});

test('a refused camera is told in words, and one that is left changes nothing', async () => {
  await open();
  // The two outcomes of a scan differ: an error has its message shown, while undefined means that
  // people left the camera.
  const scan = vi.spyOn(codeScanner, 'scan').mockRejectedValueOnce(new Error('No camera.'));
  find(page, '.scan-button').click();
  await expect.poll(() => alert.mock.lastCall).toEqual(['No camera.']);
  scan.mockResolvedValueOnce(undefined);
  find(page, '.scan-button').click();
  await expect.poll(() => scan.mock.calls.length).toBe(2);
  // The answer is still empty and the alert count is still the 1 from the refused camera.
  expect([textOf(code.id), alert.mock.calls.length]).toEqual(['', 1]);
});

/**
 * NAME finds the column called name, so case doesn't matter. The table has no column called shelf,
 * which is why the suburb stays "kept".
 */
const materials = {
  dbLinkID: 'Parts',
  dbLinkSearch: 'code',
  dbLinkHeaders: { NAME: name.id, shelf: suburb.id },
};
const postcodes = {
  dbLinkID: 'Postcodes',
  dbLinkSearch: 'postcode',
  dbLinkHeaders: { suburb: suburb.id },
};

// Each row gives the link, the typed code, the expected name and suburb, and the first words of
// the alert, if any. V25 fills "Ball valve"; V99 matches nothing; searching by the column "gone",
// which the table lacks, gives "Failed".
test.each([
  ['on the device', materials, 'V25', ['Ball valve', 'kept'], undefined],
  ['on the device', materials, 'V99', ['', 'kept'], 'No entry matching V99'],
  ['on the device', { ...materials, dbLinkSearch: 'gone' }, 'V25', ['', 'kept'], 'Failed'],
  ['with the server', postcodes, '2041', ['', 'Balmain'], undefined],
  ['with the server', postcodes, '9999', ['', 'kept'], 'No entry matching 9999'],
])('a table %s fills other fields: %o, %s', async (_where, link, typed, filled, told) => {
  await open(link);
  enter(typed);
  await expect
    .poll(() => [[textOf(name.id), textOf(suburb.id)], alert.mock.lastCall?.[0]])
    .toEqual([filled, told]);
});

test('off line the code is kept, and an empty one asks nobody', async () => {
  await open(postcodes);
  quillavenState.offlineMode = true;
  enter('2041');
  expect(textOf(code.id)).toBe('2041');
  expect(alert.mock.calls).toEqual([
    ['This function requires you to be logged into online mode.', 'Error', 'Ok'],
  ]);
  // Back on line before the code is emptied, so that the lack of requests comes from the empty
  // code and not from the mode.
  quillavenState.offlineMode = false;
  enter('');
  await settled();
  expect([textOf(code.id), await company.requests('request', 'fetchV2')]).toEqual(['', []]);
});

test('an answer to an earlier code fills nothing', async () => {
  await open(postcodes);
  // The reply to the first code is held back until release, so it arrives after the second one has
  // been answered.
  await company.reply('request', 'fetchV2', {
    held: true,
    body: { success: { [suburb.id]: 'Earlier' } },
  });
  enter('2041');
  // Waits until the first request is out, or the held reply might go to the second code.
  await expect.poll(() => company.requests('request', 'fetchV2')).toHaveLength(1);
  enter('2077');
  await expect.poll(() => textOf(suburb.id)).toBe('Hornsby');
  await company.release();
  // Gives the late reply time to do harm before the suburb is read once more.
  await settled();
  expect(textOf(suburb.id)).toBe('Hornsby');
});

test('in a list of assets there is room for the code alone', async () => {
  const asset = element('formAsset', {}, { children: [code] });
  openForm.formFlat = { ...openForm.formFlat, [asset.id]: asset };
  // Makes the asset list the parent of the code field; drawing leaves out the scan button on that
  // account, and emptying the map below brings it back.
  openForm.formSubheaders = { ...openForm.formSubheaders, [code.id]: asset.id };
  const { formObjectElement } = await import('../../page/draw');
  expect(formObjectElement(code, '0_1')).not.toContain('scan-button');
  openForm.formSubheaders = {};
  expect(formObjectElement(code, '0_1')).toContain('scan-button');
});

test('a code that fills itself in is looked up a few times, not for ever', async () => {
  await open(materials);
  // Links the code column to the code field itself, so that each result sets off another lookup.
  // It is set after opening because the element's id is new.
  code.content.dbLinkHeaders = { code: code.id };
  const look = vi.spyOn(lookupTables, 'fetch');
  const times = (): number => look.mock.calls.length;
  enter('V25');
  // The chain ends at four lookups, and the count taken again after things have settled shows that
  // no fifth follows.
  await expect.poll(times).toBe(4);
  await settled();
  expect(times()).toBe(4);
});
