/** What follows when something has been repeated or taken away. */
import { openForm } from '../../open-form';
import { type FormElement, listed, type RepeatIndex } from '../../types';

/** New fields tell the answers with which they begin. They are on the page by now. */
export function afterAdding(elements: FormElement[], repeatIndex: RepeatIndex): void {
  const { formCalculate, formObject } = openForm.objects;
  for (const { id, name, objecttype } of elements) {
    formObject.triggerChange(id, repeatIndex);
    formCalculate.handle(id, repeatIndex);
    // It may use nothing but what stands elsewhere.
    if (objecttype === 'formCalculate') formCalculate.update(name, repeatIndex);
  }
}

/** Sums in which an entry was counted are done again. */
export function afterRemoving(element: FormElement, repeatIndex: RepeatIndex, key: string): void {
  const { handle } = openForm.objects.formCalculate;
  for (const { id } of listed(element.children)) handle(id, key);
  handle(element.id, repeatIndex);
}
