/** The result of a calculation: rounded, shown, stored and passed on. */
import type { Id } from '../../../core/values';
import { shownResult } from '../../fields/formCalculate/shown-result';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { tellNewAnswer } from '../new-answer';

const MOST_DECIMALS = 7;
/** Lifts what the machine keeps just below a half, such as 1.005. */
const NUDGE = 0.00000001;

export function setValue(id: Id, repeatIndex: RepeatIndex, result: unknown): void {
  const { decimalSpaces } = openForm.formFlat[id]?.content ?? {};
  keepResult(id, repeatIndex, rounded(Number(result) || 0, decimalSpaces));
}

/** Stores a result, or that there is none, and lets whatever depends on it know. */
export function keepResult(id: Id, repeatIndex: RepeatIndex, text: number | ''): void {
  openForm.checkIfObjectIsValid(id, repeatIndex);
  const answer = openForm.storeData[id]?.[repeatIndex];
  const element = openForm.formFlat[id];
  if (!answer || !element) return;
  const output = document.getElementById(`formCalculate_${id}_${repeatIndex}`);
  if (output) output.textContent = shownResult(element.content, text);
  (answer.value as { text: unknown }).text = text;

  tellNewAnswer({ id, repeatedCount: repeatIndex }, { rules: text, payments: text });
}

/** Halves go up. What has no end, such as a division by 0, is no result. */
function rounded(result: number, decimalSpaces: unknown): number | '' {
  const wanted = Number(decimalSpaces);
  const decimals = [0, 1, 2, 3, 4, 5, 6].includes(wanted) ? wanted : MOST_DECIMALS;
  const factor = 10 ** decimals;
  const number = Math.round((result + NUDGE) * factor) / factor;
  return Number.isFinite(number) ? number + 0 : ''; // -0 is 0
}
