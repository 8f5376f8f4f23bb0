/**
 * Flags of definitions and answers come as true, 1, "1", "true" and their opposites, and each is
 * read by a rule of its own. Some settings are also rewritten as they are read, so that whoever
 * reads them next finds a boolean.
 */
import { isAsked, isOn } from '../../core/values';
import type { Flag, Settings } from '../types';

/** Whether an element is there from the start goes by its number; a missing one is a no. */
export function settleVisible(setting: { visible?: Flag } = {}): boolean {
  if (setting.visible === 'false') setting.visible = false;
  if (setting.visible === 'true') setting.visible = true;
  return Boolean(Number(setting.visible));
}

/** Whether something is on show, as its answer or its definition has it: unless that is a no. */
export const isShown = (visible: unknown): boolean => isAsked(visible);

/** What rules and choices want of an element's visibility; a number stays as it comes. */
export const wantedVisible = (wanted: unknown): unknown => {
  if (wanted === 'false' || wanted === '0') return false;
  return wanted === 'true' || wanted === '1' ? true : wanted;
};

/** What they want of its being required; here the digits as texts stay as they come. */
export const wantedRequired = (wanted: unknown): unknown => {
  if (wanted === 'false' || wanted === 0) return false;
  return wanted === 'true' || wanted === 1 ? true : wanted;
};

/** Whether an answer has to be given. */
export const isRequired = (required: unknown): boolean =>
  Boolean(required) && required !== 'false' && Number(required) !== 0;

/** A locked element takes no answer, and so nobody has to give one. */
export const isLocked = (locked: unknown): boolean => isAsked(locked);

/** For copies of texts a section repeats unless it says that it doesn't. */
export const copiesRepeat = (repeatable: unknown): boolean =>
  repeatable !== false && repeatable !== 0 && repeatable !== '0';

/** The same for contact details, for which an empty setting is a no as well. */
export const detailsRepeat = (repeatable: unknown): boolean =>
  copiesRepeat(repeatable) && repeatable !== '';

/** A text field with several lines. */
export const isMultiline = (multiline: unknown): boolean => isOn(multiline);

/** Rewrites "true" and "false" as booleans; a missing setting becomes false. */
export function settleSwitch(content: Settings, name: string): boolean {
  const value = content[name];
  if (value == null || value === 'false') content[name] = false;
  if (value === 'true') content[name] = true;
  return content[name] === true;
}

/** The same where "0" is a no as well and a missing setting stays. */
export function settleFlag(content: Settings, name: string): boolean {
  const value = content[name];
  if (value === 'false' || value === '0') content[name] = false;
  if (value === 'true') content[name] = true;
  return content[name] === true;
}

/** A column has no head: for any kind of no and for "", while a missing setting shows it. */
export const hidesColumn = (visible: unknown): boolean =>
  visible === 'false' || (visible != null && Number(visible) === 0);
