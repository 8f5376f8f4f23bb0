/** Labels mention other elements of the form and show what is answered there. */
import type { Id } from '../../../core/values';
import { parentIndex } from '../../answers/answer-at';
import { parentOf } from '../../instances/repeats';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { isRepeating } from '../field-type';

/** From now on the label hears of new answers of the element. Variables don't change. */
export function hookMention(id: string, labelID: Id): void {
  if (!id || id.includes('company_') || id.includes('user_')) return;
  openForm.formLabelHook[id] ??= {};
  openForm.formLabelHook[id][labelID] = labelID;
}

export const labelEmitter = {
  /** Shows the new answer of an instance wherever labels mention the element. */
  emit(id: Id, repeatIndex: RepeatIndex): void {
    if (!openForm.formLabelHook[id]) return;
    for (const mention of drawnMentions()) {
      if (sourceOf(mention) === String(id)) fill(mention, String(repeatIndex));
    }
  },
};

/** Fills what labels mention that have just come into the page. */
export function fillMentions(inside: HTMLElement): void {
  const sources = new Set(Array.from(inside.getElementsByClassName('mention'), sourceOf));
  for (const mention of drawnMentions()) if (sources.has(sourceOf(mention))) fill(mention);
}

/** The browser keeps this list up to date: asking for it searches nothing. */
const drawnMentions = (): Iterable<Element> =>
  document.getElementById('formPage_content')?.getElementsByClassName('mention') ?? [];

const sourceOf = (mention: Element): string => mention.getAttribute('data-id') ?? '';

/** @param changed the instance with a new answer; left out, any may have one. */
function fill(mention: Element, changed?: string): void {
  const id = sourceOf(mention);
  const answered = Object.keys(openForm.storeData[id] ?? {});
  const label = mention.closest('[form-id]');
  const at = label?.getAttribute('repeatedcount') ?? '';
  const parent = parentOf(id);
  if (!parent) return;
  const labelParent = parentOf(label?.getAttribute('form-id') ?? '');

  let shown: string[];
  if (labelParent === parent) {
    if (changed !== undefined && changed !== at) return;
    shown = [at];
  } else if (!isRepeating(parent)) {
    // Of one that has just been deleted nothing is left to tell.
    shown = answered.includes(changed ?? '') ? [changed ?? ''] : answered.slice(-1);
  } else if (labelParent === parentOf(parent.id)) {
    if (changed !== undefined && parentIndex(changed) !== at) return;
    shown = answered.filter((entry) => parentIndex(entry) === at);
  } else shown = answered;
  mention.textContent = shown.map((index) => shownAnswer(id, index)).join(', ');
}

const shownAnswer = (id: Id, repeatIndex: RepeatIndex): string =>
  openForm.objects.formObject
    .getValue(id, repeatIndex, true)
    .filter((value) => !Number.isNaN(value)) // of a slider that nobody has moved
    .join(', ');
