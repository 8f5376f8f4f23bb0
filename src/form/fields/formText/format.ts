/**
 * A field with a company's format has two texts: what people have typed, and what the format makes of it,
 * which is the answer. Whoever is in the field sees the first, so that nothing changes under their fingers.
 */
import { formatText, typedFor } from '../../../core/expressions/text-format';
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
  const isKnown = typed !== undefined && isSame(formatted(settings, typed).text, text);
  return isKnown ? typed : (typedFor(format, text) ?? text);
}

/** Fields have a case of their own. */
const isSame = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase();

/** Older definitions have it in a record of its own. */
export function formatOf(settings: TextSettings): string | undefined {
  const { stringFormat } = settings;
  const format = typeof stringFormat === 'object' ? stringFormat?.stringFormat : stringFormat;
  if (format) settings.stringFormat = format;
  return format || undefined;
}
