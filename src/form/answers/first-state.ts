import type { Id } from '../../core/values';
import { openForm } from '../open-form';
import type { ChoiceRule, RepeatIndex } from '../types';
import { answerAt } from './answer-at';
import { settleVisible } from './flags';

/**
 * What the chosen options say about an element: the first rule that has a word on the matter, in
 * the order of the choices' ids.
 */
function ruled(id: Id, repeatIndex: RepeatIndex, matter: keyof ChoiceRule): ChoiceRule | undefined {
  for (const [choiceID, options] of Object.entries(openForm.eventMap[id] ?? {})) {
    if (!answerAt(openForm.storeData[choiceID], repeatIndex)) continue;
    for (const chosen of openForm.objects.formObject.getValue(choiceID, repeatIndex)) {
      const rule = options[String(chosen)]?.events;
      if (rule?.[matter] !== undefined) return rule;
    }
  }
  return undefined;
}

/** Whether a new answer is shown: as a chosen option has it, else as the definition has it. */
export function checkVisibility(id: Id, repeatIndex: RepeatIndex): boolean {
  const { content } = openForm.formFlat[id] ?? {};
  return settleVisible(ruled(id, repeatIndex, 'visible') ?? content);
}

/** What a chosen option wants a new answer to be; an empty text when none has a wish. */
export const checkValue = (id: Id, repeatIndex: RepeatIndex): unknown =>
  ruled(id, repeatIndex, 'set_value')?.set_value ?? '';
