import { on } from './events';
import { elementFrom } from './markup';
import { closeByTapBeside, openPopup, type Popup } from './popup';

interface PickerColumn {
  values: readonly (string | number)[];
  displayValues?: readonly string[];
  textAlign?: 'left' | 'center' | 'right';
  /** In pixels at the usual text size. Columns without one share the rest. */
  width?: number;
}

interface PickerOptions {
  cols: readonly PickerColumn[];
  /** The values that stand in the middle when the picker opens; the first of each column otherwise. */
  value?: readonly (string | number)[];
  /** Markup over the wheels. A control of class `popup-close` in it closes the picker. */
  toolbar?: string;
  onChange?: (picker: Picker, values: string[], displayValues: string[]) => void;
  /** When people end it with a `popup-close` of the toolbar. */
  onDone?: (picker: Picker) => void;
  /** However it closes. */
  onClose?: (picker: Picker) => void;
}

const DONE = '<button type="button" class="link popup-close">Done</button>';

/** Wheels of values at the lower edge of the screen. It is made closed: call `open`. */
export class Picker {
  value: string[];
  readonly #options: PickerOptions;
  #popup?: Popup;

  constructor(options: PickerOptions) {
    this.#options = options;
    this.value = options.cols.map(({ values }, column) => {
      const offered = values.map(String);
      const wanted = String(options.value?.[column]);
      return offered.includes(wanted) ? wanted : (offered[0] ?? '');
    });
  }

  get displayValue(): string[] {
    return this.#options.cols.map(({ values, displayValues }, column) => {
      const place = values.map(String).indexOf(this.value[column] as string);
      return displayValues?.[place] ?? (this.value[column] as string);
    });
  }

  /** Gives the popup, so that the toolbar's own controls can be bound. */
  open(): Popup {
    const { cols, toolbar = DONE, onDone, onClose } = this.#options;
    this.#popup = openPopup(
      `<div class="popup generic-popup picker" aria-label="Choose"><div class="picker-toolbar">${toolbar}</div></div>`,
    );
    const { element, closed } = this.#popup;
    const wheels = elementFrom('<div class="picker-wheels"></div>');
    element.append(wheels);
    for (const [place, column] of cols.entries()) {
      const wheel = this.#wheel(column, place);
      wheels.append(wheel);
      const row = column.values.map(String).indexOf(this.value[place] as string);
      wheel.scrollTop = row * rowHeight(wheel);
      tellChoice(wheel, row);
    }
    closeByTapBeside(this.#popup);
    on(element, 'click', '.popup-close', () => onDone?.(this));
    void closed.then(() => onClose?.(this));
    return this.#popup;
  }

  close(): void {
    this.#popup?.close();
  }

  #wheel(column: PickerColumn, place: number): HTMLElement {
    const wheel = elementFrom(
      '<div class="picker-wheel" role="listbox" aria-label="Choose" tabindex="0"></div>',
    );
    wheel.style.textAlign = column.textAlign ?? 'center';
    if (column.width) wheel.style.flex = `0 1 ${column.width / 16}rem`;
    column.values.forEach((value, index) => {
      const row = document.createElement('div');
      row.role = 'option';
      row.textContent = column.displayValues?.[index] ?? String(value);
      row.addEventListener('click', () =>
        row.scrollIntoView({ block: 'center', behavior: 'smooth' }),
      );
      wheel.append(row);
    });
    wheel.addEventListener('scroll', () => this.#read(wheel, column, place), { passive: true });
    return wheel;
  }

  /** Takes the row in the middle of the wheel. */
  #read(wheel: HTMLElement, { values }: PickerColumn, place: number): void {
    const row = Math.round(wheel.scrollTop / rowHeight(wheel));
    const value = String(values[row]);
    if (value === this.value[place] || !this.#popup) return;
    tellChoice(wheel, row);
    this.value = this.value.with(place, value);
    this.#options.onChange?.(this, this.value, this.displayValue);
  }
}

/** For readers; the eye sees it in the middle. */
function tellChoice(wheel: HTMLElement, chosen: number): void {
  for (const [place, row] of [...wheel.children].entries())
    row.ariaSelected = String(place === chosen);
  wheel.ariaActiveDescendantElement = wheel.children[chosen] ?? null;
}

/** A wheel may have nothing to offer. */
const rowHeight = (wheel: HTMLElement): number =>
  (wheel.firstElementChild as HTMLElement | null)?.offsetHeight ?? 0;

export function createPicker(
  cols: readonly PickerColumn[],
  onChange?: PickerOptions['onChange'],
  onClose?: PickerOptions['onClose'],
  toolbarTemplate?: string,
): Picker {
  return new Picker({ cols, onChange, onClose, toolbar: toolbarTemplate });
}
