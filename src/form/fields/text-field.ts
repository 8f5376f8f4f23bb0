import { rewriteTime } from '../../core/read-time';
import { textValues } from '../answers/answer-at';
import { lacksText } from '../answers/missing';
import type { AnswerRecord } from '../types';
import type { FieldType } from './field-type';

export const textOf = (value: unknown): unknown => (value as { text?: unknown } | undefined)?.text;

const reported = ({ value }: AnswerRecord): string => String(textOf(value) ?? '');

/** What types of field have in common that are answered with a text of people's own. */
export const textField = {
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
