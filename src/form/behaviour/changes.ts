import type { Id } from '../../core/values';
import { fieldTypeOf } from '../fields/field-type';
import { openForm } from '../open-form';
import type { RepeatIndex } from '../types';

/** What an answer leads to elsewhere. Where `at` is null every instance is meant. */
export type Change =
  | { id: Id; at: RepeatIndex | null; visible: unknown }
  | { id: Id; at: RepeatIndex | null; value: unknown }
  | { id: Id; at: RepeatIndex; required: unknown }
  /** Texts that a choice offers from now on beside its own, in place of those it offered before. */
  | { id: Id; at: RepeatIndex; options: unknown[] }
  /** Of the form, told in error reports. */
  | { status: unknown };

export function apply(change: Change): void {
  const { formObject } = openForm.objects;
  if ('status' in change) openForm.formExtraStoreData.status = change.status;
  else if ('visible' in change) formObject.setVisible(change.id, change.at, change.visible);
  else if ('value' in change) formObject.setValue(change.id, change.at, change.value);
  else if ('required' in change) {
    const { id, at, required } = change;
    // A record made for this alone would later take the answers that are meant for the one on show.
    if (openForm.storeData[id]?.[at]) formObject.setRequired(id, at, required);
  } else {
    const { id, at, options } = change;
    const repeatedCount = formObject.getRepeatedIndex(id, at) || 0;
    fieldTypeOf(openForm.formFlat[id]?.objecttype)?.offer?.({ id, repeatedCount }, options);
  }
}
