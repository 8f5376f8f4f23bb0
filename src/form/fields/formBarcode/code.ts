/** A code that has been scanned or typed, with where that was. */

import { geo } from '../../../api/network/geo';
import type { Id } from '../../../core/values';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import { answerAround, sameAnswer } from '../../opening';
import { getLocationValue } from '../../page/details';
import type { AnswerRecord, RepeatIndex } from '../../types';
import { enterText } from '../enter-text';
import { fillLinkedFields } from './linked-fields';

export interface Code {
  text: string;
  date?: number;
  lat?: number | '';
  lng?: number | '';
}

/** Stores the code in a field's input. */
export function setData(input: HTMLInputElement): void {
  const answer = answerAround<Code>(input);
  if (!answer) return;
  const { id, repeatedCount } = openForm.getElement(input);
  updateView(input);
  void findPlace(answer);
  answer.value = { ...answer.value, text: input.value };
  openForm.labelEmitter.emit(id, repeatedCount);
  void fillLinkedFields(id, repeatedCount, input.value);
}

/** Adds where that was, once the phone knows. */
async function findPlace(answer: AnswerRecord<Code> & { value: Code }): Promise<void> {
  const isThere = sameAnswer(answer);
  const point = await geo.getCoords.promise().catch(() => undefined);
  if (!point || !isThere()) return;
  answer.value = { ...answer.value, ...point };
  const container = containerOf(answer.id, answer.repeatedCount);
  if (container) updateView(container);
}

/** Shows when and where a field's code was scanned. */
export function updateView(node: Element): void {
  const { id, repeatedCount } = openForm.getElement(node);
  const details = openForm.getContainer(node)?.querySelector('.formBarcode-details');
  const element = openForm.formFlat[id];
  if (details && element) details.innerHTML = getLocationValue(element, repeatedCount);
}

/** Writes a code into the field's input, which stores it. */
export function setValue(node: Element, text: unknown): HTMLInputElement | null {
  const container = openForm.getContainer(node);
  const input = container?.querySelector<HTMLInputElement>('.formBarcode-value') ?? null;
  if (input) enterText(input, String(text));
  return input;
}

/** Answers with a code from elsewhere, drawn or not. */
export function enter(id: Id, repeatIndex: RepeatIndex, text: unknown): HTMLElement | null {
  openForm.checkIfObjectIsValid(id, repeatIndex);
  const answer = openForm.storeData[id]?.[repeatIndex];
  if (answer) answer.value = { ...(answer.value as object), text };
  const container = containerOf(id, repeatIndex);
  return container && setValue(container, text);
}
