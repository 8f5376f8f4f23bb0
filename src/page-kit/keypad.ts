/**
 * Builds number buttons in a container and keeps the digits pressed so far. A press works out the
 * new digits, stores them through the `value` setter, which redraws the input, and then calls
 * `onChange`. The input is read-only and just displays: the digits are never read back from it.
 */
interface KeypadOptions {
  /** Shows what `format` makes of the digits. */
  input: HTMLInputElement;
  container: HTMLElement;
  maxLength: number;
  format: (digits: string) => string;
  onChange: (digits: string) => void;
}

/**
 * The empty string fills the place before 0 and becomes a bare span, which can't be pressed.
 */
const KEYS = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '', '0', '⌫'];

/** Number keys that stand on the page, without the phone's own keyboard. */
export class Keypad {
  readonly #options: KeypadOptions;
  readonly #keys = document.createElement('div');
  #digits = '';

  constructor(options: KeypadOptions) {
    this.#options = options;
    this.#keys.className = 'keypad';
    this.#keys.append(...KEYS.map((key) => this.#key(key)));
    options.container.append(this.#keys);
    options.input.readOnly = true;
    this.#show();
  }

  get value(): string {
    return this.#digits;
  }

  /** Setting the digits doesn't count as a change. */
  set value(digits: string) {
    this.#digits = digits;
    this.#show();
  }

  destroy(): void {
    this.#keys.remove();
  }

  #key(key: string): HTMLElement {
    if (!key) return document.createElement('span');
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = key;
    if (key === '⌫') button.ariaLabel = 'Delete';
    button.addEventListener('click', () => this.#press(key));
    return button;
  }

  #press(key: string): void {
    const digits = key === '⌫' ? this.#digits.slice(0, -1) : this.#digits + key;
    // With a `maxLength` of 4 a fifth digit is dropped, and deleting from no digits changes
    // nothing. Neither calls `onChange`.
    if (digits.length > this.#options.maxLength || digits === this.#digits) return;
    this.value = digits;
    this.#options.onChange(digits);
  }

  #show(): void {
    this.#options.input.value = this.#options.format(this.#digits);
  }
}
