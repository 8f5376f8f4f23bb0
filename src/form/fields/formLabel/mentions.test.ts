/*
 * Tests that labels show the answers of the elements they mention and follow later changes. The
 * first form has a unit with two instances, each with a site, a table of parts and a label, and
 * one more label outside. The same two mentions must therefore give different texts, depending on
 * where the label stands.
 */
import { expect, it } from 'vitest';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, entries, section, showForm, text } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import type { FormElement } from '../../types';

freshDevice();

const mention = ({ id }: Pick<FormElement, 'id'>): string =>
  `<i class="mention" data-id="${id}">?</i>`;

it('shows what is answered, where it belongs', async () => {
  const site = text('Site');
  const part = text('Part');
  const table = element('formRow', { value: 'Parts' }, { children: [part] });
  const here = element('formLabel', { value: `${mention(site)}: ${mention(part)}` });
  const there = element('formLabel', { value: `${mention(site)}: ${mention(part)}` });
  const unit = section([site, table, here], { repeatable: 1 });
  const page = await showForm(
    [unit, section([there])],
    answersTo(unit, { 0: {}, 1: {} }),
    answersTo(site, { 0: { text: 'Roof' }, 1: { text: 'Cellar' } }),
    answersTo(table, { 0: entries('0_1', '0_2'), 1: entries('1_1') }),
    answersTo(part, { '0_1': { text: 'Tap' }, '0_2': { text: 'Pipe' }, '1_1': { text: '<b>' } }),
  );
  const labels = (): string[] =>
    [...page.querySelectorAll('.formLabel-style')].map(({ textContent }) => textContent.trim());
  // A label in the unit takes the site of its own instance and the parts below it, `0_1` and `0_2`
  // for instance 0. The label outside shows only the last site but the parts of both tables. `<b>`
  // has to arrive as text, not as an element.
  expect(labels()).toEqual(['Roof: Tap, Pipe', 'Cellar: <b>', 'Cellar: Tap, Pipe, <b>']);

  const answer = (field: FormElement, index: string, answered: string): void => {
    // The record is changed in place, and the emitter then refreshes the labels that mention it.
    Object.assign(openForm.storeData[field.id]?.[index] ?? {}, { value: { text: answered } });
    openForm.labelEmitter.emit(field.id, index);
  };
  answer(site, '0', 'Attic');
  answer(part, '0_2', 'Valve');
  // The label outside now shows `Attic`, because a single site is shown there and the one that
  // changed takes precedence over the last.
  expect(labels()).toEqual(['Attic: Tap, Valve', 'Cellar: <b>', 'Attic: Tap, Valve, <b>']);

  openForm.objects.formObject.clearRepeatable(table.id, 0);
  // Cleared parts vanish from the label of their own instance and from the one outside; the other
  // instance keeps its `<b>`.
  expect(labels()).toEqual(['Attic:', 'Cellar: <b>', 'Attic: <b>']);
  openForm.objects.formObject.clearRepeatable(table.id, 1);
  expect(labels()).toEqual(['Attic:', 'Cellar:', 'Attic:']);
});

it('mentions nothing by the names that every record has', async () => {
  // On an ordinary object this key leads to the prototype that objects share. A hook stored there
  // would make the label's id appear on the fresh object below.
  const label = element('formLabel', { value: mention({ id: '__proto__' }) });
  await showForm([section([label])]);
  expect(({} as Record<string, unknown>)[label.id]).toBeUndefined();
});
