import { expect, it } from 'vitest';
import { views } from '../../../core/templates';
import { freshDevice } from '../../../testing/device';
import { answersTo, element, section, showForm } from '../../../testing/open-form';
import { openForm } from '../../open-form';
import {
  formMultipleHelper,
  getActiveColor,
  getValueChecked,
  getValueCheckedColor,
} from './options';

freshDevice();

const value = {
  1: { item: 'Nuts &amp; bolts' },
  2: null,
  3: { item: 'Pipe', activeColor: '#123456' },
};

it('lists what the company offers, then what people have added', async () => {
  const choice = element('formMultiple', { choiceType: 'radio', value });
  const chosen = { 1: 'Nuts & bolts', _2: 'Tape', other: { _1: 'Glue' } };
  await showForm([section([choice])], answersTo(choice, { 0: chosen }));
  openForm.formCopyToEvent[choice.id] = { 9: 9 };
  views.formObject_formMultiple_radio = (record) => JSON.stringify(record);

  const { values, ...rest } = JSON.parse(formMultipleHelper(choice, '0'));
  expect(Object.values(values)).toEqual([
    { key: '1', value: 'Nuts & bolts' },
    { key: '3', value: 'Pipe' },
    { key: '_2', value: 'Tape' },
    { key: '_1', value: 'Glue' },
  ]);
  expect(rest).toMatchObject({ id: choice.id, rc: '0', class: 'formMultiple-copyTo' });
  expect(openForm.storeData[choice.id]?.[0]?.value).toEqual({
    ...chosen,
    other: { _1: 'Glue', _2: 'Tape' },
  });
});

it('chooses the list by the kind of choice and where its options come from', async () => {
  for (const list of ['dropdown', 'datasource']) {
    views[`formObject_formMultiple_${list}`] = (record) =>
      `${list}: ${(record as { class: string }).class}`;
  }
  const drawn = (settings: object): string =>
    formMultipleHelper(element('formMultiple', { choiceType: 'dropdown', ...settings }), '0');
  await showForm([]);
  expect(drawn({ dataSource: '0' })).toBe('dropdown: ');
  expect(drawn({ dataSource: '-1' })).toBe(
    'datasource: formMultiple-datasource formMultiple-datasource-zone',
  );
  expect(drawn({ choiceType: 'wheel' })).toBe('');
});

it('marks and colours what is chosen', async () => {
  const choice = element('formMultiple', { choiceType: 'button', value });
  await showForm([section([choice])], answersTo(choice, { 0: { 3: 'Pipe', _1: 'Glue' } }));
  const shown = ['1', '3', '_1'].map((key) => [
    getValueChecked(choice, '0', key),
    getValueCheckedColor(choice, '0', key),
    getActiveColor(choice, '0', key),
  ]);
  expect(shown).toEqual([
    ['', '#666666', '#00aa00'],
    ['checked="checked"', '#123456', '#123456'],
    ['checked="checked"', '#00aa00', '#00aa00'],
  ]);
});
