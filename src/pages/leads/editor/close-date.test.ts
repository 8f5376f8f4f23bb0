/*
 * Checks the closing date on a phone: a readable day is written out, other text stays, and a
 * picked day replaces either.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { freshDevice } from '../../../testing/device';
import { pick } from '../../../testing/pick';
import { prepareCloseDate } from './close-date';

// `vi.hoisted` runs before the imports, so the modules already meet a phone when they load.
vi.hoisted(() => vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android'));

beforeAll(freshDevice);

test.each([
  ['2027-03-05', '05 Mar 2027'],
  ['after Easter', 'after Easter'],
  ['', ''],
])('a phone writes the day "%s" out and picks another with its own picker', (stored, shown) => {
  document.body.innerHTML = `<form><input id="leadDueDate" value="${stored}" readonly></form>`;
  const field = document.querySelector('input') as HTMLInputElement;
  prepareCloseDate(field, stored);
  expect([field.type, field.value]).toEqual(['text', shown]);
  pick(field, '2027-04-01');
  expect(field.value).toBe('1st Apr 2027');
});
