/** A repeatable block shows one entry at a time. Its content node tells which: "0" is none. */
import type { Id } from '../../../core/values';
import { settleSwitch } from '../../answers/flags';
import {
  addEntry,
  entriesAt,
  neighbours,
  newKey,
  removeEntry,
} from '../../behaviour/repeats/entries';
import { afterAdding, afterRemoving } from '../../behaviour/repeats/follow-up';
import { forget } from '../../binding/exec';
import { flushPending } from '../../effects';
import { containerOf } from '../../instances/containers';
import { openForm } from '../../open-form';
import tFormRepeatableContent from '../../page/tFormRepeatableContent.hbs';
import { type Instance, listed, type RepeatIndex } from '../../types';
import { confirmsDeletion } from '../confirm-deletion';

const NONE = '0';

const contentOf = (id: Id, repeatIndex: RepeatIndex): HTMLElement | null =>
  document.getElementById(`formRepeatable_${id}_${repeatIndex}_li`);

/** The block that a node stands in, also when it belongs to one of its fields. */
const blockAround = (node: Element): Instance =>
  openForm.getElement(node.closest('.sub-parent') ?? node);

const shownIn = (id: Id, repeatIndex: RepeatIndex): string =>
  contentOf(id, repeatIndex)?.getAttribute('repeatpage') ?? NONE;

const beside = (id: Id, repeatIndex: RepeatIndex): ReturnType<typeof neighbours> =>
  neighbours(entriesAt(id, repeatIndex), shownIn(id, repeatIndex));

export const getPreviousEntry = (id: Id, repeatIndex: RepeatIndex): string | false =>
  beside(id, repeatIndex).previous;

export const getNextEntry = (id: Id, repeatIndex: RepeatIndex): string | false =>
  beside(id, repeatIndex).next;

/** How many entries a repeating element has. */
export const getMax = (id: Id, repeatIndex: RepeatIndex): number =>
  Object.keys(entriesAt(id, repeatIndex)).length;

/** The key that the next entry will have. */
export const getNewEntryNumber = (id: Id, repeatIndex: RepeatIndex): string =>
  newKey(entriesAt(id, repeatIndex), repeatIndex);

/** Shows the place of the entry on show among all. */
export function updateCounter(id: Id, repeatIndex: RepeatIndex): void {
  const keys = Object.keys(entriesAt(id, repeatIndex));
  if (keys.length === 0) contentOf(id, repeatIndex)?.setAttribute('repeatpage', NONE);
  const counter = document.getElementById(`formRepeatable_${id}_${repeatIndex}_counter`);
  const place = keys.indexOf(shownIn(id, repeatIndex)) + 1;
  if (counter) counter.textContent = `${place}/${keys.length}`;
}

/** Shows an entry in place of the one on show, whose last answers are stored first. */
export function changePage(id: Id, repeatIndex: RepeatIndex, entry: RepeatIndex): void {
  const content = contentOf(id, repeatIndex);
  const page = content?.querySelector<HTMLElement>('.formRepeatable-content');
  const block = openForm.formFlat[id];
  if (!content || !page || !block) return;
  flushPending();
  const { children } = block;
  page.innerHTML = tFormRepeatableContent({ id, repeatedCount: entry, children });
  openForm.initContainer(page);
  content.setAttribute('repeatpage', String(entry));
  updateCounter(id, repeatIndex);
}

/** Shows the next entry, and makes one after the last. Gives its key. */
export function next(node: Element): string | undefined {
  const { id, repeatedCount } = blockAround(node);
  const block = openForm.formFlat[id];
  if (!block) return undefined;
  const known = getNextEntry(id, repeatedCount);
  if (known) {
    changePage(id, repeatedCount, known);
    return known;
  }
  if (openForm.readOnly || settleSwitch(block.content, 'disableNewRow')) return undefined;
  const key = addEntry(block, repeatedCount);
  changePage(id, repeatedCount, key);
  afterAdding(listed(block.children), key);
  openForm.objects.formCalculate.handle(id, repeatedCount);
  return key;
}

/** Adds an entry for a lookup; a block that isn't on the page gets none. */
export function addPage(id: Id, repeatIndex: RepeatIndex): string | undefined {
  const content = contentOf(id, repeatIndex);
  return content ? next(content) : undefined;
}

export function back(node: Element): void {
  const { id, repeatedCount } = blockAround(node);
  const previous = getPreviousEntry(id, repeatedCount);
  if (previous) changePage(id, repeatedCount, previous);
}

/** Asks first; then the entry on show goes, whatever has been tapped meanwhile. */
export async function askAndRemove(node: Element): Promise<void> {
  if (await confirmsDeletion()) openForm.exec(node, remove);
}

/** Takes the entry on show away and shows the one beside it. A block without any closes. */
export function remove(node: Element): void {
  const { id, repeatedCount } = blockAround(node);
  const block = openForm.formFlat[id];
  const content = contentOf(id, repeatedCount);
  const page = content?.querySelector<HTMLElement>('.formRepeatable-content');
  if (!block || !content || !page) return;
  if (shownIn(id, repeatedCount) === NONE) back(node);
  const shown = shownIn(id, repeatedCount);
  const { previous, next } = beside(id, repeatedCount);
  forget(page);
  if (shown !== NONE) {
    const stays = previous || next;
    if (stays) changePage(id, repeatedCount, stays);
    removeEntry(block, repeatedCount, shown);
    afterRemoving(block, repeatedCount, shown);
    updateCounter(id, repeatedCount);
    if (stays) return;
  }
  page.replaceChildren();
  containerOf(id, repeatedCount)?.querySelector<HTMLElement>('.open-button')?.click();
}
