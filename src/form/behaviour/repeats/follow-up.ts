/** What follows when something has been repeated or taken away. */
import { openForm } from '../../open-form';
import { type FormElement, listed, type RepeatIndex } from '../../types';

/** New fields tell the answers with which they begin. They are on the page by now. */
export function afterAdding(elements: FormElement[], repeatIndex: RepeatIndex): void {
  for (const element of elements) {
    openForm.objects.formObject.triggerChange(element.id, repeatIndex);
    countIn(element, repeatIndex);
  }
}

/** Sums in which a new field counts are done again, and the field itself when it is one. */
export function countIn({ id, name, objecttype }: FormElement, repeatIndex: RepeatIndex): void {
  const { formCalculate } = openForm.objects;
  formCalculate.handle(id, repeatIndex);
  // It may use nothing but what stands elsewhere.
  if (objecttype === 'formCalculate') formCalculate.update(name, repeatIndex);
}

/** Sums in which an entry was counted are done again. */
export function afterRemoving(element: FormElement, repeatIndex: RepeatIndex, key: string): void {
  const { handle } = openForm.objects.formCalculate;
  for (const { id } of listed(element.children)) handle(id, key);
  handle(element.id, repeatIndex);
}
