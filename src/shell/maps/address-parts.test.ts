/*
 * Checks how addressParts joins the components of a place into the fields of a form, and what it
 * gives when there are none.
 */
import { expect, it } from 'vitest';
import { addressParts } from './address-parts';

/**
 * A key may hold several types parted by blanks; addressParts goes by the first.
 */
const place = (parts: Record<string, string>, name?: string) => ({
  name,
  address_components: Object.entries(parts).map(([type, long_name]) => ({
    long_name,
    types: type.split(' '),
  })),
});

// '5' becomes '5/', and '12' follows the slash without a gap: '5/12 High Street'. A blank route is
// skipped. Singapore is dropped as a city because the state has the same name. 'postal_town' comes
// before 'locality', so Reading is not found.
it.each([
  [
    {
      country: 'Australia',
      postal_code: '3000',
      route: 'High Street',
      street_number: '12',
      subpremise: '5',
      locality: 'Springfield',
      administrative_area_level_1: 'Victoria',
    },
    {
      street1: '5/12 High Street',
      city: 'Springfield',
      state: 'Victoria',
      postcode: '3000',
      country: 'Australia',
    },
  ],
  [
    { premise: 'Harbour Tower', street_number: '1', route: 'Main Road' },
    { street1: 'Harbour Tower 1 Main Road' },
  ],
  [{ subpremise: '5', route: ' ' }, { street1: '5/' }],
  [
    { locality: 'Springfield', 'sublocality_level_1 political': 'Northgate' },
    { city: 'Springfield Northgate' },
  ],
  [{ locality: 'Singapore', administrative_area_level_1: 'Singapore' }, { state: 'Singapore' }],
  [{ 'postal_town locality': 'Reading', administrative_area_level_2: 'Berkshire' }, {}],
])('%j is written as %j', (parts, address) => {
  expect(addressParts(place(parts))).toEqual(address);
});

it('goes by the name of a place without an address', () => {
  expect(addressParts(place({}, 'Depot 4'))).toEqual({ value: 'Depot 4' });
  expect(addressParts({})).toBeUndefined();
});
