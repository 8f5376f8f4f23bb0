import type { Template } from '../../core/templates';
import { sum } from '../answers/amount';
import { answerTo } from '../answers/answer-at';
import { settleSwitch } from '../answers/flags';
import { mendValue } from '../answers/mend';
import type { AnswerRecord, FormElement } from '../types';
import { type Asked, drawNothing, type FieldParts, silent } from './field-type';

/** What rows, pages and lists of assets have in common: their answer names its entries. */
interface Entries {
  entries?: Record<string, unknown>;
}

/** The entries of an answer, which gets a place for them if it has none. */
export function entriesOf(answer: AnswerRecord): Record<string, unknown> {
  mendValue(answer, {});
  const value = answer.value as Entries;
  // Storage may bring an empty record back as an empty list.
  if (!value.entries || Array.isArray(value.entries)) value.entries = { ...value.entries };
  return value.entries;
}

/** Their keys, without a change to the answer. */
export const entryKeys = ({ value }: AnswerRecord): string[] =>
  Object.keys((value as Entries | undefined)?.entries ?? {});

/** An answer without any; such an element is never required itself. */
const noEntries = (): Partial<AnswerRecord> => ({
  required: undefined,
  value: { entries: {} },
});

/** What the element counts as for calculations and rules. */
export function countEntries(asked: Asked<Entries>): unknown[] {
  return [Object.keys(answerTo(asked).entries ?? {}).length];
}

/** What tables and repeatable blocks have in common as types of field. */
export const repeatingType = (template: Template): FieldParts => ({
  ...silent,
  empty: { opened: noEntries, prefilled: noEntries },
  repair: (answer): void => void entriesOf(answer),
  values: countEntries,
  amount: sum,
  cell: drawNothing,
  row(element: FormElement): string {
    settleSwitch(element.content, 'disableDelete');
    settleSwitch(element.content, 'disableNewRow');
    return template(element);
  },
  report: { entries: entryKeys },
});
