/*
 * Checks both halves of a lookup's question and how its rows are read. The first half shows a real
 * form with answers and looks at the conditions that the filters turn into at a given index. The
 * rest needs no form: it hands table settings straight to the functions of the tables module, to
 * see which columns are asked for, where the record lies and which lines stand below a row's
 * title.
 */
import { expect, test } from 'vitest';
import { freshDevice } from '../../testing/device';
import { answersTo, element, section, showForm, text } from '../../testing/open-form';
import { queryBuilder } from './query';
import type { Filter } from './settings';
import { getDataParse, getQueryState, linesOf } from './tables';

freshDevice();

const [maker, empty, inRows] = [text('Maker'), text('Empty'), text('Size')] as const;
const client = element('formCRM');
const choice = element('formMultiple', {
  choiceType: 'checkbox',
  value: { 1: { item: 'Gas' }, 2: { item: 'Water' } },
});
/**
 * Stands in a table that gets no rows, so there is no answer to it at any index.
 */
const unasked = text('Colour');
const noRows = element('formRow', { value: 'Rows' }, { children: [unasked] });

const filter = (entry: string, equals: string, objectid: unknown, text = ''): Filter =>
  ({ entry, equals, objectid, text }) as Filter;

/** What a lookup at an index asks of every row. */
async function filters(index: string, ...given: Filter[]): Promise<unknown> {
  // The spread turns the list into an object with the keys 0, 1 and so on, the shape in which the
  // settings hold filters.
  const lookup = text('Part', { lookupTable: 'Parts', lookupSettingsFilter: { ...given } });
  await showForm(
    [section([lookup, maker, empty, inRows, client, choice, noRows])],
    answersTo(maker, { 0: { text: 'Volta' }, 1: { text: 'Tidewell' } }),
    answersTo(inRows, { 0: { text: 'any' }, '1_2': { text: '25' } }),
    answersTo(client, { 0: { clientName: 'Acme', contactName: 'Zoe' } }),
    answersTo(choice, { 0: { 1: 'Gas', 2: 'Water', other: { _1: 'Air' } } }),
  );
  return queryBuilder.build(lookup.id, index).where;
}
const condition = (type: string, ...value: string[]) => ({ type, field: 'a', value });

// Index 1_2 lies within entry 1. Size has an answer at 1_2 itself and gives 25; Maker has none
// there, so its answer at 1 counts: Tidewell, not Volta from 0. In the last case both == filters
// share one condition with x and Volta, while %% on the same column gets its own.
test.each([
  ['a fixed text', '0', [filter('a', '==', 'other', 'x')], [condition('equals', 'x')]],
  ['another answer', '0', [filter('a', 'LIKE', maker.id)], [condition('like', 'Volta')]],
  ['an empty answer', '0', [filter('a', '%%', empty.id)], [condition('like', '')]],
  ['the answer in its own row', '1_2', [filter('a', '==', inRows.id)], [condition('equals', '25')]],
  [
    'the answer around its row',
    '1_2',
    [filter('a', '==', maker.id)],
    [condition('equals', 'Tidewell')],
  ],
  ["a client's billing name", '0', [filter('a', '==', client.id)], [condition('equals', 'Acme')]],
  [
    'all that is chosen',
    '0',
    [filter('a', '==', choice.id)],
    [condition('equals', 'Gas', 'Water')],
  ],
  ['nothing where nothing is answered', '0', [filter('a', '==', unasked.id)], []],
  [
    'one condition for each column and kind',
    '0',
    [filter('a', '==', 'other', 'x'), filter('a', '%%', 'other', 'y'), filter('a', '==', maker.id)],
    [condition('equals', 'x', 'Volta'), condition('like', 'y')],
  ],
])('a lookup asks for %s', async (_what, index, given, expected) => {
  expect(await filters(index, ...given)).toEqual(expected);
});

const shown = { main: 'code', items: { 1: { name: 'Price', dbcol: 'price' } } };

test.each([
  ['Parts', shown, ['id', 'code', 'price', '__data'], '__data'],
  ['Parts', undefined, ['id', '__data'], '__data'],
  ['xero_taxrate', { main: '' }, ['id', 'name', '__data'], '__data'],
  ['quickbooks_taxcode', shown, ['id', 'name', 'totalrate', 'Data'], 'Data'],
  ['xero_employee', shown, [], 'Data'],
])(
  'in %s it reads the columns of that kind of table',
  (lookupTable, lookupDisplay, select, record) => {
    const content = { lookupTable, lookupDisplay };
    // Without filters the id is never looked up, so 0 will do although no such field exists.
    const query = getQueryState(content, queryBuilder.build(0, 0, false), '1/2 or 3/4');
    const value = [String.raw`1\/2 or 3/4`];
    // A table with no columns to select gets no condition for the typed text either.
    const where = select.length > 0 ? [{ type: 'like', field: record, value }] : [];
    expect(query).toEqual({ select, where, group: [], order: {}, limit: [50] });
    expect(getDataParse(content)).toBe(record);
  },
);

// A price of 0 has to stay 0 and not turn into an empty text. For xero_item the lines are its code
// and description, whatever the display settings name.
test.each([
  ['Parts', { price: 0 }, ['Price', 0]],
  ['xero_invoice', { Contact: { Name: 'Acme' }, price: 5 }, ['Price', 5]],
  [
    'xero_item',
    { Code: 'V25', Name: '', Description: 'Valve' },
    ['Code: ', 'V25', 'Description: ', 'Valve'],
  ],
])('below a title of %s stands what the company wants to see', (lookupTable, record, expected) => {
  const lines = linesOf({ lookupTable, lookupDisplay: shown }, record);
  expect(lines.flatMap(({ name, text }) => [name, text])).toEqual(expected);
});

test('accounting records are read as deep as they go', () => {
  // Missing is not a key of Contact, so it is skipped and Name is still read from Contact, which
  // gives Acme. A path that finds nothing at all gives an empty text.
  const names = ['Contact|Name', 'Contact|Missing|Name', 'Nothing'];
  const items = names.map((dbcol) => ({ name: '', dbcol }));
  const content = { lookupTable: 'xero_invoice', lookupDisplay: { items } };
  const lines = linesOf(content, { Contact: { Name: 'Acme' } });
  expect(lines.map(({ text }) => text)).toEqual(['Acme', 'Acme', '']);
});
