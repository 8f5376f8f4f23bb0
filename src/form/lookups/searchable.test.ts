/*
 * Drives lookup fields in a form opened in the browser and compares what the list offers, what the
 * inputs show and what the form's store holds. The tables are filled once before the first test,
 * while each test builds its own fields and opens its own form. A search goes through the
 * `Searchable` of an input, and a click on a listed row reaches it again through the handler on
 * the document. A single row is in the inputs as soon as the click returns; whatever needs another
 * query comes later and is polled. Server answers can be held back so that they arrive after a
 * newer action.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { close } from '../../api/db/connection';
import { tableDescriptions } from '../../api/db/table-descriptions';
import { table } from '../../api/db/table-structure';
import { lookupTables } from '../../api/lookup-tables';
import { storeRows } from '../../api/lookup-tables/row-download';
import { myNS, quillavenState } from '../../namespace';
import { sampleCompany, type TestCompany } from '../../testing/company';
import { freshDevice } from '../../testing/device';
import {
  answersTo,
  element,
  entries,
  section,
  settled,
  showForm,
  text,
} from '../../testing/open-form';
import { openForm } from '../open-form';
import type { FormElement, RepeatIndex } from '../types';
import { Searchable } from './searchable';

let company: TestCompany;

/**
 * Keeps each row twice: its plain values as columns, which filters and groups compare, and the
 * whole record as JSON in `__data`, which the typed text is matched against and `recordOf` parses.
 * Ids count from 1, so the part without a name gets 3.
 */
async function storeTable(name: string, rows: Record<string, unknown>[]): Promise<void> {
  const stored = lookupTables.__getName(name);
  // The first row alone decides the columns, so later rows need the same keys. `items` is a list
  // and stays inside the record.
  const columns = Object.keys(rows[0] ?? {}).filter((column) => column !== 'items');
  await table.create.promise(
    stored,
    [...columns, '__data'].map((column) => ({ name: column })),
  );
  await storeRows(
    stored,
    rows.map(({ items, ...row }, index) => {
      // Without `items` the key is undefined here, and `JSON.stringify` leaves it out.
      const record = { id: index + 1, ...row, items };
      return { id: index + 1, deleted: 0, ...row, __data: JSON.stringify(record) };
    }),
  );
}

beforeAll(async () => {
  freshDevice();
  company = await sampleCompany();
  myNS.session.companyID = 4120;
  await storeTable('Parts', [
    { name: 'Ball valve', price: 38.5, supplier: 'Volta' },
    { name: 'Gate valve', price: 0, supplier: 'Volta' },
    { name: '', price: 7, supplier: 'Tidewell' },
    { name: 'Pump', price: 410, supplier: 'Tidewell' },
  ]);
  await storeTable('Suppliers', [
    { name: 'Tidewell', phone: '111', best: 'Ball valve' },
    { name: 'Volta', phone: '222', best: 'Pump' },
  ]);
  // Pipe is no row of Parts and Pump has no count: one leaves a follow-up lookup without a result,
  // the other a target without a value.
  const items = [{ part: 'Ball valve', count: 2 }, { part: 'Pipe', count: 0 }, { part: 'Pump' }];
  await storeTable('Kits', [{ name: 'Heater', items }]);
  // Type "9" makes `dataFetchService` ask the server, so this table needs a description but no
  // rows on the device.
  await tableDescriptions.write({ id: 604, name: 'Postcodes', schema: '{}', type: '9' });
});
afterEach(() => {
  // The flag is global and one test leaves it on; the test after that one needs the server again.
  quillavenState.offlineMode = false;
  vi.restoreAllMocks();
});
afterAll(close);

const fill = ({ id }: FormElement, entry: string): object => ({ objectid: id, entry });
const lookup = (lookupTable: string, filled: object[], more: object = {}): FormElement =>
  text(lookupTable, { lookupTable, lookupSettings: { ...filled }, ...more });

const input = ({ id }: FormElement, index: RepeatIndex = 0): HTMLInputElement =>
  document.getElementById(`formText_${id}_${index}`) as HTMLInputElement;
const shown = (...fields: FormElement[]): string[] => fields.map((field) => input(field).value);
/**
 * Maps each repeat index to its stored text: a field outside any row gives `{ 0: '7' }`, one in a
 * table `{ '0_1': '7', '0_2': '410' }`.
 */
const stored = ({ id }: FormElement): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(openForm.storeData[id] ?? {}).map(([index, { value }]) => [
      index,
      (value as { text?: unknown }).text,
    ]),
  );
const box = (): HTMLElement => document.getElementById('searchable_main') as HTMLElement;
/**
 * Messages such as "No entries found." match this selector too, so they appear in `listed()`.
 */
const rows = (): HTMLElement[] => [...box().querySelectorAll<HTMLElement>('.lookup-li')];
const listed = (): string[] =>
  rows().map((row) => String(row.textContent).replace(/\s+/g, ' ').trim());

const search = (field: FormElement, typed = ''): Promise<void> =>
  Searchable.factory(input(field)).search(typed);

/** Has the server's next answer wait until the test releases it; settles once it has been asked. */
async function askHeld<Found>(ask: () => Found): Promise<{ answer: Found }> {
  const asked = async (): Promise<number> => (await company.requests('db', 'searchV2')).length;
  await company.reply('db', 'searchV2', { held: true });
  const before = await asked();
  // Not awaited, since the answer can't come before the test calls `release`.
  const answer = ask();
  await vi.waitUntil(async () => (await asked()) > before);
  // The promise is wrapped in an object because an async function that returns a bare promise
  // waits for it, and would then hang until the release.
  return { answer };
}

/**
 * Searches for the empty text to list everything, then takes the first row whose whole text holds
 * the title. The lines below a title count as well, so a supplier's name can pick a part.
 */
async function pick(field: FormElement, title: string): Promise<void> {
  await search(field);
  const row = rows().find(({ textContent }) => textContent?.includes(title));
  if (!row) throw new Error(`${title} isn't among ${listed()}`);
  row.querySelector('button')?.click();
}

test('rows are listed as people type; the one that they tap fills the form', async () => {
  const price = text('Price');
  const part = lookup('Parts', [fill(price, 'price')], {
    lookupDisplay: { items: { 1: { name: 'From', dbcol: 'supplier' } } },
  });
  await showForm([section([part, price])]);
  await userEvent.type(input(part), 'valve');
  await expect.poll(listed).toEqual(['Ball valve From Volta', 'Gate valve From Volta']);
  await userEvent.type(input(part), 's');
  await expect.poll(listed).toEqual(['No entries found.']);
  // A message has no entry behind it, so `click` returns before it closes the list.
  rows()[0]?.click();
  expect(box().hidden).toBe(false);
  await userEvent.tab();
  expect(box().hidden).toBe(true);

  await pick(part, 'Ball valve');
  expect([...shown(part, price), box().hidden]).toEqual(['Ball valve', '38.5', true]);
  await expect.poll(() => stored(price)).toEqual({ 0: '38.5' });
  // The first row from Tidewell has an empty name. `#writeTitle` skips empty titles, so the field
  // keeps "Ball valve" while the price becomes 7.
  await pick(part, 'Tidewell');
  expect(shown(part, price)).toEqual(['Ball valve', '7']);
  // A price of 0 leaves the field empty here, unlike a 0 written through `repeat`, which is kept
  // as "0".
  await pick(part, 'Gate valve');
  expect(shown(part, price)).toEqual(['Gate valve', '']);
});

test('the list stands above the keyboard, wherever its field is', async () => {
  const part = lookup('Parts', []);
  // Twenty fields come first, so that the lookup starts out below the visible part of a frame 320
  // pixels high.
  const page = await showForm([section([...Array.from({ length: 20 }, () => text('?')), part])]);
  const content = page.querySelector('#formPage_content') ?? page;
  Object.assign((content as HTMLElement).style, { height: '320px', overflow: 'auto' });
  await search(part);
  const [field, list, frame] = [input(part), box(), content].map((each) =>
    each.getBoundingClientRect(),
  ) as [DOMRect, DOMRect, DOMRect];
  expect(list.top).toBeCloseTo(field.bottom, 0);
  expect(list.bottom).toBeLessThanOrEqual(frame.bottom);
  expect(field.top).toBeGreaterThanOrEqual(frame.top);

  // On its side a phone has no room for both.
  (content as HTMLElement).style.height = '120px';
  // Changing an element's height fires no resize event on the window, so the test sends one.
  window.dispatchEvent(new Event('resize'));
  expect(input(part).getBoundingClientRect().top).toBeGreaterThanOrEqual(frame.top);
});

test('one choice runs through lookups that fill each other, once through each', async () => {
  const [phone, supplier, part] = [text('Phone'), text('Supplier'), text('Part')] as const;
  // The two lookups name each other as targets, so their settings can only be added once both
  // fields exist.
  Object.assign(part.content, {
    lookupTable: 'Parts',
    lookupSettings: [fill(supplier, 'supplier')],
  });
  Object.assign(supplier.content, {
    lookupTable: 'Suppliers',
    lookupSettings: [fill(phone, 'phone'), fill(part, 'best')],
  });
  await showForm([section([part, supplier, phone])]);
  // Gate valve writes Volta, Volta writes 222 and Pump, and Pump lands in the field where the
  // choice began. That lookup already carries the mark, so it doesn't go on to Pump's own
  // supplier, Tidewell.
  await pick(part, 'Gate valve');
  await expect.poll(() => shown(supplier, phone, part)).toEqual(['Volta', '222', 'Pump']);
  // Checked again once everything is quiet, as a chain that went on would pass through the
  // expected values and then change them.
  await settled();
  expect(shown(supplier, phone, part)).toEqual(['Volta', '222', 'Pump']);
});

test.each([
  ['a table', 'formRow', {}, { '0_1': 'Ball valve', '0_2': 'Pipe', '0_3': 'Pump' }],
  ['a block', 'formRepeatable', {}, { '0_1': 'Ball valve', '0_2': 'Pipe', '0_3': 'Pump' }],
  ['no block that takes no entries', 'formRepeatable', { disableNewRow: true }, { '0_1': 'Old' }],
])('a list inside a row fills %s', async (_what, kind, settings, expected) => {
  const [count, price] = [text('Count'), text('Price')] as const;
  const part = lookup('Parts', [fill(price, 'price')]);
  const children = [part, count, price];
  const container = element(kind, { value: 'Parts', ...settings }, { children });
  const repeat = [fill(part, 'part'), fill(count, 'count')];
  const kit = lookup('Kits', [{ objectid: container.id, entry: 'items', repeat }]);
  // The entry that is already there shows whether filling replaces it, or leaves it alone where no
  // entries may be added.
  await showForm(
    [section([kit, container])],
    answersTo(container, { 0: entries('0_1') }),
    answersTo(part, { '0_1': { text: 'Old' } }),
    answersTo(count, { '0_1': { text: '1' } }),
  );
  await pick(kit, 'Heater');
  await expect.poll(() => stored(part)).toEqual(expected);
  if ('disableNewRow' in settings) return;
  expect(stored(count)).toEqual({ '0_1': '2', '0_2': '0', '0_3': '' });
  // Each part written into a row starts its own lookup under the same mark. Marks are kept per
  // field and repeat index, so all three rows may search; Pipe finds nothing and its price stays
  // empty.
  await expect.poll(() => stored(price)).toEqual({ '0_1': '38.5', '0_2': '', '0_3': '410' });
});

test('a group fills a table with all of its rows, or names itself alone', async () => {
  const [part, price] = [text('Part'), text('Price')] as const;
  const parts = element('formRow', { value: 'Parts' }, { children: [part, price] });
  const supplier = lookup('Parts', [fill(part, 'name'), fill(price, 'price')], {
    lookupDisplay: { main: 'supplier' },
    lookupSettingsGroupBy: { 1: { dbcol: 'supplier' } },
    lookupSettingsMultiRow: true,
  });
  const fields = [section([supplier, parts])];
  await showForm(fields);
  await search(supplier);
  expect(listed()).toEqual(['Tidewell', 'Volta']);
  await pick(supplier, 'Tidewell');
  await expect.poll(() => stored(price)).toEqual({ '0_1': '7', '0_2': '410' });
  await pick(supplier, 'Volta');
  await expect.poll(() => stored(part)).toEqual({ '0_1': 'Ball valve', '0_2': 'Gate valve' });
  expect(shown(supplier)).toEqual(['Volta']);

  // `multiRow` is read once, when a `Searchable` is constructed, so the form is opened again after
  // the change.
  supplier.content.lookupSettingsMultiRow = false;
  await showForm(fields);
  await pick(supplier, 'Volta');
  // Without the setting `#writeGroup` stops after the title, and the table gets no entries.
  expect([shown(supplier), stored(part)]).toEqual([['Volta'], {}]);
});

test('what something else has written finds its row; an empty text finds one only among some', async () => {
  const price = text('Price');
  const part = lookup('Parts', [fill(price, 'price')]);
  const supplier = text('Supplier');
  await showForm([section([part, price, supplier])]);
  const first = (typed: string): Promise<void> =>
    Searchable.factory(input(part)).firstResult(typed);
  await first('pump');
  expect(shown(part, price)).toEqual(['Pump', '410']);
  // With no filter an empty text would match all rows, so `firstResult` returns before it asks.
  await first('');
  await first('nothing like it');
  expect(shown(part, price)).toEqual(['Pump', '410']);
  part.content.lookupSettingsFilter = [{ entry: 'supplier', equals: '==', objectid: supplier.id }];
  // Written straight into the store, so the filter has an answer to compare without an event that
  // starts a lookup.
  openForm.storeData[supplier.id] =
    Object.values(answersTo(supplier, { 0: { text: 'Volta' } }))[0] ?? {};
  // Now the filter narrows the rows to Volta's, and the first of them, Ball valve, is taken.
  await first('');
  expect(shown(part, price)).toEqual(['Ball valve', '38.5']);
});

test('rows that stay with the server are found there; only the last question counts', async () => {
  const suburb = lookup('Postcodes', [], { lookupDisplay: { main: 'suburb' } });
  const place = element('formText', { ...suburb.content, multiline: 1 });
  await showForm([section([suburb, place])]);
  // The answer for "x" is held while "ma" is asked and answered. When it comes at last, its signal
  // has been ended by the newer search and its rows are dropped.
  const late = await askHeld(() => search(suburb, 'x'));
  await search(suburb, 'ma');
  expect(listed()).toEqual(['Balmain', 'Marrickville']);
  await company.release();
  await late.answer;
  expect(listed()).toEqual(['Balmain', 'Marrickville']);

  // Over a textarea an empty result hides the list instead of showing a message.
  await search(place, 'Nowhere');
  expect(box().hidden).toBe(true);

  const found = await askHeld(() => Searchable.factory(input(suburb)).firstResult('ma'));
  // Opening the form again replaces the answer that the held question was for, so `#ask` returns
  // nothing and the field stays empty.
  await showForm([section([suburb])]);
  await company.release();
  await found.answer;
  expect(shown(suburb)).toEqual(['']);
  quillavenState.offlineMode = true;
  await search(suburb, 'ma');
  // The search has ended without rows or a message of its own, so the waiting text still stands.
  expect(listed()).toEqual(['Searching...']);
});

test('what people pick holds, however late the server answers', async () => {
  const postcode = text('Postcode');
  const table = element('formRow', { value: 'Areas' }, { children: [postcode] });
  const suburb = lookup('Postcodes', [fill(postcode, 'postcode')], {
    lookupDisplay: { main: 'suburb' },
  });
  await showForm([section([suburb, postcode])]);
  await search(suburb);
  const late = await askHeld(() => Searchable.factory(input(suburb)).firstResult('Balmain'));
  // Taking a row ends the pending fill, so the held answer for Balmain can't overwrite it.
  rows().at(-1)?.querySelector('button')?.click();
  const picked = shown(suburb, postcode);
  await company.release();
  await late.answer;
  expect(shown(suburb, postcode)).toEqual(picked);

  // A tap into the field lists its rows again, and takes none away from the group that was picked.
  Object.assign(suburb.content, {
    lookupSettingsGroupBy: { 1: { dbcol: 'suburb' } },
    lookupSettingsMultiRow: true,
  });
  await showForm([section([suburb, table])]);
  await search(suburb);
  await askHeld(() => rows()[0]?.querySelector('button')?.click());
  // The text equals the one for which the group's rows were asked, so `search` leaves that request
  // running. Any other text would end it, and the table would stay empty.
  await search(suburb, input(suburb).value);
  await company.release();
  await expect.poll(() => stored(postcode)).toEqual({ '0_1': '2041' });
});

test('a row is reached and taken with the keys alone, which then go on after the field', async () => {
  const [part, price] = [lookup('Parts', []), text('Price')];
  await showForm([section([part, price])]);
  const focused = (): string | null | undefined => document.activeElement?.textContent?.trim();
  input(part).focus();
  await search(part);
  // Tab goes from the field to the first row, Ball valve, and the arrow to the second.
  await userEvent.keyboard('{Tab}{ArrowDown}');
  expect(focused()).toBe('Gate valve');
  await userEvent.keyboard('{Enter}');
  expect([shown(part), box().hidden, document.activeElement]).toEqual([
    ['Gate valve'],
    true,
    input(part),
  ]);

  await search(part);
  await userEvent.keyboard('{ArrowDown}{Escape}');
  expect([box().hidden, document.activeElement]).toEqual([true, input(part)]);
  await search(part);
  // The second Tab leaves the list for the field after the lookup, not for the next row.
  await userEvent.keyboard('{Tab}{Tab}');
  expect([box().hidden, document.activeElement]).toEqual([true, input(price)]);
});
