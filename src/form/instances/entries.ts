/** Entries of repeating elements as others add and clear them: lookups, lists of assets, rules. */
import type { Id } from '../../core/values';
import { removeEntries } from '../behaviour/repeats/entries';
import { afterRemoving } from '../behaviour/repeats/follow-up';
import { forget } from '../binding/exec';
import { repeatsOf } from '../fields/field-type';
import { openForm } from '../open-form';
import type { RepeatIndex } from '../types';
import { containerOf } from './containers';

/**
 * Gives undefined when the element is unknown or does not repeat.
 */
export function addRepeatableEntry(id: Id, repeatIndex: RepeatIndex): string | undefined {
  return repeatsOf(openForm.formFlat[id])?.add(id, repeatIndex);
}

export function clearRepeatable(id: Id, repeatIndex: RepeatIndex): void {
  const element = openForm.formFlat[id];
  const repeats = repeatsOf(element);
  if (!element || !repeats) return;
  const body = containerOf(id, repeatIndex)?.querySelector(`.${repeats.bodyClass}`);
  if (body) {
    // Has to come before the rows are taken out, while the body still holds them.
    forget(body);
    body.replaceChildren();
  }
  // The stored entries go even when no body is drawn. What comes back is needed by
  // `afterRemoving`, so that call stays last.
  const last = removeEntries(element, repeatIndex);
  repeats.showNone?.(id, repeatIndex);
  afterRemoving(element, repeatIndex, last);
}
