/*
 * Checks that both ways of writing an address leave out parts that are missing, null or blank,
 * together with their separators, and that a postcode may be a number.
 */
import { expect, test } from 'vitest';
import { addressChoice, addressLine } from './address';

test.each([
  [
    {
      address1: '5/61',
      address2: 'Low St',
      city: 'Ryde',
      state: 'NSW',
      postcode: 2112,
      country: 'AU',
    },
    '5/61 Low St Ryde 2112 NSW AU',
    '5/61 Low St, Ryde, NSW, 2112 AU',
  ],
  [{ address1: ' ', address2: 'Low St ', city: null, country: 'AU' }, 'Low St AU', 'Low St, AU'],
  [{}, '', ''],
])('writes the parts that there are: %j', (address, line, choice) => {
  expect(addressLine(address)).toBe(line);
  expect(addressChoice(address)).toBe(choice);
});
