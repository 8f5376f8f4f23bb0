/*
 * Pins down which loose values count as empty, as a choice or as true, and what the confirmation
 * does with each answer.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { cleanArrayFieldData, cleanFalseyProperty, confirmAsync, stringAsBoolean } from './util';

// Puts the real `confirm` back, so that the spy can't reach into another test.
afterEach(() => vi.restoreAllMocks());

test('loose values from the server are cleaned without losing real ones', () => {
  expect(cleanArrayFieldData([false, '', 0, '0', 'a', null])).toEqual([0, '0', 'a', null]);
  expect(['false', false, 0, '', null, 'False', '0', ' '].map(cleanFalseyProperty)).toEqual([
    '',
    '',
    '',
    '',
    '',
    'False',
    '0',
    ' ',
  ]);
  expect([1, '1', 'true', true].every(stringAsBoolean)).toBe(true);
  expect(['TRUE', 'yes', 2, '01', undefined].some(stringAsBoolean)).toBe(false);
});

test('a guarded action runs only after a yes', async () => {
  const confirm = vi.spyOn(window, 'confirm').mockReturnValueOnce(true).mockReturnValueOnce(false);
  const double = vi.fn(async (value: number) => value * 2);
  expect(await confirmAsync(undefined, double, 5)).toBe(10);
  expect(await confirmAsync('', double, 6)).toBeUndefined();
  expect(double).toHaveBeenCalledOnce();
  // The empty message is shown as it is: `??` puts the standard question only in the place of null
  // and undefined.
  expect(confirm.mock.calls).toEqual([['Are you sure you want to perform this action?'], ['']]);
});
