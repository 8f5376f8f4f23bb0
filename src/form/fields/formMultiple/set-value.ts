import type { Id } from '../../../core/values';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { addOther, enter } from './added';
import { type ChoiceValue, optionsOf, plainText } from './answer';
import { showNothing, tap } from './controls';
import { tellOthers } from './store';

/** Stands for no choice. Lists may have an option with this text. */
const NOTHING = '-';

const emptied: Record<string, () => ChoiceValue> = {
  dropdown: () => ({ other: {} }),
  checkbox: () => ({}),
  radio: () => ({}),
  button: () => ({}),
};

/**
 * Chooses the options with these texts: on the page as if somebody had tapped them, else in the
 * answer. A text that no option has becomes one of its own.
 */
export function setValue(id: Id, repeatedCount: RepeatIndex, wanted: unknown): null {
  const element = openForm.formFlat[id];
  const answer = openForm.storeData[id]?.[repeatedCount];
  const choiceType = String(element?.content.choiceType);
  const chosen = emptied[choiceType]?.();
  if (!element || !answer || !chosen) return null;

  answer.value = chosen;
  const choice = { id, repeatedCount };
  const container = containerOf(id, repeatedCount);
  if (container) showNothing(container);
  let isTapped = false;
  for (const text of textsOf(wanted)) {
    const plain = plainText(text);
    const options = optionsOf(element).filter(([, { item }]) => plainText(item) === plain);
    if (options.length === 0 && text === NOTHING) continue;
    isTapped = container !== null;
    for (const [key] of options) {
      if (container) tap(choice, key);
      else chosen[key] = plain;
    }
    if (options.length > 0) continue;
    if (container) addOther(choice, text);
    // A list shows what it holds, so it gets no option that isn't on show.
    else if (choiceType !== 'dropdown') {
      for (const key of enter(choice, [text]).keys) chosen[key] = text;
    }
  }
  // A tap tells sums and labels by itself; without one they have to be told.
  if (!isTapped) tellOthers(choice);
  return null;
}

function textsOf(wanted: unknown): string[] {
  if (!wanted || String(wanted) === '') return [NOTHING];
  return (Array.isArray(wanted) ? wanted : [wanted]).map(String);
}
