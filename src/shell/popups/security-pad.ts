import { find, Keypad, openPopup, type Popup } from '../../page-kit';
import tSecurityKeypad from './tSecurityKeypad.hbs';

const LENGTH = 4;

declare global {
  interface Window {
    /** The keypad of the open passcode popup. Set its `value` to '' to let people try again. */
    currentKeyPadInstance?: Keypad | null;
  }
}

/**
 * Asks for the four digits that let somebody out of a locked form. `onChange` gets the digits typed so
 * far. The keypad goes with its popup, which has a way back only when `onBack` is given.
 */
export function spawnSecurityPad(
  onChange: (popup: Popup, digits: string) => void,
  onBack?: () => void,
): Popup {
  const popup = openPopup(tSecurityKeypad({ backbutton: Boolean(onBack) }));
  const { element } = popup;
  const keypad = new Keypad({
    input: find<HTMLInputElement>(element, '#security-numpad-inline'),
    container: find(element, '#security-inline-container'),
    maxLength: LENGTH,
    format: (digits) => '*'.repeat(digits.length).padEnd(LENGTH, '_'),
    onChange: (digits) => onChange(popup, digits),
  });
  if (onBack) find(element, '#security-backbutton').addEventListener('click', onBack);

  window.currentKeyPadInstance = keypad;
  void popup.closed.then(() => {
    if (window.currentKeyPadInstance === keypad) window.currentKeyPadInstance = null;
  });
  return popup;
}
