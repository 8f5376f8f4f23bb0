/*
 * Stores the slider's answer, whether people move it or other code does. Both ways end in `store`,
 * which changes the answer and then tells the form about it.
 */
import type { Id } from '../../../core/values';
import { tellNewAnswer } from '../../behaviour/new-answer';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';

/** Stores where people have put the slider, or the number in the box beside it. */
export function setData(input: HTMLInputElement): void {
  const { id, repeatedCount } = openForm.getElement(input);
  if (openForm.checkIfObjectIsValid(id, repeatedCount)) store(id, repeatedCount, input.value);
}

/** Moves the slider from elsewhere. */
export function setValue(id: Id, repeatIndex: RepeatIndex, value: unknown): null {
  // An emptied value counts as 0.
  const place = value === '' ? 0 : value;
  const input = document.getElementById(`formSlider_${id}_${repeatIndex}`);
  if (input instanceof HTMLInputElement) {
    input.value = String(place);
    // Lets listeners follow as if somebody had moved the slider. A range input corrects what it is
    // given, so setData may later store another value than the one stored here at once.
    input.dispatchEvent(new Event('input', { bubbles: true }));
  }
  store(id, repeatIndex, place);
  return null;
}

function store(id: Id, repeatIndex: RepeatIndex, value: unknown): void {
  const answer = openForm.storeData[id]?.[repeatIndex];
  // Without an answer nothing is stored, but the news still goes out.
  if (answer) answer.value = value;
  tellNewAnswer({ id, repeatedCount: repeatIndex }, { rules: undefined });
}
