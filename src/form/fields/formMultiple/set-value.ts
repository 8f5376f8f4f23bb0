import type { Id } from '../../../core/values';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { type ChoiceValue, optionsOf, plainText } from './answer';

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
  const container = containerOf(id, repeatedCount);
  for (const text of textsOf(wanted)) {
    const options = optionsOf(element).filter(([, { item }]) => plainText(item) === text);
    for (const [key] of options) {
      if (container) choose(id, repeatedCount, choiceType, key);
      else chosen[key] = text;
    }
    // A list shows what it holds, so it gets no option that isn't on show.
    const canAdd = container || choiceType !== 'dropdown';
    if (options.length === 0 && text !== NOTHING && canAdd) {
      const target = container ?? { id, repeatedCount, choiceType };
      openForm.objects.formMultiple.addOther?.(target, text);
    }
  }
  return null;
}

function textsOf(wanted: unknown): string[] {
  if (!wanted || String(wanted) === '') return [NOTHING];
  return (Array.isArray(wanted) ? wanted : [wanted]).map(plainText);
}

function choose(id: Id, repeatIndex: RepeatIndex, choiceType: string, key: string): void {
  const name = `formMultiple_${id}_${repeatIndex}`;
  const control = document.getElementById(choiceType === 'dropdown' ? name : `${name}_${key}`);
  if (control instanceof HTMLSelectElement) control.value = key;
  else if (control instanceof HTMLInputElement) control.checked = true;
  control?.dispatchEvent(new Event('change', { bubbles: true }));
}
