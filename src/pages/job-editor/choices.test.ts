/*
 * Checks the choices that the job editor offers, with plain data and no page: how attached forms
 * are sorted for each kind of listing, and which places of a client are listed and chosen first.
 * The place tests share one set of entries, so its order decides what counts as the first place.
 */
import { expect, test } from 'vitest';
import { firstChoice, locationEntries } from './details/location';
import type { Listing } from './editor';
import { sortForms } from './forms/attached-forms';

/**
 * The last form carries its flags as texts, and safetyFirst as '2', so both spellings and values
 * above 1 must count as set.
 */
const forms = {
  _1: { id: 1, isWeb: 0, safetyFirst: 0 },
  _2: { id: 2, isWeb: 0, safetyFirst: 1 },
  _3: { id: 3, isWeb: 1, safetyFirst: 0 },
  _4: { id: 4, isWeb: '1', safetyFirst: '2' },
} as never;

test.each<[Listing, job: string[], safety: string[], web: string[]]>([
  ['page', ['_1'], ['_2'], ['_3', '_4']],
  ['popup', ['_1', '_3'], ['_2', '_4'], ['_3', '_4']],
  ['client', ['_1', '_2', '_3', '_4'], ['_2'], ['_3', '_4']],
])('forms are offered as the %s has them', (listing, job, safety, web) => {
  const { formList, safetyList, webFormList } = sortForms(forms, listing);
  expect([formList, safetyList, webFormList].map(Object.keys)).toEqual([job, safety, web]);
});

const place = (id: number, address1: string, city = 'Springfield', siteName = ''): never =>
  ({
    id,
    address1,
    address2: '',
    city,
    state: '',
    postcode: '',
    country: '',
    siteName,
  }) as never;

/**
 * Place 3 repeats the address of place 2 and is dropped, and place 4 has no text to show. Place 6
 * is known by its site name alone.
 */
const entries = locationEntries([
  place(1, '5 Low St'),
  place(2, '12 Main St'),
  place(3, '12 Main St'),
  place(4, '', ''),
  place(5, '12-14 Main St'),
  place(6, '', '', 'Depot'),
]);

test('places are offered once for each address, or by their names', () => {
  expect(entries.map(({ id, text }) => [id, text])).toEqual([
    [1, '5 Low St, Springfield'],
    [2, '12 Main St, Springfield'],
    [5, '12-14 Main St, Springfield'],
    [6, 'Depot'],
  ]);
});

// Blanks, dots and commas are ignored in a comparison but a hyphen is kept: '12 14 Main St'
// becomes 1214mainst and does not match 12-14mainst, so the first place is chosen.
test.each([
  ['the same address in other signs', '12 main St.,  Springfield', undefined, 2],
  ['another address for a client who was just picked', '12 14 Main St, Springfield', undefined, 1],
  ['the own address of a job', '9 Typed Road', { id: 0 }, 0],
  ['a place that the client no longer has', '9 Typed Road', { id: 77 }, 77],
  ['a job without an address', '', { id: 77 }, 0],
  ['no address', '', undefined, 1],
])('%s', (_case, noted, own, chosen) => {
  expect(firstChoice(entries, noted, own).id).toBe(chosen);
});
