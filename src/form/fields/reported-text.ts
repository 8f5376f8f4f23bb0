import { rewriteTime } from '../../core/read-time';
import type { AnswerRecord } from '../types';
import type { Reported } from './field-type';

const textOf = ({ value }: AnswerRecord): string =>
  String((value as { text?: unknown } | undefined)?.text ?? '');

/** For fields that hold a text. The template says how it writes dates. */
export const reportedText: Reported = {
  text: textOf,
  show(place, answer, { content }): void {
    const text = textOf(answer);
    const format = place.getAttribute('format') ?? 'dS M, Y';
    place.textContent = content.choiceType === 'date' ? rewriteTime(format, text) : text;
  },
};
