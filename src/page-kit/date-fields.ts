import { customDatePlugin, isIOS } from '../core/device-kind';
import { rewriteTime } from '../core/read-time';
import { myNS } from '../namespace';
import './read-only-fields';

/** How the phone's pickers write what is picked, and how it stands in a field. */
const formats = {
  date: { picked: 'Y-m-d', written: 'jS M Y' },
  time: { picked: 'H:i', written: 'h:i a' },
};

/** One tap may be told twice. A picker that is about to open is left alone. */
const UNTIL_OPEN = 300;

/**
 * `<phone-picker type="date"><input readonly></phone-picker>`: a field that is filled in with the
 * phone's own picker, as 5th Mar 2024 or 09:05 pm, and then fires `change`. Over it lies an input of
 * the phone's own, unseen: iPhones open a picker only for one that a finger meets. It can be emptied
 * unless the field is `required`.
 */
export class PhonePicker extends HTMLElement {
  readonly #input = document.createElement('input');
  #openedAt = Number.NEGATIVE_INFINITY;

  connectedCallback(): void {
    const input = this.#input;
    if (input.parentElement === this) return;
    input.type = this.#kind;
    input.tabIndex = -1;
    input.ariaHidden = 'true';
    // The form around it has nothing to do with this one.
    input.setAttribute('form', '');
    for (const type of ['pointerdown', 'focus']) input.addEventListener(type, () => this.#start());
    for (const type of ['input', 'change']) {
      input.addEventListener(type, (event) => {
        event.stopPropagation();
        this.#write();
      });
    }
    this.append(input);
    this.addEventListener('click', ({ target }) => {
      if (target !== input) this.open();
    });
  }

  /** Opens the picker for whoever comes without a finger on it: by a key, a label, a screen reader. */
  open(): void {
    const now = performance.now();
    if (this.#field.disabled || now - this.#openedAt < UNTIL_OPEN) return;
    this.#openedAt = now;
    this.#start();
    try {
      if (isIOS) this.#input.focus();
      else this.#input.showPicker();
    } catch {
      // Of two quick taps browsers open a picker for one.
    }
  }

  /** What the field shows, as browsers write it: 2024-03-05 or 21:05. */
  get picked(): string {
    return rewriteTime(formats[this.#kind].picked, this.#field.value);
  }

  get #kind(): 'date' | 'time' {
    return this.getAttribute('type') === 'time' ? 'time' : 'date';
  }

  get #field(): HTMLInputElement {
    return this.firstElementChild as HTMLInputElement;
  }

  /** The picker begins at what the field shows. For an empty one browsers offer today, or now. */
  #start(): void {
    const shown = this.picked;
    if (this.#input.value !== shown) this.#input.value = shown;
    this.#input.required = this.#field.required;
    // Some browsers show the clock of the field's language, the others that of the phone.
    this.#input.lang = Number(myNS.settings.timeFormat) === 12 ? 'en-US' : 'en-GB';
  }

  /** Some phones tell every value that is tried, some only the last. */
  #write(): void {
    const { value } = this.#input;
    const field = this.#field;
    if (value === this.picked || (value === '' && field.required)) return;
    field.value = rewriteTime(formats[this.#kind].written, value);
    field.dispatchEvent(new Event('change', { bubbles: true }));
  }
}

customElements.define('phone-picker', PhonePicker);

/** The picker around a field, which gets one if it has none. */
export function phonePicker(field: HTMLInputElement, kind: 'date' | 'time'): PhonePicker {
  const own = field.closest<PhonePicker>('phone-picker');
  if (own) return own;
  const picker = document.createElement('phone-picker') as PhonePicker;
  picker.setAttribute('type', kind);
  field.replaceWith(picker);
  field.type = 'text';
  field.readOnly = true;
  picker.prepend(field);
  return picker;
}

export const pickDate = (field: HTMLInputElement): void => phonePicker(field, 'date').open();
export const pickTime = (field: HTMLInputElement): void => phonePicker(field, 'time').open();

/** On phones the date and time inputs in `container` become fields with the phone's own pickers. */
export function usePhonePickers(container: HTMLElement): void {
  if (!customDatePlugin) return;
  for (const kind of ['date', 'time'] as const) {
    for (const input of container.querySelectorAll<HTMLInputElement>(`input[type="${kind}"]`)) {
      phonePicker(input, kind);
    }
  }
}
