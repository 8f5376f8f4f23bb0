/** What companies let the options of a choice do to other elements. */
import { isAsked } from '../../../core/values';
import { optionOf } from '../../fields/formMultiple/answer';
import { dataIsRepeatable, dataIsRepeatInRepeat } from '../../instances/repeats';
import { openForm } from '../../open-form';
import type { Instance, RepeatIndex } from '../../types';
import type { Change } from '../changes';

/** What choosing an option leads to, in the order in which it is done. */
export function changesBy({ id, repeatedCount }: Instance, option: string): Change[] {
  const rules = optionOf(openForm.formFlat[id], option)?.event ?? {};
  const isRepeated = dataIsRepeatable({ id }) || dataIsRepeatInRepeat({ id });
  const at = isRepeated ? repeatedCount : null;
  return Object.entries(rules).flatMap(([target, rule]) =>
    openForm.formFlat[target] ? Object.entries(rule).flatMap(changeOf(target, at)) : [],
  );
}

const changeOf =
  (id: string, at: RepeatIndex | null) =>
  ([action, wanted]: [string, unknown]): Change[] => {
    if (action === 'visible') return [{ id, at, visible: wanted }];
    if (action === 'required') return [{ id, at: at ?? 0, required: wanted }];
    return action === 'set_value' ? [{ id, at, value: wanted }] : [];
  };

/** Takes a change back when its option isn't chosen any more. */
export function opposite(change: Change): Change {
  if ('visible' in change) return { ...change, visible: !isAsked(change.visible) };
  if ('required' in change) return { ...change, required: !isAsked(change.required) };
  return { ...change, value: '' };
}
