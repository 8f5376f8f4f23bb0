/*
 * Sends one small definition through `flatten` and checks the order of the answered elements and
 * the maps that are filled on the way. The definition packs edge cases together, such as a
 * self-copy, a link to 0 and a name used twice. The bare import of the list registers the field
 * types, without which `fieldTypeOf` throws.
 */
import { expect, it } from 'vitest';
import '../fields/list';
import type { FormElement, Section } from '../types';
import { flatten, newMaps } from './flatten';

const element = (id: number, objecttype: string, content = {}, more = {}): FormElement => ({
  id,
  name: `e${id}`,
  objecttype,
  content,
  ...more,
});
const section = (id: number, question: Section['question'], content = {}): Section =>
  element(id, 'formSubheader', content, { question }) as Section;

const rule = { visible: 0 };

it('enters what a form is looked up by', () => {
  const maps = newMaps();
  const definition = {
    header: {
      0: {
        content: {},
        subheader: [
          section(1, [
            element(2, 'formText', { copyFrom: '3' }),
            element(3, 'formText', { copyFrom: 3 }),
            element(4, 'formMultiple', {
              linkedList: 5,
              copyTo: 2,
              value: {
                1: null,
                2: { item: 'Gas &amp; water', event: { 3: rule } },
                3: { item: 'constructor', event: { 3: rule } },
              },
            }),
            element(5, 'formMultiple', { copyTo: 5, linkedList: 0, value: {} }),
            element(6, 'formPayment', { amountFrom: 10 }),
            element(7, 'formPhoto', { defaultTags: 'roof, [e2]' }),
            element(8, 'formPhoto'),
          ]),
          section(
            9,
            { 0: element(10, 'formCalculate', { calculation: '[e12]*[e12]+[e2]+[9]+[e1]' }) },
            { repeatable: 1 },
          ),
          section(
            11,
            [
              element(
                13,
                'formRow',
                {},
                {
                  children: {
                    0: element(12, 'formText'),
                    1: element(14, 'formText', {}, { name: 'e2' }),
                  },
                },
              ),
              element(15, 'formRow', {}, { children: {} }),
            ],
            { repeatable: 0 },
          ),
        ],
      },
    },
  };
  const answered = flatten(definition, maps);

  // Children 12 and 14 are missing here although the maps have them; their row 13 stands in the
  // list, as does the empty row 15.
  expect(answered.map(({ id }) => id)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 15]);
  // `e2` names 2 first and then 14, and the later entry wins. So in `e10` both `e12` and `e2` are
  // children of row 13, which repeats: true. `e1` is a section without the setting, which gives
  // NaN, while section 9 gives its 1 to the target `e10`.
  expect(maps).toMatchObject({
    formAssoc: { e1: 1, e2: 14 },
    formSubheaders: { 1: 1, 2: 1, 12: 13, 13: 11 },
    formCopyFromEvent: { 3: { 2: 2 } },
    formLinkedList: { 5: { 4: 4 } },
    formCopyToEvent: { 4: { 2: 2 } },
    formPaymentCalc: { 10: { 6: 6 } },
    eventMap: {
      3: {
        4: {
          'Gas & water': { valEntry: '2', valText: 'Gas &amp; water', events: rule },
          constructor: { valEntry: '3' },
        },
      },
    },
    formCalcObject: { e10: { e12: true, e2: true, e1: Number.NaN } },
    formCalcReact: { e12: { repeatable: true, targets: { e10: 1 } } },
  });
  // `toMatchObject` lets surplus keys pass, so the absence of element 3's link to itself needs a
  // check of its own.
  expect(maps.formCopyFromEvent).not.toHaveProperty('3.3');
  // `[e12]` stands twice but makes one key, and `[9]` is an id, not a name, so it is skipped.
  expect(Object.keys(maps.formCalcReact)).toEqual(['e12', 'e2', 'e1']);
  expect(maps.formFlat[7]?.content.defaultTags).toEqual(['roof', ' [e2]']);
  expect(maps.formFlat[8]?.content.defaultTags).toEqual([]);
});
