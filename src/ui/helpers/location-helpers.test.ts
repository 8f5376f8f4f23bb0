/*
 * Runs the location helpers on plain objects and compares whole results, so the blanks that
 * missing parts leave in the search text count too.
 */
import { expect, test } from 'vitest';
import { LocationHelpers } from './location-helpers';

test('a location tells its address and is found by all that it says', () => {
  const location = {
    siteName: 'Depot',
    street1: '3 Wharf Road',
    city: 'Sydney',
    postcode: '2000',
    custom: [],
  };
  // Keys that are whole numbers are walked in ascending order, so the mobile number under 3 comes
  // before the website under 7.
  const custom = {
    7: { type: 'Website', value: 'Copperline.example' },
    3: { type: 'Mobile', extra: '+61', value: '400 111' },
    9: { type: 'Number', value: 12 },
  };
  expect(LocationHelpers.cleanse({ ...location, custom })).toEqual({
    ...location,
    custom,
    hasAddress: true,
    address: '3 Wharf Road Sydney 2000',
    searchIndex: 'depot 3 wharf road  sydney  2000  +61400 111  copperline.example',
  });
  // Seven empty parts are joined by six blanks.
  const empty = { hasAddress: false, address: '', searchIndex: ' '.repeat(6) };
  expect(LocationHelpers.cleanse(undefined)).toEqual(empty);

  expect(LocationHelpers.address(location)).toBe('3 Wharf Road Sydney');
  expect(LocationHelpers.name(location)).toBe('Depot');
  expect(LocationHelpers.name({ siteName: '', city: 'Sydney' })).toBe(' Sydney');
});
