/** What companies let the options of a choice do to other elements. */
import { type Id, isAsked } from '../../../core/values';
import { optionOf } from '../../fields/formMultiple/answer';
import { dataIsRepeatable, dataIsRepeatInRepeat } from '../../instances/repeats';
import { openForm } from '../../open-form';
import type { ChoiceRule, RepeatIndex } from '../../types';

export interface Instance {
  id: Id;
  repeatedCount: RepeatIndex;
}

export interface Effect {
  action: keyof ChoiceRule;
  id: string;
  /** Without one every instance changes. */
  repeatIndex: RepeatIndex | null;
  value: unknown;
}

/** What choosing the option does, in the order in which it is done. */
export function effectsOf({ id, repeatedCount }: Instance, option: string): Effect[] {
  const { event = {} } = optionOf(openForm.formFlat[id], option) ?? {};
  const isRepeated = Boolean(dataIsRepeatable({ id })) || dataIsRepeatInRepeat({ id });
  const everywhere = { visible: null, set_value: null, required: 0 };
  return Object.entries(event)
    .filter(([target]) => openForm.formFlat[target])
    .flatMap(([target, rule]) =>
      (Object.keys(rule) as Effect['action'][])
        .filter((action) => action in everywhere)
        .map((action) => ({
          ...{ action, id: target, value: rule[action] },
          repeatIndex: isRepeated ? repeatedCount : everywhere[action],
        })),
    );
}

/** What takes an effect back when the option isn't chosen any more. */
export const opposite = (effect: Effect): Effect => ({
  ...effect,
  value: effect.action === 'set_value' ? '' : !isAsked(effect.value),
});

export function apply(effects: Effect[]): void {
  const { setVisible, setRequired, setValue } = openForm.objects.formObject;
  for (const { action, id, repeatIndex, value } of effects) {
    if (action === 'visible') setVisible(id, repeatIndex, value);
    else if (action === 'set_value') setValue(id, repeatIndex, value);
    // Making an answer that nobody sees would draw later changes to it.
    else if (openForm.storeData[id]?.[repeatIndex ?? 0]) setRequired(id, repeatIndex ?? 0, value);
  }
}
