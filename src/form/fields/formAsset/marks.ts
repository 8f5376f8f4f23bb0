/** Which assets of a table the form's report prints: 1 or "1". */
import { find } from '../../../page-kit';
import { entriesAt } from '../../behaviour/repeats/entries';
import { openForm } from '../../open-form';
import type { AnswerRecord, Instance } from '../../types';
import { entriesOf, entryKeys } from '../repeating';

type Marks = Record<string, unknown>;

/** The classes of the boxes in the rows, and of the one for all of them. */
export const inPdf = { className: 'asset-pdf-in-row', classNameAll: 'asset-pdf-in-row-all' };

const all = (keys: string[], mark: 0 | 1): Marks =>
  Object.fromEntries(keys.map((key) => [key, mark]));

/** The marks of a table by entry. As long as nobody has set any, all are printed. */
export function marksOf({ id, repeatedCount }: Instance): Marks {
  const answer = openForm.storeData?.[id]?.[repeatedCount];
  return answer ? marksIn(answer) : {};
}

export function marksIn(answer: AnswerRecord): Marks {
  const keys = Object.keys(entriesOf(answer));
  const value = answer.value as { inPdf?: Marks };
  value.inPdf ??= all(keys, 1);
  // Storage may bring an empty record back as an empty list.
  if (Array.isArray(value.inPdf)) value.inPdf = { ...value.inPdf };
  return value.inPdf;
}

export const isPrinted = (mark: unknown): boolean => String(mark) === '1';

/** For the report, which changes no answer. An entry that nobody has marked is printed. */
export function printedEntries(answer: AnswerRecord): string[] {
  const { inPdf = {} } = (answer.value ?? {}) as { inPdf?: Marks };
  return entryKeys(answer).filter((key) => isPrinted(inPdf[key] ?? 1));
}

const boxesIn = (container: Element): HTMLInputElement[] => [
  ...container.querySelectorAll<HTMLInputElement>(`.${inPdf.className}`),
];

/** The box in the head goes with those in the rows. */
export function showWhetherAll(container: HTMLElement): void {
  find<HTMLInputElement>(container, `.${inPdf.classNameAll}`).checked = boxesIn(container).every(
    ({ checked }) => checked,
  );
}

export function markRow(box: HTMLInputElement): void {
  const container = openForm.getContainer(box);
  const key = box.dataset.repeatedCount;
  if (!container || !key) return;
  marksOf(openForm.getElement(container))[key] = box.checked ? 1 : 0;
  showWhetherAll(container);
}

export function markAll(node: HTMLElement): void {
  const { checked } = node as HTMLInputElement;
  const container = openForm.getContainer(node);
  if (!container) return;
  for (const box of boxesIn(container)) box.checked = checked;
  const { id, repeatedCount } = openForm.getElement(container);
  const value = openForm.storeData[id]?.[repeatedCount]?.value as { inPdf?: Marks } | undefined;
  if (value) value.inPdf = all(Object.keys(entriesAt(id, repeatedCount)), checked ? 1 : 0);
}
