/*
 * Runs the asset field in a shown form, with clients, contacts and places in the device's tables,
 * a mocked register page and a sample company that answers requests. Each test clicks the search
 * button, lets the mocked list give asset 3001 or fail, and then reads the answers of the four
 * linked elements. The cases differ in what was answered before the click and in whom the asset
 * belongs to.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { myNS } from '../../../namespace';
import { find } from '../../../page-kit';
import { storeClientTables } from '../../../testing/client-tables';
import { sampleCompany, type TestCompany } from '../../../testing/company';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, settled, showForm, text } from '../../../testing/open-form';
import { flushPending } from '../../effects';
import { openForm } from '../../open-form';
import type { AnswerData, FormElement } from '../../types';

const site = element('formCRMLocation');
const client = element('formCRM', { locationElementID: site.id });
const serial = text('Serial number');
/**
 * Linked to the client, the place and the serial number, so one pick can change all three besides
 * its own answer.
 */
const item = element('formAssetItem', {
  question: 'Unit',
  schemaID: 21,
  connectedCRMElement: client.id,
  connectedLocationElement: site.id,
  objectRelationships: { serial: serial.id },
});

/**
 * Takes the place of the page that pickAsset opens. Its warning flag starts as true so that a test
 * can see it being put down.
 */
const register = {
  displayWarning: true,
  openModal: vi.fn(async (): Promise<object> => ({ schemaID: 21, assetID: 3001 })),
};
let company: TestCompany;
let page: HTMLElement;

beforeAll(async () => {
  freshDevice();
  myNS.session.companyID = 4120;
  await storeClientTables({
    client: [
      { id: 701, companyName: 'Harbour', primaryContact: 11, primaryAddressID: 902 },
      { id: 702, companyName: 'Rosewood', primaryContact: 12, primaryAddressID: 903 },
    ],
    contact: [
      { id: 11, clientID: 701, name: 'Grace' },
      { id: 12, clientID: 702, name: 'Lena' },
    ],
    location: [
      { id: 901, clientID: 701, address1: '14 Wharf Rd' },
      { id: 902, clientID: 701, address1: 'Head office' },
      { id: 903, clientID: 702, address1: '3 Acacia Av' },
    ],
  });
  Object.assign(window, { assetDetailListPage: register });
});
beforeEach(async () => {
  company = await sampleCompany();
  // Forgets the calls only; the function goes on giving asset 3001.
  register.openModal.mockClear();
  register.displayWarning = true;
});
afterEach(() => openForm.clear());
afterAll(close);

const open = async (...answers: AnswerData[]): Promise<void> => {
  page = await showForm([section([client, site, item, serial])], ...answers);
};
/**
 * A form that already has client 702 and that client's place 903.
 */
const rosewood = (): AnswerData[] => [
  answersTo(client, { 0: { clientID: 702, clientName: 'Rosewood' } }),
  answersTo(site, { 0: { id: 903, primaryAddress: '3 Acacia Av' } }),
];
const answered = ({ id }: FormElement): unknown => openForm.getValue(id, 0);
/**
 * Sets the server's reply before the click, then waits for the asset's id in the answer. That wait
 * tells nothing if the id is already 3001.
 */
const pick = async (asset: object): Promise<void> => {
  const body = { id: 3001, asset: { id: 3001, ...asset }, zoneValue: '' };
  await company.reply('assets', 'fetchAsset', { body });
  find(page, '.formAssetItem-search').click();
  flushPending();
  await vi.waitUntil(() => (answered(item) as { id?: number }).id === 3001);
};

test('an asset brings its client, its own place and its members into an empty form', async () => {
  await open();
  await pick({ name: 'Boiler', clientID: 701, locationID: 901, serial: 'RX-88120' });
  // Nothing was answered, so the list is opened for schema 21 without any narrowing.
  expect([register.openModal.mock.calls, register.displayWarning]).toEqual([[[21, {}]], false]);
  const [request] = await company.requests('assets', 'fetchAsset');
  // The schema in the request is the 0 that pickAsset passes, not the field's 21.
  expect(request?.fields).toMatchObject({ schemaID: '0', assetID: '3001' });
  expect(answered(item)).toEqual({ id: 3001, name: 'Boiler' });
  await expect.poll(() => answered(client)).toMatchObject({ clientID: 701, contactID: 11 });
  await settled();
  // The asset's own place 901 stands, although the client's primary address is 902.
  expect(answered(site)).toMatchObject({ id: 901, primaryAddress: '14 Wharf Rd' });
  expect(answered(serial)).toEqual({ text: 'RX-88120' });
});

test("another client's asset replaces the client; one of nobody leaves it", async () => {
  await open(...rosewood());
  // A clientID of 0 isn't a set id, so the client stays; the empty name is shown as a text made
  // from the id but stored as it is.
  await pick({ name: '', clientID: 0, locationID: 0 });
  expect(register.openModal).toHaveBeenCalledWith(21, { clientID: 702, locationID: 903 });
  expect(find<HTMLInputElement>(page, '.formAssetItem-text').value).toBe('Asset id#3001');
  expect(answered(item)).toEqual({ id: 3001, name: '' });
  await settled();
  expect(answered(client)).toMatchObject({ clientID: 702 });

  // Takes away the id of the first pick, or the wait in the next one would end at once.
  Object.assign(answered(item) as object, { id: 0 });
  await pick({ name: 'Boiler', clientID: 701, locationID: 901 });
  await expect.poll(() => answered(client)).toMatchObject({ clientID: 701 });
  // The place was answered before the pick, so the asset's 901 isn't used and the new client
  // brings its primary address 902.
  await expect.poll(() => answered(site)).toMatchObject({ id: 902 });
});

test('people who leave the list, or whose asset cannot be read, keep what they had', async () => {
  await open(...rosewood());
  // A rejection without a reason is how the list tells that people have left it. It holds for one
  // click; the next gives asset 3001 again.
  register.openModal.mockRejectedValueOnce(undefined);
  find(page, '.formAssetItem-search').click();
  flushPending();
  // A reply without an asset makes loadAsset give undefined, and pickAsset stops before it writes
  // anything.
  await company.reply('assets', 'fetchAsset', { body: {} });
  find(page, '.formAssetItem-search').click();
  flushPending();
  // Only the second click gets as far as a request, so one request is expected in all.
  await vi.waitUntil(async () => (await company.requests('assets')).length === 1);
  await vi.waitUntil(() => !document.querySelector('.preloader'));
  expect([answered(item), answered(client)]).toEqual([
    {},
    { clientID: 702, clientName: 'Rosewood' },
  ]);
});
