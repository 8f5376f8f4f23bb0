/** Further instances of a repeatable section. */
import { dropAnswer, removeEntries, showByRules } from '../../behaviour/repeats/entries';
import { afterAdding, afterRemoving } from '../../behaviour/repeats/follow-up';
import { copyTemplate } from '../../behaviour/repeats/template-answers';
import { forget } from '../../binding/exec';
import { openForm } from '../../open-form';
import { toggleFilledBlocks } from '../../page/sections';
import tFormSubheaderRepeat from '../../page/tFormSubheaderRepeat.hbs';
import { listed, type Section } from '../../types';
import { confirmsDeletion } from '../confirm-deletion';

/** Blocks open once the instance has been drawn. */
const DRAWING_TIME = 100;

/**
 * Adds an instance at the end: first its answers, then its place on the page, then the calculation
 * and the follow-up.
 */
export function repeat(node: Element): void {
  const { id } = openForm.getElement(node);
  const section = openForm.formFlat[id] as Section | undefined;
  const area = openForm.getContainer(node)?.querySelector('.formSubheader-repeatable');
  if (!section || !area) return;
  const indexes = Object.keys(openForm.storeData[id] ?? {});
  // Whole-number keys come in ascending order, so the last is the highest. Keys 0 and 2 give 3,
  // and no keys give 0. A gap left by a removed instance isn't filled.
  const index = String(Number(indexes.at(-1) ?? -1) + 1);
  const questions = listed(section.question);
  // Section and questions need a place in the store under the new index before template answers
  // are copied and the instance is drawn.
  for (const element of [section, ...questions]) openForm.prepareStore(element, index);
  const hasEntries = copyTemplate(section, index);
  showByRules(questions, index);

  // Counts instances and not keys: after 0 and 2 comes item 3.
  const itemNumber = indexes.length + 1;
  area.insertAdjacentHTML(
    'beforeend',
    tFormSubheaderRepeat({ id, repeatedCount: index, itemNumber, question: section.question }),
  );
  const instance = area.lastElementChild as HTMLElement;
  openForm.initContainer(instance);
  openForm.objects.formCalculate.handle(id, index);
  for (const assets of instance.querySelectorAll('.formAsset-container')) {
    assets.dispatchEvent(new CustomEvent('fetch-assets', { bubbles: true }));
  }
  afterAdding(questions, index);
  // Taken now, so that the timer asks about the form in which the instance was drawn, even if
  // another has been opened by then.
  const { signal } = openForm;
  if (hasEntries) setTimeout(() => !signal.aborted && toggleFilledBlocks(instance), DRAWING_TIME);
}

/** Asks first. */
export async function remove(node: Element): Promise<void> {
  const instance = node.closest<HTMLElement>('.formSubheader-repeat-container');
  if (!instance || !(await confirmsDeletion())) return;
  // Read after the question but before the instance leaves the page.
  const { id, repeatedCount } = openForm.getElement(instance);
  const section = openForm.formFlat[id] as Section | undefined;
  if (!section) return;
  forget(instance);
  // Questions go before their section. What removeEntries gives is kept for afterRemoving, which
  // runs once the answer has been dropped.
  for (const element of [...listed(section.question), section]) {
    const entry = removeEntries(element, repeatedCount);
    dropAnswer(element.id, repeatedCount);
    afterRemoving(element, repeatedCount, entry);
  }

  // Remembered first, as a removed instance has no parent.
  const area = instance.parentElement;
  instance.remove();
  area?.querySelectorAll('.itemNumber').forEach((number, place) => {
    // The first instance stands outside this area, so numbers here begin at 2. If item 3 of 4
    // goes, item 4 becomes 3, while the keys in the store stay as they were.
    number.textContent = String(place + 2);
  });
}
