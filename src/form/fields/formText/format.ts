/**
 * A field with a company's format has two texts: what people have typed, and what the format makes of it,
 * which is the answer. Whoever is in the field sees the first, so that nothing changes under their fingers.
 */
import { formatText, typedFor } from '../../../core/expressions/text-format';
import { rewriteTime } from '../../../core/read-time';
import type { TextSettings, TextValue } from './answer';

/** The answer to which it comes when this is typed. Who has typed nothing has answered nothing. */
export function formatted(settings: TextSettings, typed: string): TextValue {
  const format = formatOf(settings);
  if (!format) return { text: typed };
  return { text: typed && formatText(format, typed), typed };
}

/** What was typed for an answer. Older ones don't tell, nor do those that come from elsewhere. */
export function typedOf(settings: TextSettings, { text, typed }: TextValue): string {
  const format = formatOf(settings);
  if (!format) return text;
  const makesIt = (one: string): boolean => isSame(formatted(settings, one).text, text);
  if (typed !== undefined && makesIt(typed)) return typed;
  const found = typedFor(format, text) ?? text;
  const day = settings.choiceType === 'date' ? daysIn(found).find(makesIt) : undefined;
  return day ?? found;
}

/** As date inputs write them. Of "12/03/2027" only the format tells which number is the month. */
const daysIn = (text: string): string[] =>
  [text, text.replace(/(\d+)\/(\d+)/, '$2/$1')].map((one) => rewriteTime('Y-m-d', one));

/** Fields have a case of their own. */
const isSame = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase();

/** Older definitions have it in a record of its own. */
export function formatOf(settings: TextSettings): string | undefined {
  const { stringFormat } = settings;
  const format = typeof stringFormat === 'object' ? stringFormat?.stringFormat : stringFormat;
  if (format) settings.stringFormat = format;
  return format || undefined;
}
