/** Template helpers that draw an element by its type. */

import { getTemplate } from '../../shell/templates';
import { fieldTypeOf } from '../fields/list';
import type { FormElement, Header, RepeatIndex } from '../types';

export const formHeader = (header: Header): string => getTemplate('tFormHeader')(header);

/** An element as a row of its own. */
export function formObject(element: FormElement, repeatIndex: RepeatIndex): string {
  element.repeatedCount = repeatIndex;
  const field = fieldTypeOf(element.objecttype);
  if (!field) {
    window.alert(`Element not implemented - ${element.objecttype}`);
    return 'form object';
  }
  return field.row ? field.row(element) : getTemplate(`formObject_${field.type}`)(element);
}

/** An element in a cell of a table. */
export function formObjectElement(element: FormElement, repeatIndex: RepeatIndex): string {
  element.repeatedCount = repeatIndex;
  const field = fieldTypeOf(element.objecttype);
  if (field?.cell) return field.cell(element);
  return getTemplate(`formObjectElem_${element.objecttype}`)(element);
}
