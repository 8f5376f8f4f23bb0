/** Entries of tables, repeatable blocks and lists of assets: how they are told apart, come and go. */
import type { Id } from '../../../core/values';
import { isRepeating } from '../../fields/field-type';
import { entriesOf } from '../../fields/repeating';
import { openForm } from '../../open-form';
import { type FormElement, listed, type RepeatIndex } from '../../types';

type Entries = Record<string, unknown>;

/** The entries of one instance of a repeating element; none when nobody has answered it. */
export function entriesAt(id: Id, repeatIndex: RepeatIndex): Entries {
  const answer = openForm.storeData?.[id]?.[repeatIndex];
  return answer ? entriesOf(answer) : {};
}

/** The number after that of the last: a gap in between stays one. */
export function newKey(entries: Entries, repeatIndex: RepeatIndex): string {
  const last = Object.keys(entries).at(-1)?.split('_')[1] ?? 0;
  return `${repeatIndex}_${Number(last) + 1}`;
}

/** The entries beside one; beside none there is the first. */
export function neighbours(
  entries: Entries,
  shown: string,
): { previous: string | false; next: string | false } {
  const keys = Object.keys(entries);
  if (shown === '0') return { previous: keys[0] ?? false, next: keys[0] ?? false };
  const place = keys.indexOf(shown);
  if (place === -1) return { previous: false, next: false };
  return { previous: keys[place - 1] ?? false, next: keys[place + 1] ?? false };
}

/** Makes room for one more, with an answer for each of its fields. Gives its key. */
export function addEntry(
  element: FormElement,
  repeatIndex: RepeatIndex,
  wantedKey?: string,
): string {
  openForm.prepareStore(element, repeatIndex);
  const entries = entriesAt(element.id, repeatIndex);
  const key = wantedKey ?? newKey(entries, repeatIndex);
  entries[key] = key;
  const children = listed(element.children);
  for (const child of children) openForm.prepareStore(child, key);
  showByRules(children, key);
  return key;
}

/** Once all of them have an answer: what is chosen in one may hide another. */
export function showByRules(elements: FormElement[], repeatIndex: RepeatIndex): void {
  for (const { id } of elements) {
    const answer = openForm.storeData[id]?.[repeatIndex];
    if (answer) answer.visible = openForm.checkVisibility(id, repeatIndex);
  }
}

export function removeEntry(element: FormElement, repeatIndex: RepeatIndex, key: string): void {
  for (const { id } of listed(element.children)) dropAnswer(id, key);
  delete entriesAt(element.id, repeatIndex)[key];
}

/** Gives the key of the last. */
export function removeEntries(element: FormElement, repeatIndex: RepeatIndex): string | undefined {
  if (!isRepeating(element)) return undefined;
  const keys = Object.keys(entriesAt(element.id, repeatIndex));
  for (const key of keys) removeEntry(element, repeatIndex, key);
  return keys.at(-1);
}

/** With all that is remembered of it: the next instance may get the same index. */
export function dropAnswer(id: Id, repeatIndex: RepeatIndex): void {
  delete openForm.storeData[id]?.[repeatIndex];
  delete openForm.formMultipleLC[id]?.[repeatIndex];
}
