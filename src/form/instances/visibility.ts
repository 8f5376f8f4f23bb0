import { log_form_error } from '../../api/base/log-error';
import type { Id } from '../../core/values';
import { resizeTextAreas } from '../../page-kit';
import { entriesWithin, parentIndex } from '../answers/answer-at';
import { isShown, wantedRequired, wantedVisible } from '../answers/flags';
import { checkIfObjectIsValid } from '../answers/prepare';
import { fieldTypeOf, isRepeating, repeatsOf } from '../fields/field-type';
import { lineUpTables } from '../fields/formRow/line-up';
import { entriesOf } from '../fields/repeating';
import { openForm } from '../open-form';
import type { FormElement, RepeatIndex, Section } from '../types';
import { containerOf, drawnContainers, withAttributes } from './containers';
import { isSection, parentOf } from './repeats';

const HIDDEN = 'object-hidden';

/** Whether people can see an instance: it, what it stands in, and the section around that. */
export function isVisible(id: Id, repeatIndex: RepeatIndex): boolean {
  try {
    if (!isShownItself(id, repeatIndex)) return false;
    const parent = parentOf(id);
    if (!parent) return false;
    if (!isRepeating(parent)) return isShownItself(parent.id, repeatIndex);
    const around = parentIndex(repeatIndex);
    const section = parentOf(parent.id);
    return (
      isShownItself(parent.id, around) && Boolean(section && isShownItself(section.id, around))
    );
  } catch (error) {
    log_form_error(error);
    return false;
  }
}

/** By its answer; as long as that says nothing, by the page. */
function isShownItself(id: Id, repeatIndex: RepeatIndex): boolean {
  const answer = openForm.storeData[id]?.[repeatIndex];
  if (!answer) throw new Error(`No answer to element ${id} at ${repeatIndex}`);
  if (answer.visible !== undefined) return isShown(answer.visible);
  return !containerOf(id, repeatIndex)?.closest(`.${HIDDEN}`);
}

/** Shows or hides an instance; without an index all of them, also those that are still to come. */
export function setVisible(id: Id, repeatIndex: RepeatIndex | null, wanted: unknown): void {
  const element = openForm.formFlat[id];
  if (!element) return;
  show(id, repeatIndex, wanted);
  if (!openForm.loading) recalculate(element, repeatIndex);
}

/** The same, but sums stay as they are. */
export function show(id: Id, repeatIndex: RepeatIndex | null, wanted: unknown): void {
  const visible = wantedVisible(wanted);
  const element = openForm.formFlat[id];
  if (!element) return;
  toggleColumn(id, repeatIndex, visible);

  const answers = openForm.storeData[id] ?? {};
  if (repeatIndex === null) element.content.visible = visible as boolean;
  const changed =
    repeatIndex === null
      ? Object.keys(answers)
      : [repeatIndex, ...entriesWithin(answers, repeatIndex)];
  for (const index of changed) {
    const answer = answers[index];
    if (answer) answer.visible = visible as boolean;
  }
  if (openForm.loading) return;

  const containers = (repeatIndex === null ? [null] : changed).flatMap((index) =>
    drawnContainers(id, index),
  );
  for (const container of containers) {
    container.classList.toggle(HIDDEN, !visible);
    const cell = container.parentElement;
    if (cell?.matches('td')) cell.classList.toggle(HIDDEN, !visible);
    if (isBlock(element)) resizeTextAreas(container);
  }
  const parent = parentOf(id);
  if (parent && repeatsOf(parent)?.hasColumns) {
    const at = repeatIndex === null ? null : parentIndex(repeatIndex);
    drawnContainers(parent.id, at).forEach(lineUpTables);
  }
}

/** Whether people fill it in. The rows of a list of assets come from the register, shown or not. */
const isBlock = (element: FormElement): boolean =>
  isSection(element) || (isRepeating(element) && !fieldTypeOf(element.objecttype)?.holdsAssets);

/** A column of a table has a head and cells beside the containers of its fields. */
function toggleColumn(id: Id, repeatIndex: RepeatIndex | null, visible: unknown): void {
  const parent = parentOf(id);
  if (!parent || !repeatsOf(parent)?.hasColumns) return;
  const table = {
    'form-id': parent.id,
    ...(repeatIndex !== null && { repeatedcount: repeatIndex }),
  };
  const column = `${withAttributes(table)} ${withAttributes({ 'tbl-obj-id': id })}`;
  for (const { classList } of document.querySelectorAll(column)) classList.toggle(HIDDEN, !visible);
}

/** Does the sums again in which an element counts: what is hidden may count as nothing. */
function recalculate(element: FormElement, repeatIndex: RepeatIndex | null): void {
  const { id, content } = element;
  const { handle } = openForm.objects.formCalculate;
  if (content.ignoreIfHidden || isBlock(element)) handle(id, repeatIndex);
  if (!isSection(element)) return;

  for (const question of Object.values((element as Section).question)) {
    handle(question.id, repeatIndex);
    const answer = repeatIndex !== null && openForm.storeData[question.id]?.[repeatIndex];
    if (!answer || !isRepeating(question)) continue;
    for (const entry of Object.keys(entriesOf(answer))) {
      for (const child of Object.values(question.children ?? {})) handle(child.id, entry);
    }
  }
}

export function setRequired(id: Id, repeatIndex: RepeatIndex, wanted: unknown): void {
  checkIfObjectIsValid(id, repeatIndex);
  const answer = openForm.storeData[id]?.[repeatIndex];
  if (answer) answer.required = wantedRequired(wanted) as boolean;
}
