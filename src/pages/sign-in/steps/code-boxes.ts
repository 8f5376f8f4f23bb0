import { find } from '../../../page-kit';

const LENGTH = 6;
/** From the left edge of one box to that of the next. */
const PITCH = 54;

/**
 * Six boxes that show the digits of a code. A transparent field over the next box brings up the
 * keyboard and hears the digits; what stands in it is never used.
 */
export class CodeBoxes {
  code = '';
  readonly #input: HTMLInputElement;

  constructor(
    private readonly panel: HTMLElement,
    private readonly changed: (isComplete: boolean) => void,
    private readonly completed: () => void,
  ) {
    this.#input = find<HTMLInputElement>(panel, '.security-input');
    find(panel, '.security-code').addEventListener('click', () => this.#input.focus());
    this.#input.addEventListener('focus', () => this.#draw(true));
    this.#input.addEventListener('blur', () => this.#draw(false));
    this.#input.addEventListener('keydown', (press) => this.#hearKey(press));
    this.#input.addEventListener('input', (typed) => this.#hearInput(typed as InputEvent));
  }

  #hearKey(press: KeyboardEvent): void {
    // Keyboards on the screen name no key; their digits arrive as input.
    if (press.key === 'Tab' || press.key === 'Unidentified') return;
    press.preventDefault();
    if (press.key === 'Backspace') this.#take(this.code.slice(0, -1));
    else if (isDigit(press.key)) this.#add(press.key);
  }

  #hearInput({ data }: InputEvent): void {
    this.#input.value = '';
    if (data && isDigit(data)) this.#add(data);
  }

  #add(digit: string): void {
    this.#take((this.code + digit).slice(0, LENGTH));
    if (this.code.length === LENGTH) this.completed();
  }

  #take(code: string): void {
    this.code = code;
    this.changed(code.length === LENGTH);
    this.#input.style.left = `${PITCH * Math.min(code.length, LENGTH - 1)}px`;
    this.#draw(true);
  }

  #draw(hasFocus: boolean): void {
    this.panel.querySelectorAll('.security-codebox').forEach((box, index) => {
      box.textContent = this.code[index] ?? '';
      if (!hasFocus) return;
      const marker = document.createElement('span');
      marker.className = 'security-shadows';
      box.append(marker);
    });
  }
}

const isDigit = (text: string): boolean => /^[0-9]$/.test(text);
