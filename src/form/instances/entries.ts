/** Entries of repeating elements as others add and clear them: lookups, lists of assets, rules. */
import type { Id } from '../../core/values';
import { entriesAt, removeEntry } from '../behaviour/repeats/entries';
import { afterRemoving } from '../behaviour/repeats/follow-up';
import { forget } from '../binding/exec';
import { next, updateCounter } from '../fields/formRepeatable/paging';
import { addRow } from '../fields/formRow/actions';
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
  if (!element) return;
  const drawn = containerOf(id, repeatIndex)?.querySelectorAll(
    '.formAsset-tbody, .formRow-tbody, .formRepeatable-content',
  );
  for (const body of drawn ?? []) {
    forget(body);
    body.replaceChildren();
  }
  const keys = Object.keys(entriesAt(id, repeatIndex));
  for (const key of keys) removeEntry(element, repeatIndex, key);
  afterRemoving(element, repeatIndex, keys.at(-1) ?? String(repeatIndex));
  updateCounter(id, repeatIndex);
}
