/*
 * Types on the passcode popup by tapping its keys, and compares what the callback hears with what
 * the input shows.
 */
import { expect, it, vi } from 'vitest';
import { spawnSecurityPad } from './security-pad';

it('takes four digits of a passcode and shows only how many there are', async () => {
  const typed: string[] = [];
  const onBack = vi.fn();
  const popup = spawnSecurityPad((_popup, digits) => typed.push(digits), onBack);
  const shown = (): string | undefined => popup.element.querySelector('input')?.value;
  const press = (key: string): void =>
    [...popup.element.querySelectorAll<HTMLElement>('.keypad button')]
      .find(({ textContent }) => textContent === key)
      ?.click();

  expect(shown()).toBe('____');
  press('0');
  press('7');
  expect(shown()).toBe('**__');
  press('⌫');
  for (const key of ['1', '2', '3', '4']) press(key);
  // The last "4" is missing because the keypad is full at "0123" and reports nothing more.
  expect(typed).toEqual(['0', '07', '0', '01', '012', '0123']);
  if (window.currentKeyPadInstance) window.currentKeyPadInstance.value = '';
  expect(shown()).toBe('____');

  popup.element.querySelector<HTMLElement>('#security-backbutton')?.click();
  expect(onBack).toHaveBeenCalledOnce();
  // The popup's own handler on `closed` was added before this wait, so it has cleared the instance
  // by the next line.
  await popup.closed;
  expect(window.currentKeyPadInstance).toBeNull();
  expect(spawnSecurityPad(() => {}).element.querySelector('#security-backbutton')).toBeNull();
});
