/*
 * Holds the readers of flags against the usual spellings of yes and no, because their verdicts
 * differ. Those that give a boolean are checked apart from those that rewrite a value or pass it
 * on.
 */
import { expect, it } from 'vitest';
import type { Flag } from '../types';
import {
  copiesRepeat,
  detailsRepeat,
  isLocked,
  isMultiline,
  isRequired,
  isShown,
  settleFlag,
  settleSwitch,
  settleVisible,
  wantedRequired,
  wantedVisible,
} from './flags';

/**
 * Gives what a settling function leaves in the record, not the boolean it returns. A new record
 * for each value keeps one rewriting from reaching the next.
 */
const settled =
  (settle: (content: Record<string, unknown>, name: string) => boolean) =>
  (value: unknown): unknown => {
    const content = { value };
    settle(content, 'value');
    return content.value;
  };

const startsVisible = (visible: Flag): boolean => settleVisible({ visible });

// One flag, as many readings.
it.each([
  [startsVisible, 'shown from the start', [1, 1, 1, 1, 0, 0, 0, 0, 0, 0]],
  [isRequired, 'required', [1, 1, 1, 1, 0, 0, 0, 0, 0, 0]],
  [isShown, 'on show', [1, 1, 1, 1, 0, 0, 0, 0, 0, 0]],
  [isLocked, 'locked', [1, 1, 1, 1, 0, 0, 0, 0, 0, 0]],
  [copiesRepeat, 'repeating for copies', [1, 1, 1, 1, 0, 0, 0, 1, 1, 1]],
  [detailsRepeat, 'repeating for contact details', [1, 1, 1, 1, 0, 0, 0, 1, 0, 1]],
  [isMultiline, 'several lines', [1, 1, 1, 1, 0, 0, 0, 0, 0, 0]],
])('%o reads whether something is %s', (read, _what, expected) => {
  // `copiesRepeat` refuses false, 0 and "0" alone, so "false", "" and undefined come out as 1 in
  // its row.
  const given = [true, 1, '1', 'true', false, 0, '0', 'false', '', undefined];
  expect(given.map((flag) => Number((read as (value: unknown) => boolean)(flag)))).toEqual(
    expected,
  );
});

// Digits tell the rules apart: `wantedVisible` turns "1" into true and leaves 1, while
// `wantedRequired` does the reverse.
it.each([
  [wantedVisible, [true, 1, true, true, false, 0, false, false]],
  [wantedRequired, [true, true, '1', true, false, false, '0', false]],
  [settled(settleSwitch), [true, 1, '1', true, false, 0, '0', false]],
  [settled(settleFlag), [true, 1, '1', true, false, 0, false, false]],
])('%o leaves what it doesn’t know', (read, expected) => {
  expect([true, 1, '1', 'true', false, 0, '0', 'false'].map(read)).toEqual(expected);
});
