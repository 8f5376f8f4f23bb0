import type { Id } from '../../core/values';
import { answeredIndex } from '../answers/answer-at';
import { copiesRepeat } from '../answers/flags';
import { isRepeating } from '../fields/field-type';
import { entriesOf, entryKeys } from '../fields/repeating';
import { openForm } from '../open-form';
import type { FormElement, RepeatIndex } from '../types';

/** A question's section, a child's repeating element; a section is its own parent. */
export const parentOf = (id: Id): FormElement | undefined =>
  openForm.formFlat[openForm.formSubheaders[id] ?? ''];

export const isSection = (element: FormElement): boolean => parentOf(element.id) === element;

const idOf = (nameOrID: Id): Id => openForm.formAssoc[nameOrID] ?? nameOrID;

/** What the section around an element says of repeating, as a number. */
export const dataIsRepeatable = ({ id }: { id: Id }): number | false =>
  id in openForm.formSubheaders && Number(parentOf(id)?.content.repeatable);

export const isRepeatable = (nameOrID: Id): number | false =>
  dataIsRepeatable({ id: idOf(nameOrID) });

export const dataIsRepeatInRepeat = ({ id }: { id: Id }): boolean => isRepeating(parentOf(id));

export const isRepeatInRepeat = (nameOrID: Id): boolean =>
  dataIsRepeatInRepeat({ id: idOf(nameOrID) });

export function hasRepeatedEntries(id: Id, repeatIndex: RepeatIndex): boolean {
  const answer = openForm.storeData[id]?.[repeatIndex];
  return answer !== undefined && entryKeys(answer).length > 0;
}

/** The index at which the element is answered, as seen from another's. */
export function getRepeatedIndex(id: Id, repeatIndex?: RepeatIndex | null): RepeatIndex | false {
  const answers = openForm.storeData[id];
  return answers ? answeredIndex(answers, repeatIndex ?? 0) : false;
}

/** The same as a list, for callers that act on each of them. */
export function getRepeatedIndexs(id: Id, repeatIndex?: RepeatIndex | null): RepeatIndex[] | false {
  const index = getRepeatedIndex(id, repeatIndex);
  return index !== false && [index];
}

/** Which instances of an element follow an instance of another one that feeds it. */
export function instancesBeside(target: Id, source: Id, repeatIndex: RepeatIndex): RepeatIndex[] {
  const around = parentOf(source);
  const aroundTarget = parentOf(target);
  const isInRow = isRepeating(aroundTarget);
  if (isRepeating(around)) return isInRow && aroundTarget !== around ? [] : [repeatIndex];
  if (!copiesRepeat(around?.content.repeatable))
    return Object.keys(openForm.storeData[target] ?? {});
  if (!aroundTarget || !isInRow) return [repeatIndex];
  const table = openForm.storeData[aroundTarget.id]?.[repeatIndex];
  return table ? Object.keys(entriesOf(table)) : [];
}
