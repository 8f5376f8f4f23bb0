import type { Id } from '../../../core/values';
import { getTemplate } from '../../../shell/templates';
import { sum } from '../../answers/amount';
import { settleSwitch } from '../../answers/flags';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex } from '../../types';
import { fieldType } from '../field-type';
import { countEntries, entriesOf, noEntries } from '../repeating';

/** How many entries a repeating element has. */
function getMax(id: Id, repeatIndex: RepeatIndex): number {
  const answer = openForm.storeData?.[id]?.[repeatIndex];
  return answer ? Object.keys(entriesOf(answer)).length : 0;
}

export const formRepeatable = fieldType({
  type: 'formRepeatable',
  empty: { opened: noEntries, prefilled: noEntries },
  values: countEntries,
  amount: sum,
  row(element: FormElement): string {
    settleSwitch(element.content, 'disableDelete');
    settleSwitch(element.content, 'disableNewRow');
    return getTemplate('tFormRepeatable')(element);
  },
  helpers: {
    /** The place among the entries before any is on show. */
    displayFormRepeatablePage({ id, repeatedCount = '0' }: FormElement): string {
      const count = getMax(id, repeatedCount);
      return count > 0 ? `1/${count}` : '0/0';
    },
  },
  operations: { getMax },
});
