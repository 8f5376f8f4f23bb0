import { dateNoTz } from '../../core/dates';
import { strtotime } from '../../core/strtotime';
import type { AnswerRecord } from '../types';
import type { Reported } from './field-type';

const textOf = ({ value }: AnswerRecord): string =>
  String((value as { text?: unknown } | undefined)?.text ?? '');

/** For fields that hold a text. The template says how it writes dates. */
export const reportedText: Reported = {
  text: textOf,
  show(place, answer, { content }): void {
    const text = textOf(answer);
    const day = content.choiceType === 'date' && strtotime(text);
    const format = place.getAttribute('format') ?? 'dS M, Y';
    if (content.choiceType !== 'date') place.textContent = text;
    else place.textContent = day ? dateNoTz(format, day) : '';
  },
};
