import { log_form_error } from '../../api/base/log-error';
import type { Id } from '../../core/values';
import { isLocked, isRequired } from '../answers/flags';
import { fieldTypeOf, isRepeating } from '../fields/field-type';
import { appendError, containerOf } from '../instances/containers';
import { parentOf } from '../instances/repeats';
import { isVisible } from '../instances/visibility';
import { openForm } from '../open-form';
import { scrollToInstance } from '../page/scroll-to-instance';
import type { FormElement, RepeatIndex } from '../types';

/**
 * Whether everything that has to be answered is. The first instance that isn't is shown to the
 * worker, with a word on what it wants.
 */
export function isComplete(): boolean {
  for (const [id, answers] of Object.entries(openForm.storeData)) {
    const parent = parentOf(id);
    for (const repeatIndex of Object.keys(answers)) {
      // Outside of repeating elements, answers at an entry's index belong to nobody.
      const isStray = parent && !isRepeating(parent) && /^[^_]*_[^_]*$/.test(repeatIndex);
      if (!isStray && !validate(id, repeatIndex)) return false;
    }
  }
  return true;
}

/** The same for one instance. What can't be checked keeps nobody from going on. */
export function validate(id: Id, repeatIndex: RepeatIndex): boolean {
  let message: string | false;
  try {
    message = whatIsMissing(id, repeatIndex);
  } catch (error) {
    log_form_error(error);
    return true;
  }
  if (!message) return true;
  scrollToInstance(id, repeatIndex);
  appendError(id, repeatIndex, message);
  focusOn(id, repeatIndex);
  return false;
}

/** People go on there, and screen readers say which question it is. */
function focusOn(id: Id, repeatIndex: RepeatIndex): void {
  const controls = containerOf(id, repeatIndex)?.querySelectorAll<HTMLElement>(
    'input, select, textarea, button, a',
  );
  for (const control of controls ?? []) {
    control.focus({ preventScroll: true });
    if (document.activeElement === control) return;
  }
}

function whatIsMissing(id: Id, repeatIndex: RepeatIndex): string | false {
  const answer = openForm.storeData[id]?.[repeatIndex];
  if (!answer || !isRequired(answer.required) || !isVisible(id, repeatIndex)) return false;
  const isEntry = String(repeatIndex).includes('_');
  if (isRepeating(parentOf(id)) && !isEntry) return false;

  const element = openForm.formFlat[id] as FormElement;
  const field = fieldTypeOf(element.objecttype);
  const missing = isLocked(element.content.locked)
    ? field?.missingIfLocked?.(answer)
    : field?.missing?.(answer, element);
  return missing ?? false;
}
