/** From a tap on an option to the stored answer, and to whatever follows a new answer. */
import type { Id } from '../../../core/values';
import { apply } from '../../behaviour/changes';
import { choose, mark } from '../../behaviour/choices/choose';
import { changesBy, opposite } from '../../behaviour/choices/rules';
import { tellNewAnswer } from '../../behaviour/new-answer';
import { openForm } from '../../open-form';
import type { Instance, LastChoice } from '../../types';
import type { ChoiceValue } from './answer';
import { type Control, showChosen, tapped } from './controls';

/** Hears a control. A field that was drawn anew since has another one in its place. */
export function change(heard: Control): void {
  const control = (document.getElementById(heard.id) as Control | null) ?? heard;
  const { id, repeatedCount, choiceType } = openForm.getElement(control);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return;
  const option = tapped(control);
  const value = openForm.storeData[id]?.[repeatedCount]?.value as ChoiceValue;
  if (option && choiceType === 'checkbox') {
    const last = lastChoices(id);
    last[repeatedCount] = mark(value, last[repeatedCount], option);
  }
  setData(control);
}

/** Stores what has been tapped, and lets the rules of options end and begin. */
export function setData(control: Control): void {
  const { id, repeatedCount } = openForm.getElement(control);
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return;
  const answer = openForm.storeData[id]?.[repeatedCount];
  const option = tapped(control);
  if (!answer || !option) return;
  const last = lastChoices(id);
  const { choiceType } = openForm.formFlat[id]?.content ?? {};
  const chosen = choose(
    String(choiceType),
    answer.value as ChoiceValue,
    last[repeatedCount],
    option,
  );
  if (!chosen) return;
  answer.value = chosen.value;
  last[repeatedCount] = chosen.last;
  showChosen(control);

  const instance = { id, repeatedCount };
  for (const key of chosen.ended) undoEvent(instance, control, key);
  if (chosen.begun !== undefined) doEvent(instance, control, chosen.begun);
  tellOthers(instance, option.key);
}

/** Of each instance of a choice. */
function lastChoices(id: Id): Record<string, LastChoice> {
  const known = openForm.formMultipleLC[id] ?? {};
  openForm.formMultipleLC[id] = known;
  return known;
}

/** Applies what choosing an option does to other elements. */
export const doEvent = (choice: Instance, _node: Element | null, option: string): void =>
  changesBy(choice, option).forEach(apply);

/** Takes it back. */
export function undoEvent(
  choice: Instance,
  _node: Element | null,
  option: string,
  done?: () => void,
): void {
  changesBy(choice, option).map(opposite).forEach(apply);
  done?.();
}

/** @param option the one that was tapped; rules hear of nothing else */
export function tellOthers(choice: Instance, option?: string): void {
  const { id, repeatedCount } = choice;
  const { formObject } = openForm.objects;
  tellNewAnswer(choice, { rules: option });
  for (const target of Object.values(openForm.formCopyToEvent[id] ?? {})) {
    formObject.setValue(target, repeatedCount, formObject.getValue(id, repeatedCount).join(' '));
  }
}
