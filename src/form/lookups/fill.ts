/** What a row of a table writes into the form. */
import { type Id, sameId } from '../../core/values';
import { isRepeating, repeatsOf } from '../fields/field-type';
import { parentOf } from '../instances/repeats';
import { openForm } from '../open-form';
import { type FormElement, type Instance, listed, type RepeatIndex } from '../types';
import type { LookupRecord, LookupSettings, Target } from './settings';

/** Hears of every input that has been written, for what follows from its new text. */
export type OnWritten = (input: HTMLElement) => void;

/** What keys lead to. Nothing, 0 and false are all an empty text. */
const valueAt = (record: unknown, path: string): unknown =>
  path.split('|').reduce((value, key) => memberOf(value, key) || '', record);

const memberOf = (value: unknown, key: string): unknown =>
  typeof value === 'object' && value !== null && Object.hasOwn(value, key)
    ? (value as LookupRecord)[key]
    : '';

function write(id: Id, at: RepeatIndex, value: unknown, onWritten: OnWritten): void {
  const input = openForm.objects.formObject.setValue(id, at, value);
  if (input) onWritten(input);
}

/** Writes a row into the fields that are linked to a lookup, in the order of the links. */
export function fillFromRow(
  field: Instance,
  { lookupSettings }: LookupSettings,
  record: LookupRecord,
  onWritten: OnWritten,
): void {
  for (const { objectid, entry, repeat } of listed(lookupSettings)) {
    const value = valueAt(record, entry);
    if (repeat) {
      const elements = value && typeof value === 'object' ? listed(value as LookupRecord[]) : [];
      const container = openForm.formFlat[objectid];
      fillEntries(container, field, elements, listed(repeat), memberOf, onWritten);
    } else if (!sameId(objectid, field.id)) {
      write(objectid, field.repeatedCount, value, onWritten);
    }
  }
}

/** Writes each row into an entry of its own: of the table or block in which the linked fields stand. */
export function fillFromRows(
  field: Instance,
  { lookupSettings }: LookupSettings,
  records: readonly LookupRecord[],
  onWritten: OnWritten,
): void {
  const targets = listed(lookupSettings);
  const [container] = targets
    .map(({ objectid }) => parentOf(objectid))
    .filter((parent) => isRepeating(parent))
    .sort((one, other) => Number(one?.id) - Number(other?.id));
  fillEntries(container, field, records, targets, valueAt, onWritten);
}

/** What stood in the table or block goes, unless it takes no new entries: then all stays as it is. */
function fillEntries(
  container: FormElement | undefined,
  { repeatedCount }: Instance,
  records: readonly LookupRecord[],
  targets: readonly Target[],
  read: (record: LookupRecord, entry: string) => unknown,
  onWritten: OnWritten,
): void {
  const repeats = repeatsOf(container);
  if (!container || !repeats || repeats.takesEntries?.(container) === false) return;
  const { addRepeatableEntry, clearRepeatable, getRepeatedIndex } = openForm.objects.formObject;
  const at = getRepeatedIndex(container.id, repeatedCount) || 0;
  clearRepeatable(container.id, at);
  for (const record of records) {
    const key = addRepeatableEntry(container.id, at);
    if (key === undefined) return;
    for (const { objectid, entry } of targets) {
      write(objectid, key, read(record, entry), onWritten);
    }
  }
}
