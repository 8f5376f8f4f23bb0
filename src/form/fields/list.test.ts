/*
 * Compares the folders whose form*.ts file bears the folder's own name with the types in the list,
 * then searches the serialised sample forms, so a new type of field needs both an entry and a
 * sample.
 */
import { expect, test } from 'vitest';
import { forms } from '../../../company-server/sample/forms';
import { fieldTypes } from './list';

const folders = Object.keys(import.meta.glob('./*/form*.ts'))
  .map((path) => path.split('/'))
  .filter(([, folder, file]) => file === `${folder}.ts`)
  .map(([, folder]) => folder);

test('every type of field is in the list and in a form of the sample company', () => {
  const types = fieldTypes.map(({ type }) => type).sort();
  expect(types).toEqual(folders.sort());
  const used = JSON.stringify(forms);
  expect(types.filter((type) => !used.includes(`"objecttype":"${type}"`))).toEqual([]);
});
