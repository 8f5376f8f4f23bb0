/*
 * Tests the editor of custom fields in a browser, mostly through the rows that it reports to
 * onChange. A helper shows the editor inside a company profile and returns a function that reads
 * the latest rows. The last test calls the hook for company fields by itself, without an editor.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { showScreen } from '../../../../testing/show-screen';
import type { DetailRow } from '../../../adapters/types';
import { CompanyProfileProvider } from '../../providers/CompanyProfileProvider';
import CustomFields, { useCustomVariables } from './CustomFields';

/**
 * The company's definition of a field, and below it the row it becomes: name turns into type, and
 * type into datatype.
 */
const gate = { area: 'client', name: 'Gate code', type: 'Text', value: '0', extra: '' };
const gateRow = { type: 'Gate code', datatype: 'Text', value: '0', extra: '' };

function showEditor(initialValue?: DetailRow[]): () => DetailRow[] {
  const onChange = vi.fn();
  // The "Crane" field belongs to jobs, so it must not appear in an editor for clients, the
  // default.
  const customVariables = [gate, { ...gate, area: 'job', name: 'Crane' }];
  showScreen(
    <CompanyProfileProvider data={{ defaultAreaCode: '+64', customVariables }}>
      <CustomFields initialValue={initialValue} onChange={onChange} />
    </CompanyProfileProvider>,
  );
  // Reads the most recent report each time it is called; undefined until there has been one.
  return () => onChange.mock.lastCall?.[0];
}

test("an editor begins with the company's fields and offers each standard detail once", async () => {
  const rows = showEditor();
  await expect.poll(rows).toEqual([gateRow]);
  // Nine clicks use up the nine standard details. The tenth finds none free and adds a second
  // "Mobile", which makes eleven rows with the gate code.
  for (let i = 0; i < 10; i++) await page.getByRole('button', { name: 'Add Custom Field' }).click();
  expect(rows().map(({ type, extra }) => [type, extra].join(' ').trim())).toEqual([
    'Gate code',
    'Home Phone +64',
    'Mobile +64',
    'Work Phone +64',
    'Email',
    'Website',
    'Facebook',
    'Twitter',
    'Linked-In',
    'QuickbooksID',
    'Mobile +64',
  ]);
  await page.getByRole('button', { name: 'Delete Custom Field' }).nth(1).click();
  expect(rows()).toHaveLength(10);
});

test('a field keeps its box while its name reads like a standard detail', async () => {
  const stored = { ...gateRow, value: '4711', id: 9 };
  // Noon in local time, in seconds, so the day read back is the 18th in the browser's own zone.
  const dated = {
    type: 'Checked',
    datatype: 'Date',
    value: String(new Date(2023, 7, 18, 12).getTime() / 1000),
  };
  const rows = showEditor([stored, dated]);
  // The stored "Gate code" keeps its value and id, and no empty one is added beside it.
  await expect.poll(rows).toEqual([stored, { ...dated, value: '2023-08-18' }]);
  const name = page.getByLabelText('Field Name').first();
  await name.fill('');
  // On the way the name reads just "Email", a standard detail. The box must survive that moment,
  // or the rest of the typing would be lost.
  await userEvent.type(name, 'Email of the gate');
  expect(rows()[0]).toEqual({ ...stored, type: 'Email of the gate' });

  await name.fill('Mobile');
  // Leaving the box is what turns a field named "Mobile" into a phone number with a country code.
  await userEvent.tab();
  await expect.element(page.getByLabelText('Country Code')).toBeVisible();
  await page.getByLabelText('Type').first().selectOptions('Other');
  await expect.element(name).toHaveValue('My Field');
  // The box shows "My Field" while the row itself has the type "Other"; value and id are kept
  // through all of this.
  expect(rows()[0]).toEqual({ ...stored, type: 'Other' });
});

test('an empty detail is an empty box, however the server stores it', async () => {
  showEditor([{ type: 'Mobile', value: false }]);
  await expect.element(page.getByLabelText('Phone Number')).toHaveValue('');
});

test('only a new record is given the fields of the company', async () => {
  const custom = [{ type: 'Gate code', value: '4711' }];
  const seen = vi.fn();
  // Draws nothing; it records what the hook returns for each id.
  const Screen = ({ id }: { id?: number | string }): null => {
    seen(id, useCustomVariables('client', { id, custom }).value.custom);
    return null;
  };
  // "12" is a stored record and keeps its rows as they are; "0" and a missing id are new, and get
  // the gate code added at the end.
  showScreen(
    <CompanyProfileProvider data={{ customVariables: [gate] }}>
      <Screen id="12" />
      <Screen id="0" />
      <Screen />
    </CompanyProfileProvider>,
  );
  await expect.poll(() => seen.mock.calls).toContainEqual(['12', custom]);
  expect(seen.mock.calls).toContainEqual(['0', [...custom, gateRow]]);
  expect(seen.mock.calls).toContainEqual([undefined, [...custom, gateRow]]);
});
