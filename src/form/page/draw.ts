/** Template helpers that draw an element by its type. */

import { log_form_error } from '../../api/base/log-error';
import { fieldTypeOf } from '../fields/field-type';
import type { FormElement, Header, RepeatIndex } from '../types';
import tFormHeader from './tFormHeader.hbs';

export const formHeader = (header: Header): string => tFormHeader(header);

/** What can't be drawn is reported, and leaves the rest of the form alone. */
function attempt(draw: () => string): string {
  try {
    return draw();
  } catch (error) {
    log_form_error(error);
    return '';
  }
}

/** An element as a row of its own. */
export function formObject(element: FormElement, repeatIndex: RepeatIndex): string {
  element.repeatedCount = repeatIndex;
  const field = fieldTypeOf(element.objecttype);
  if (!field) {
    window.alert(`Element not implemented - ${element.objecttype}`);
    return 'form object';
  }
  return attempt(() => field.row(element));
}

/** An element in a cell of a table. */
export function formObjectElement(element: FormElement, repeatIndex: RepeatIndex): string {
  element.repeatedCount = repeatIndex;
  return attempt(() => fieldTypeOf(element.objecttype)?.cell(element) ?? '');
}
