/** What a text counts in a calculation. */

import { rounded, withoutExponent } from '../../../core/numbers';
import { readTime } from '../../../core/read-time';
import { sumBy } from '../../answers/amount';
import type { FormElement } from '../../types';

/**
 * Times are hours before the point and minutes after it, and keep both digits of them. Dates are moments,
 * and no date is none: not the first of January 1970.
 */
export function amount(values: unknown[], { content }: FormElement): number | string {
  const texts = values.map((value) => by24Hours(String(value)));
  if (content.choiceType === 'time') return sumBy(texts, timeIn).toFixed(2);
  if (content.choiceType === 'date' && texts.join('').trim() === '') return '';
  if (content.choiceType === 'date') return sumBy(texts, (text) => readTime(text) || 0);
  return sumBy(texts, numberIn);
}

/** "2:30 pm" as "14:30 pm". Whatever the text is about: "12 rpm" is taken for a time as well. */
function by24Hours(text: string): string {
  const isMorning = /am/i.test(text);
  const isAfternoon = /pm/i.test(text);
  if (!isMorning && !isAfternoon) return text;
  const [first = '', ...rest] = text.split(':');
  let hours = first;
  if (isAfternoon) {
    const hour = Number(first);
    if (Number.isNaN(hour)) return rest.join(':');
    hours = String(hour === 12 ? 12 : hour + 12);
  }
  if (isMorning && Number(hours) === 12) hours = '0';
  return [hours, ...rest].join(':');
}

const timeIn = (text: string): number =>
  rounded(Number.parseFloat(text.replace(/[^\d.:]/g, '').replace(':', '.')), 2);

/**
 * Units, signs and blanks are left out, and with them what stands right before them: "$-5" is -5,
 * "-$5" is 5. A text that is no number then counts nothing.
 */
function numberIn(text: string): number {
  const figure = withoutExponent(text).replace(
    /([()?= -]+)([^()?=\-\d.: ])?|[^()?=\-\d.: ]/g,
    (_left, before?: string, other?: string) =>
      before && !other ? before.slice(before.lastIndexOf(' ') + 1) : '',
  );
  return /^-?(\d+\.?\d*|\.\d+)$/.test(figure) ? rounded(Number(figure), 8) : 0;
}
