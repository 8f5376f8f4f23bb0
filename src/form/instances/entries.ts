/** Entries of repeating elements as others add and clear them: lookups, lists of assets, rules. */
import type { Id } from '../../core/values';
import { removeEntries } from '../behaviour/repeats/entries';
import { afterRemoving } from '../behaviour/repeats/follow-up';
import { forget } from '../binding/exec';
import { next, updateCounter } from '../fields/formRepeatable/paging';
import { addRow } from '../fields/formRow/actions';
import { lineUpTables } from '../fields/formRow/line-up';
import { isRepeating } from '../fields/repeating';
import { openForm } from '../open-form';
import type { RepeatIndex } from '../types';
import { containerOf } from './containers';

export function addRepeatableEntry(id: Id, repeatIndex: RepeatIndex): string | undefined {
  const element = openForm.formFlat[id];
  if (!isRepeating(element)) return undefined;
  if (element?.objecttype !== 'formRepeatable') return addRow(id, repeatIndex);
  const content = containerOf(id, repeatIndex)?.querySelector('.sub-parent');
  return content ? next(content) : undefined;
}

export function clearRepeatable(id: Id, repeatIndex: RepeatIndex): void {
  const element = openForm.formFlat[id];
  if (!element || !isRepeating(element)) return;
  const drawn = containerOf(id, repeatIndex)?.querySelectorAll(
    '.formAsset-tbody, .formRow-tbody, .formRepeatable-content',
  );
  for (const body of drawn ?? []) {
    forget(body);
    body.replaceChildren();
    lineUpTables(body);
  }
  afterRemoving(element, repeatIndex, removeEntries(element, repeatIndex));
  updateCounter(id, repeatIndex);
}
