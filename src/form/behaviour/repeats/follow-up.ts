/** What follows when something has been repeated or taken away. */
import type { Id } from '../../../core/values';
import { fieldTypeOf, isRepeating } from '../../fields/field-type';
import { openForm } from '../../open-form';
import { type FormElement, listed, type RepeatIndex } from '../../types';
import { entriesAt } from './entries';

/** New fields tell the answers with which they begin. They are on the page by now. */
export function afterAdding(elements: FormElement[], repeatIndex: RepeatIndex): void {
  for (const element of elements) {
    openForm.objects.formObject.triggerChange(element.id, repeatIndex);
    countIn(element, repeatIndex);
    const entries = isRepeating(element) ? Object.keys(entriesAt(element.id, repeatIndex)) : [];
    for (const key of entries) afterAdding(listed(element.children), key);
  }
}

/** Sums in which a new field counts are done again, and the field itself when it is one. */
export function countIn(element: FormElement, repeatIndex: RepeatIndex): void {
  openForm.objects.formCalculate.handle(element.id, repeatIndex);
  fieldTypeOf(element.objecttype)?.added?.(element, repeatIndex);
}

/**
 * Sums in which an element or its entries were counted are done again, and labels don't mention them
 * any more. One entry stands for all.
 */
export function afterRemoving(
  { id, children }: FormElement,
  repeatIndex: RepeatIndex,
  entry: string | undefined,
): void {
  const tell = (removed: Id, at: RepeatIndex): void => {
    openForm.objects.formCalculate.handle(removed, at);
    openForm.labelEmitter.emit(removed, at);
  };
  if (entry) for (const child of listed(children)) tell(child.id, entry);
  tell(id, repeatIndex);
}
