/** Which calculations a change concerns, and what there is to calculate. */
import { isEntry, parentIndex } from '../../answers/answer-at';
import { fieldTypeOf } from '../../fields/field-type';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex } from '../../types';

interface Calculation {
  name: string;
  at: RepeatIndex;
}

export function elementNamed(name: string): FormElement {
  const element = openForm.formFlat[openForm.formAssoc[name] ?? ''];
  if (!element) throw new Error(`The form has no element ${name}`);
  return element;
}

const indexesOf = (name: string): string[] =>
  Object.keys(openForm.storeData[openForm.formAssoc[name] ?? ''] ?? {});

/** The calculations in which an element is named. Without an index all its instances have changed. */
export function calculationsWith(
  { name }: FormElement,
  repeatIndex: RepeatIndex | null,
): Calculation[] {
  const { repeatable: repeats, targets } = openForm.formCalcReact[name] ?? {};
  return Object.entries(targets ?? {}).flatMap(([calculation, calculationRepeats]) => {
    const named = (at: RepeatIndex): Calculation => ({ name: calculation, at });
    const isAbove = calculationRepeats === true && !isEntry(repeatIndex);
    if (repeatIndex !== null && !isAbove) return [named(repeatIndex)];
    const isInside = (at: string): boolean =>
      repeatIndex === null || !repeats || parentIndex(at) === String(repeatIndex);
    return indexesOf(calculation).filter(isInside).map(named);
  });
}

/**
 * The sum that a calculation comes to, with numbers in place of the elements that it names: once for
 * each instance of theirs that it can see, all added up. Those that lack an answer are left out, and
 * nothing is to be calculated when all do.
 */
export function sumOf(name: string, repeatIndex: RepeatIndex): string | undefined {
  const { calculation, removeGroup } = elementNamed(name).content;
  const sums: Record<string, string> = {};
  const lacking = new Set<RepeatIndex>();
  for (const term of Object.keys(openForm.formCalcObject[name] ?? {})) {
    for (const index of indexesSeen(term, name, repeatIndex)) {
      const amount = amountOf(term, index);
      if (amount === '') lacking.add(String(index));
      const sum = (sums[index] ?? String(calculation)).replaceAll(`[${term}]`, amount);
      sums[index] = removeGroup ? sum : `(${sum})`;
    }
  }
  const whole = Object.entries(sums).filter(([index]) => !lacking.has(index));
  if (lacking.size > 0 && whole.length === 0) return undefined;
  return whole.map(([, sum]) => sum).join(' + ');
}

/** From outside everything counts; from a section what stands in it; from a row the row. */
function indexesSeen(term: string, calculation: string, repeatIndex: RepeatIndex): RepeatIndex[] {
  const { isRepeatable, isRepeatInRepeat } = openForm.objects.formObject;
  if (!isRepeatable(calculation)) {
    return isRepeatInRepeat(calculation) ? [repeatIndex] : indexesOf(term);
  }
  if (isRepeatable(term)) return [repeatIndex];
  return indexesOf(term).filter((index) => parentIndex(index) === String(repeatIndex));
}

/** An empty text for an answer without which nothing can be calculated. */
function amountOf(name: string, repeatIndex: RepeatIndex): string {
  const { formObject } = openForm.objects;
  const element = elementNamed(name);
  const { id } = element;
  if (element.content.ignoreIfHidden) {
    // What a row takes from the section around it is hidden when it is hidden there.
    const answered = formObject.getRepeatedIndex(id, repeatIndex);
    if (answered === false || !formObject.isVisible(id, answered)) return '0';
  }
  const values = formObject.getValue(id, repeatIndex);
  const amount = fieldTypeOf(element.objecttype)?.amount?.(values, element) ?? 0;
  return Number.isNaN(Number(amount)) ? '0' : String(amount);
}
