/*
 * Defines how the barcode field starts out, is drawn, is reported and reacts to people. Scanning
 * stores nothing itself: it writes the text into the input and relies on that input's change
 * action, whose setData keeps the code, asks for the position and fills linked fields. Typed and
 * scanned codes so end up on one path. Codes set from elsewhere come in through enter, which also
 * works while the field isn't drawn.
 */
import { date } from '../../../core/dates';
import { unixTime } from '../../../core/unix-time';
import { codeScanner } from '../../../platform/code-scanner/code-scanner';
import { dialogs } from '../../../platform/dialogs';
import { attribute } from '../../../shell/template-helpers';
import { parentOf } from '../../instances/repeats';
import { positionLines } from '../../page/details';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType, repeatsOf } from '../field-type';
import { textField } from '../text-field';
import { type Code, enter, setData, setValue, updateView } from './code';
import formObject_formBarcode from './formObject_formBarcode.hbs';
import formObjectElem_formBarcode from './formObjectElem_formBarcode.hbs';

interface CodeField extends FormElement {
  /** A narrow cell has no room for the scan button and the details. */
  hideExtras?: boolean;
}

async function scan(button: HTMLElement): Promise<void> {
  try {
    const text = await codeScanner.scan();
    // A scan that yields no text leaves the former answer alone.
    if (text) setValue(button, text);
  } catch (reason) {
    void dialogs.alert((reason as Error).message);
  }
}

const records = 'activeElement';

/**
 * Keys after the textField spread win over its own, so the spread has to stay above them.
 */
export const formBarcode = fieldType({
  type: 'formBarcode',
  ...textField,
  empty: {
    opened: (_element, preset) => ({ value: { text: preset, date: 0, lat: '', lng: '' } }),
    prefilled: () => ({ value: { text: '', date: 0, lat: '', lng: '' } }),
    // Only a touched answer gets the current time; the other two start with date 0, which details
    // takes as not scanned.
    touched: (_element, preset) => ({
      value: { text: preset, date: unixTime(), lat: '', lng: '' },
    }),
  },
  amount: undefined,
  setValue: enter,
  row(element: CodeField): string {
    // Row and cell write to the same element object, so each sets the flag before its template
    // reads it.
    element.hideExtras = false;
    return formObject_formBarcode(element);
  },
  cell(element: CodeField): string {
    element.hideExtras = Boolean(repeatsOf(parentOf(element.id))?.isNarrow);
    return formObjectElem_formBarcode(element);
  },
  shown(_element: FormElement, answer?: AnswerRecord): string {
    return answer ? attribute('value', (answer.value as Code | undefined)?.text) : '';
  },
  details(value): string[] {
    const code = value as Code;
    // A date of 0 or a missing one leaves the line out, and the position lines then stand alone.
    const scanned = Number(code.date) ? [`Date: ${date('dS M Y H:i:s', code.date)}`] : [];
    return [...scanned, ...positionLines(code)];
  },
  actions: [
    { action: 'change', on: 'change', at: 'formBarcode-value', records, run: setData },
    { action: 'scanClick', on: 'click', at: 'scan-button', records, delay: 250, run: scan },
  ],
  operations: { setValue, setData, updateView },
});
