import { rewriteTime } from '../../core/read-time';
import { textValues } from '../answers/answer-at';
import { lacksText } from '../answers/missing';
import type { AnswerRecord, FormElement } from '../types';
import type { FieldType } from './field-type';

export const textOf = (value: unknown): unknown => (value as { text?: unknown } | undefined)?.text;

const reported = ({ value }: AnswerRecord): string => String(textOf(value) ?? '');

/** A new answer: the text that a rule wants in there, else an empty one. */
const withText = (_element: FormElement, text: unknown = ''): Partial<AnswerRecord> => ({
  value: { text },
});

/** What types of field have in common that are answered with a text of people's own. */
export const textField = {
  empty: { opened: withText, prefilled: withText, touched: withText },
  holdsText: true,
  isAskedByRules: true,
  values: textValues,
  missing: lacksText,
  lookedFor: textOf,
  report: {
    text: reported,
    /** The template says how it writes dates. */
    show(place, answer, { content }): void {
      const text = reported(answer);
      const format = place.getAttribute('format') ?? 'dS M, Y';
      place.textContent = content.choiceType === 'date' ? rewriteTime(format, text) : text;
    },
  },
} satisfies Partial<FieldType>;
