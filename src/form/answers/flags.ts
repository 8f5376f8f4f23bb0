/**
 * Flags of definitions and answers come as true, 1, "1", "true" and their opposites, and each is
 * read by a rule of its own. Some settings are also rewritten as they are read, so that whoever
 * reads them next finds a boolean.
 */
import type { Flag, Settings } from '../types';

/** Whether an element is there from the start goes by its number; a missing one is a no. */
export function settleVisible(setting: { visible?: Flag } = {}): boolean {
  if (setting.visible === 'false') setting.visible = false;
  if (setting.visible === 'true') setting.visible = true;
  return Boolean(Number(setting.visible));
}

/** What is drawn and not hidden: anything that tests true, but for the word "false". */
export const isShown = (visible: unknown): boolean => visible !== 'false' && Boolean(visible);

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

/** An input takes nothing: only "0", 0, false and a missing setting leave it open; "false" doesn't. */
export const isDisabled = (locked: unknown): boolean =>
  locked != null && locked !== '0' && locked !== 0 && locked !== false;

/** Nobody has to answer a locked element. */
export const isLocked = (locked: unknown): boolean =>
  locked === 1 || locked === '1' || locked === true || locked === 'true';

/** For copies of texts a section repeats unless it says that it doesn't. */
export const copiesRepeat = (repeatable: unknown): boolean =>
  repeatable !== false && repeatable !== 0 && repeatable !== '0';

/** The same for contact details, for which an empty setting is a no as well. */
export const detailsRepeat = (repeatable: unknown): boolean =>
  copiesRepeat(repeatable) && repeatable !== '';

/** A text field with several lines. */
export const isMultiline = (multiline: unknown): boolean =>
  multiline === true || multiline === 1 || multiline === '1';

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
