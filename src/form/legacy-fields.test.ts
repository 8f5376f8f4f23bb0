/*
 * Puts answers and a recording formObject straight into openForm, so no form has to be loaded,
 * then looks fields up by name. It checks which answer an index leads to, what a name without
 * answers gives, and which calls a found field passes on.
 */
import { expect, it } from 'vitest';
import './fields/list';
import { legacyFields } from './legacy-fields';
import { openForm } from './open-form';

const answer = (id: number, type: string, value: unknown) => ({
  id,
  repeatedCount: 0,
  type,
  objectname: '',
  visible: true,
  value,
});

it('finds fields by name and hands out what can be done with them', () => {
  const calls: unknown[][] = [];
  Object.assign(openForm, {
    formAssoc: { notes: 2, photo: 3, empty: 4 },
    storeData: {
      2: {
        0: answer(2, 'formText', { text: 'first' }),
        3: answer(2, 'formText', { text: 'third' }),
      },
      3: { 0: answer(3, 'formPhoto', { img: {} }) },
    },
    objects: {
      formObject: {
        setValue: (...given: unknown[]) => calls.push(given),
        setVisible: (...given: unknown[]) => calls.push(given),
      },
    },
  });
  const textAt = (index: string): unknown =>
    (legacyFields.returnObject('notes', index) || null)?.getValue();
  // Nothing is stored at 3_2, so the answer at 3 counts; for 5_1 there is none at 5 either, and
  // the one at 0 is taken.
  expect(['3_2', '5_1', '0'].map(textAt)).toEqual(['third', 'first', 'first']);
  expect(Object.keys(legacyFields.returnObjectsByName('notes'))).toEqual(['0', '3']);
  expect(legacyFields.returnObjectsByName('nobody')).toEqual({});
  for (const name of ['nobody', 'empty']) {
    expect([legacyFields.returnObject(name, 0), legacyFields.returnObjectSP(name, 0)]).toEqual([
      false,
      false,
    ]);
  }

  const { 0: photo } = legacyFields.returnObjectSP('photo', 0) || { 0: null };
  expect(photo?.getValue()).toBeUndefined();
  // The text 'false' has to arrive as the boolean, both in the recorded call and in the field's
  // own visible.
  photo?._setVisible('false');
  photo?.setValue('x');
  expect(photo?.visible).toBe(false);
  expect(calls).toEqual([
    [3, 0, false],
    [3, 0, 'x'],
  ]);
});
