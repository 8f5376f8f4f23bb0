/*
 * Runs against the browser's own local storage: the first call has to store what later ones
 * return.
 */
import { expect, test } from 'vitest';
import { getDeviceUuid } from './device-uuid';

test('a device keeps the name by which the others know it', () => {
  localStorage.removeItem('qlvUuid');
  const name = getDeviceUuid();
  expect(name).toMatch(/^[\da-f-]{36}$/);
  expect(getDeviceUuid()).toBe(name);
  expect(localStorage.getItem('qlvUuid')).toBe(name);
});
