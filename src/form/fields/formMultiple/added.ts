/** Options that aren't in the definition: people, linked lists and tables add them. */
import type { Id } from '../../../core/values';
import { containerOf } from '../../instances/containers';
import { parentOf } from '../../instances/repeats';
import { openForm } from '../../open-form';
import { formObject, formObjectElement } from '../../page/draw';
import type { Instance, RepeatIndex } from '../../types';
import { repeatsOf } from '../field-type';
import { type ChoiceValue, freeSlot, optionsOf, plainText } from './answer';
import { drawOptions, mount, optionsShown, removeOption, tap } from './controls';

/** A node of a choice, or an instance of one that may not be on the page. */
type Target = Element | (Instance & { choiceType?: string });

type Texts = Record<string, string>;

const answerIn = ({ id, repeatedCount }: Instance): ChoiceValue | undefined =>
  openForm.storeData[id]?.[repeatedCount]?.value as ChoiceValue | undefined;

const textsOf = (texts: unknown): string[] => [texts].flat().map(String).filter(Boolean);

/**
 * The added options by slot. One that nobody has chosen any more has left the answer, but is still
 * on show for whoever comes back to it.
 */
function addedTo(choice: Instance): Texts {
  const { other, ...chosen } = answerIn(choice) ?? {};
  const shown = optionsShown(containerOf(choice.id, choice.repeatedCount));
  const added = Object.entries({ ...shown, ...chosen, ...other });
  return Object.fromEntries(
    added.filter(([key]) => key.startsWith('_')).map(([key, text]) => [key, String(text)]),
  );
}

/** The first number that no added option has. */
export const emptyOtherSlot = (choice: Instance): number => freeSlot(addedTo(choice));

/**
 * Offers texts that aren't options yet. All that are given are chosen too, unless told otherwise; of
 * several, a list takes the first and radio buttons the last that is new.
 */
export function addOther(target: Target | null, texts: unknown, dontSelect = false): void {
  if (!target) return;
  const { id, repeatedCount } = target instanceof Element ? openForm.getElement(target) : target;
  const choice = { id, repeatedCount };
  const { keys, added } = enter(choice, textsOf(texts));
  if (!containerOf(id, repeatedCount)) return;
  drawOptions(choice, added, !dontSelect);
  if (!dontSelect && keys.length > 0) select(choice, keys, added);
}

/** Puts texts among the options. Gives the key of each, and which of them are new. */
export function enter(choice: Instance, texts: string[]): { keys: string[]; added: Texts } {
  const element = openForm.formFlat[choice.id];
  if (!element || !openForm.checkIfObjectIsValid(choice.id, choice.repeatedCount)) {
    return { keys: [], added: {} };
  }
  const offered = optionsOf(element);
  const known = addedTo(choice);
  const keyOf = new Map(offered.map(([key, { item }]) => [plainText(item), key]));
  for (const [slot, text] of Object.entries(known)) keyOf.set(text, slot);

  const { other = {} } = answerIn(choice) ?? {};
  const added: Texts = {};
  let free = 1;
  for (const text of texts) {
    if (keyOf.has(text)) continue;
    free = freeSlot(known, free);
    const slot = `_${free}`;
    keyOf.set(text, slot);
    known[slot] = text;
    added[slot] = text;
  }
  const keys = texts.flatMap((text) => keyOf.get(text) ?? []);
  for (const key of keys) if (known[key]) other[key] = known[key];
  return { keys, added };
}

function select(choice: Instance, keys: string[], added: Texts): void {
  const answer = openForm.storeData[choice.id]?.[choice.repeatedCount];
  const { choiceType } = openForm.formFlat[choice.id]?.content ?? {};
  if (!answer) return;
  if (choiceType === 'checkbox') {
    answer.value = { ...answerIn(choice), ...added };
    for (const key of keys) tap(choice, key);
    return;
  }
  const key =
    (choiceType === 'dropdown' ? keys[0] : (Object.keys(added).at(-1) ?? keys.at(-1))) ?? '';
  // What an earlier option has done to other elements stays.
  if (choiceType !== 'dropdown' && added[key]) answer.value = { other: {}, [key]: added[key] };
  tap(choice, key);
}

/** Withdraws added options. One that is chosen stays, and stays in sight. */
export function removeOther(node: Element | null, texts: unknown): void {
  if (!node) return;
  const { id, repeatedCount } = openForm.getElement(node);
  withdraw({ id, repeatedCount }, texts);
}

export function withdraw(choice: Instance, texts: unknown): void {
  const value = answerIn(choice);
  const slots = Object.entries(addedTo(choice));
  for (const text of textsOf(texts)) {
    const slot = slots.find(([, added]) => added === text)?.[0];
    if (!slot) continue;
    delete value?.other?.[slot];
    if (!value?.[slot]) removeOption(choice, slot);
  }
}

/** Offers these texts and no others beside the company's options. None of them is chosen. */
export function offer(choice: Instance, texts: unknown[]): void {
  clearOther(choice.id, choice.repeatedCount);
  addOther(choice, texts, true);
}

/** Takes all added options away, chosen ones too, and draws the field anew. */
export function clearOther(id: Id, repeatIndex: RepeatIndex): void {
  const repeatedCount = openForm.objects.formObject.getRepeatedIndex(id, repeatIndex);
  const element = openForm.formFlat[id];
  const answer = repeatedCount !== false && openForm.storeData[id]?.[repeatedCount];
  if (!element || !answer || answer.type !== 'formMultiple') return;
  const { other = {}, ...chosen } = answer.value as ChoiceValue;
  const left = Object.entries(chosen).filter(([key]) => !(key in other));
  answer.value = { other: {}, ...Object.fromEntries(left) };

  const container = containerOf(id, repeatedCount);
  if (!container) return;
  const draw = repeatsOf(parentOf(id))?.hasColumns ? formObjectElement : formObject;
  container.outerHTML = draw(element, repeatedCount);
  mount(containerOf(id, repeatedCount) ?? document.body);
}
