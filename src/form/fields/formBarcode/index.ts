/*
 * Defines a barcode field whose templates are fetched by name when it is drawn. A code from
 * outside goes through enter, which puts the text into the stored answer first and then into the
 * input, if there is one on the page. The input is told of the new text with a change event, as if
 * a person had typed it.
 */
import { unixTime } from '../../../core/unix-time';
import type { Id } from '../../../core/values';
import { attribute } from '../../../shell/template-helpers';
import { getTemplate } from '../../../shell/templates';
import { textValues } from '../../answers/answer-at';
import { lacksText } from '../../answers/missing';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement, RepeatIndex } from '../../types';
import { fieldType } from '../field-type';

interface CodeField extends FormElement {
  /** A list of assets has no room for the scan button and the details. */
  hideExtras?: boolean;
}

/**
 * Looks one level up, at the element's subheader. An element without a known subheader counts as
 * outside.
 */
const isInAssetTable = ({ id }: FormElement): boolean =>
  openForm.formFlat[openForm.formSubheaders[id] ?? '']?.objecttype === 'formAsset';

/** Writes a code into the field's input, which stores it. */
function setValue(node: Element, text: unknown): HTMLInputElement | null {
  const container = openForm.getContainer(node);
  const input = container?.querySelector<HTMLInputElement>('.formBarcode-value') ?? null;
  if (input) {
    // Setting the value from script fires no event, so change is dispatched by hand. It bubbles,
    // so listeners on surrounding elements get it too.
    input.value = String(text);
    input.dispatchEvent(new Event('change', { bubbles: true }));
  }
  return input;
}

function enter(id: Id, repeatIndex: RepeatIndex, text: unknown): HTMLElement | null {
  openForm.checkIfObjectIsValid(id, repeatIndex);
  const answer = openForm.storeData[id]?.[repeatIndex];
  // The spread keeps the date and position: { text: 'A', date: 5 } given 'B' becomes { text: 'B',
  // date: 5 }. This comes before the lookup of the container, so the answer holds even if the
  // field isn't drawn.
  if (answer) answer.value = { ...(answer.value as object), text };
  const container = containerOf(id, repeatIndex);
  return container && setValue(container, text);
}

export const formBarcode = fieldType({
  type: 'formBarcode',
  empty: {
    opened: (_element, preset) => ({ value: { text: preset, date: 0, lat: '', lng: '' } }),
    prefilled: () => ({ value: { text: '', date: 0, lat: '', lng: '' } }),
    touched: (_element, preset) => ({
      value: { text: preset, date: unixTime(), lat: '', lng: '' },
    }),
  },
  values: textValues,
  missing: lacksText,
  setValue: enter,
  operations: { setValue },
  row(element: CodeField): string {
    element.hideExtras = false;
    return getTemplate('formObject_formBarcode')(element);
  },
  cell(element: CodeField): string {
    element.hideExtras = isInAssetTable(element);
    return getTemplate('formObjectElem_formBarcode')(element);
  },
  shown(_element: FormElement, answer?: AnswerRecord): string {
    const value = answer?.value as { text?: unknown } | undefined;
    // No answer gives no attribute at all.
    return answer ? attribute('value', value?.text) : '';
  },
});
