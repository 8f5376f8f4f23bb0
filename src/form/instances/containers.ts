import type { Id } from '../../core/values';
import { parentIndex } from '../answers/answer-at';
import { tellChange } from '../fields/enter-text';
import { fieldTypeOf, type TextControl } from '../fields/field-type';
import { openForm } from '../open-form';
import errorMessage from '../page/errorMessage.hbs';
import type { RepeatIndex } from '../types';

const MESSAGE_TIME = 6000;

export const containerOf = (id: Id, repeatIndex: RepeatIndex): HTMLElement | null =>
  document.getElementById(`formObject_${id}_${repeatIndex}`);

/** Selects what carries these attributes. */
export const withAttributes = (attributes: Record<string, Id>): string =>
  Object.entries(attributes)
    .map(([name, value]) => `[${name}="${CSS.escape(String(value))}"]`)
    .join('');

/** The drawn containers of one instance, or of all; those of labels and sliders have no id. */
export function drawnContainers(id: Id, repeatIndex: RepeatIndex | null): HTMLElement[] {
  const own = repeatIndex !== null && containerOf(id, repeatIndex);
  if (own) return [own];
  const instance = { 'form-id': id, ...(repeatIndex !== null && { repeatedcount: repeatIndex }) };
  return [
    ...document.querySelectorAll<HTMLElement>(`.object-container${withAttributes(instance)}`),
  ];
}

/** The container of an instance, else that of the instance around it, else the first. */
export function getObjectDOM(id: Id, repeatIndex: RepeatIndex): HTMLElement | null {
  return (
    containerOf(id, repeatIndex) ?? containerOf(id, parentIndex(repeatIndex)) ?? containerOf(id, 0)
  );
}

/** Shows a message below an instance, in place of the one before, until it is answered anew or for a few seconds. */
export function appendError(
  id: Id,
  repeatedCount: RepeatIndex,
  message: string,
  place: Element | null | undefined = containerOf(id, repeatedCount)?.closest('li'),
): void {
  const messageID = `formObject_errorMessage_${id}_${repeatedCount}`;
  const drop = (): void => document.getElementById(messageID)?.remove();
  drop();
  const markup = errorMessage({ id, repeatedCount, message });
  place?.insertAdjacentHTML('beforeend', markup);
  place?.addEventListener('input', drop, { once: true });
  setTimeout(() => fadeOutEl(document.getElementById(messageID)), MESSAGE_TIME);
}

export function fadeOutEl(element: HTMLElement | null | undefined): void {
  if (!element?.style) return;
  let opacity = 1;
  const fade = (): void => {
    opacity -= 0.01;
    element.style.opacity = String(opacity);
    if (opacity > 0.05) requestAnimationFrame(fade);
    else element.remove();
  };
  fade();
}

/** Lets a field store what it shows, and set off what follows. An answer that it can't show stays. */
export function storeShown(field: TextControl): void {
  const { id, repeatedCount } = openForm.getElement(field);
  const { text } = (openForm.getValue(id, repeatedCount) || {}) as { text?: unknown };
  if (field.value === '' && text) return;
  tellChange(field);
}

/** The same for the field of an instance. */
export function triggerChange(id: Id, repeatIndex: RepeatIndex): void {
  const { objecttype } = openForm.formFlat[id] ?? {};
  const control = fieldTypeOf(objecttype)?.control?.(id, repeatIndex);
  if (control) storeShown(control);
}
