/*
 * Checks what a tap on an option makes of the stored answer, of the remembered last choice and of
 * the options whose effects end or begin. Lists and radio buttons go straight to choose, as a
 * table of cases. For ticks the last choice has to pass through mark first, and what one step
 * returns is handed on to the next.
 */
import { expect, test } from 'vitest';
import type { ChoiceValue } from '../../fields/formMultiple/answer';
import type { LastChoice } from '../../types';
import { choose, mark, type Tapped } from './choose';

const on = (key: string, text: string): Tapped => ({ key, text, isOn: true });
const off = (key: string): Tapped => ({ key, text: '', isOn: false });
/**
 * Added texts are kept under other by keys of their own. A chosen one stands beside other as well,
 * as in { other: glue, _1: 'Glue' }.
 */
const glue = { _1: 'Glue', _2: 'Tape' };

test.each<[string, string, ChoiceValue, LastChoice | undefined, Tapped, object]>([
  [
    'a list takes back what was stored before the form was opened',
    'dropdown',
    { 2: 'Gas', other: {} },
    undefined,
    on('3', 'Wood'),
    { value: { other: {}, 3: 'Wood' }, last: '3', ended: ['2'], begun: '3' },
  ],
  [
    'a list drops the added text that isn’t chosen any more',
    'dropdown',
    { other: glue, _1: 'Glue' },
    '_1',
    on('3', 'Wood'),
    { value: { other: { _2: 'Tape' }, 3: 'Wood' }, last: '3', ended: ['_1'], begun: '3' },
  ],
  [
    'the same again begins again',
    'dropdown',
    { 3: 'Wood', other: {} },
    '3',
    on('3', 'Wood'),
    { value: { other: {}, 3: 'Wood' }, last: '3', ended: ['3'], begun: '3' },
  ],
  [
    'radio buttons take back nothing at first',
    'radio',
    { 2: 'Gas', other: glue },
    undefined,
    on('3', 'Wood'),
    { value: { other: {}, 3: 'Wood' }, last: '3', ended: [], begun: '3' },
  ],
  [
    'radio buttons go by what is stored, else by the last choice',
    'button',
    { other: {} },
    '2',
    on('3', 'Wood'),
    { value: { other: {}, 3: 'Wood' }, last: '3', ended: ['2'], begun: '3' },
  ],
])('%s', (_what, choiceType, value, last, tapped, expected) => {
  expect(choose(choiceType, value, last, tapped)).toEqual(expected);
});

test('each tick begins and ends by itself', () => {
  const stored: ChoiceValue = { 1: 'Casing', 2: 'Pipes', other: {} };
  // No last choice is known yet, so both stored options are marked 1 before the tap turns the mark
  // of option 1 into 2, switched off.
  const first = mark(stored, undefined, off('1'));
  expect(first).toEqual({ 1: 2, 2: 1 });
  const unticked = choose('checkbox', stored, first, off('1'));
  expect(unticked).toEqual({ value: { 2: 'Pipes', other: {} }, last: { 2: 1 }, ended: ['1'] });

  // Once there is a last choice, mark notes the tapped option alone. Pipes stays in the answer all
  // the same, because choose starts from the stored value and takes out only what is marked 2.
  const second = mark(unticked?.value ?? {}, unticked?.last, on('3', 'Anode'));
  expect(second).toEqual({ 3: 1 });
  expect(choose('checkbox', unticked?.value ?? {}, second, on('3', 'Anode'))).toEqual({
    value: { 2: 'Pipes', 3: 'Anode', other: {} },
    last: { 3: 1 },
    ended: [],
    begun: '3',
  });
});

test('a radio button that another one has replaced leaves the answer alone', () => {
  expect(choose('radio', { 2: 'Gas', other: {} }, '2', off('1'))).toBeUndefined();
});
