/*
 * Drives the tab of submitted forms through the opened page, against a test company that answers
 * requests and records them; only rowsOf is checked directly, without a page. Clicks and input
 * events start the work and the answers come later, so the tests poll rows, popups and requests
 * until they settle. What was sent is then read back from the company, and failures are seen
 * through the replaced alert.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { close } from '../../../api/db/connection';
import { myNS, quillavenState } from '../../../namespace';
import { activePage, closePopup, openPopups } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import type { TestCompany } from '../../../testing/company';
import { deviceWithForms, newCompany } from '../../../testing/saved-forms';
import { formPage } from '../../form/formPage';
import { formloader } from '../../form-loader';
import { formsNLPage } from '../formsNLPage';
import { rowsOf } from './rows';

const alert = vi.spyOn(dialogs, 'alert').mockResolvedValue();
let company: TestCompany;

beforeAll(async () => {
  await deviceWithForms({});
  Object.assign(window, { formPage });
});
beforeEach(async () => {
  company = await newCompany();
  vi.clearAllMocks();
  // Both values outlive a test and must be reset before the page opens: a kept filter would narrow
  // the next test's list, and submittedMode makes the page open on the submitted tab.
  formPage.submittedMode = false;
  formsNLPage.filterData = {};
  await formsNLPage.open();
});
afterAll(close);

/**
 * Looks only inside the active page, so the tests reach popups through document instead. The cast
 * hides a null: a wrong selector fails where the element is first used.
 */
const find = <Type extends HTMLElement>(selector: string): Type =>
  activePage()?.element.querySelector(selector) as Type;
const rows = (): (string | undefined)[] =>
  [...document.querySelectorAll<HTMLElement>('.submitted-form-href')].map(
    ({ dataset }) => dataset.id,
  );
const showTab = async (): Promise<void> => {
  find('#nlSubmittedForm').click();
  await expect.poll(() => rows().length).toBeGreaterThan(0);
};
const lists = async (): Promise<object[]> =>
  (await company.requests('form', 'list')).map(({ fields }) => fields);

test('shows the columns of the company in its order, and what they are worth', () => {
  // Moment 0 is 31 Dec 1969 in New York, so the column 'never' stays empty only if zero itself is
  // recognised, not just the text 01 Jan 1970.
  myNS.settings.timezoneValue = 'America/New_York';
  const column = (type: string, name: string) => ({ type, name, title: name.toUpperCase() });
  const fields = {
    0: column('text', 'by'),
    1: column('date', 'on'),
    2: column('date', 'never'),
    3: column('date2', 'due'),
    4: column('date2', 'unset'),
    5: column('time2', 'from'),
    6: column('time2', 'until'),
    7: column('constructor', 'by'),
  };
  // The date 1709650000 is 5 March 2024, 09:46 in New York. The blank 'unset' cannot be read as a
  // day and must leave its column empty, while the column of type 'constructor' must not appear at
  // all.
  const values = { by: 'Mia', on: 1709650000, never: 0, due: '5th Mar 2024', unset: '' };
  const form = { id: 7, title: 'Tap', status: 77, ...values, from: '02:30 PM', until: '09:05' };
  const [row] = rowsOf({ data: [form], fields }, { 0: 'Pending' });
  expect(row).toMatchObject({ statusText: '', tagClass: '' });
  expect(row?.header.map(({ type, value }) => `${type} ${value}`)).toEqual([
    'ID 7',
    'BY Mia',
    'ON 05 Mar 2024',
    'NEVER ',
    'DUE 05 Mar 2024',
    'UNSET ',
    'FROM 02:30pm',
    'UNTIL 09:05am',
  ]);
});

test('profile, search and filter go along with every page', async () => {
  await showTab();
  const profile = find<HTMLSelectElement>('#nlSubmitted');
  expect([...profile.options].map(({ text }) => text)).toEqual([
    'All Submitted Forms',
    'Safety',
    'Service',
  ]);
  profile.value = '61';
  profile.dispatchEvent(new Event('change'));
  // Waiting for a row to vanish proves that the narrowed list has arrived before the next step
  // changes it again.
  await expect.poll(rows).not.toContain('40021');

  formsNLPage.showFilter();
  const status = document.querySelector('#submitted-status') as HTMLSelectElement;
  // Codes 0 to 4 are integer keys and come in ascending order; '-1' is an ordinary string key, so
  // it follows them although it is the smaller number.
  expect([...status.options].map(({ value }) => value)).toEqual('-2 0 1 2 3 4 -1'.split(' '));
  status.value = '1';
  document.querySelector<HTMLElement>('.submitted-go')?.click();
  await expect.poll(rows).not.toContain('39900');

  const search = find<HTMLInputElement>('#submittedformslistSearch');
  search.value = ' van ';
  search.dispatchEvent(new Event('input', { bubbles: true }));
  // Four requests by now: opening the tab, changing the profile, applying the filter and
  // searching. Scrolling adds the fifth, so slice(3) below leaves the two pages of the search,
  // whose text has lost its outer blanks.
  await expect.poll(async () => (await lists()).length).toBe(4);
  await expect.poll(() => rows().length).toBe(20);
  find('#formNewListContent').scrollTo(0, 99_999);
  await expect.poll(() => rows().length).toBe(22);
  const filter = { status: '1', dateFrom: '', dateTo: '' };
  const asked = { pid: '61', searchValue: 'van', filter };
  expect((await lists()).slice(3)).toMatchObject([
    { ...asked, page: '0', firstGet: 'true' },
    { ...asked, page: '1', firstGet: 'false' },
  ]);

  search.value = 'zeppelin';
  search.dispatchEvent(new Event('input', { bubbles: true }));
  const nothing = find('#submittedForm .searchbar-not-found');
  await expect.poll(() => nothing.checkVisibility()).toBe(true);

  // The filter is filled from the stored values each time it opens, so the chosen status has to be
  // there again.
  formsNLPage.showFilter();
  expect(document.querySelector<HTMLSelectElement>('#submitted-status')?.value).toBe('1');
  closePopup('popupSubmittedFormFilter');
});

test('a new status stands in the row once the server has it', async () => {
  await showTab();
  const tag = find('#submitted-39900-tag');
  const save = (): void => document.querySelector<HTMLElement>('.lead-status-change')?.click();
  find('.submitted-status[data-id="39900"]').click();
  const { picker } = formsNLPage.statusPicker;
  expect(picker?.value).toEqual(['0']);
  if (picker) picker.value = ['2'];
  // The prepared error answers the first save alone. The row must keep its old text and the picker
  // must stay open, so that the second save can send the same choice again.
  await company.reply('form', 'status', { error: 'Closed for today.' });
  save();
  await expect.poll(() => alert.mock.calls).toEqual([['Closed for today.']]);
  expect([tag.textContent?.trim(), openPopups().length]).toEqual(['Pending', 1]);

  save();
  await expect.poll(() => openPopups().length).toBe(0);
  expect(tag.textContent?.trim()).toBe('Denied');
  expect(tag.querySelector('.tag-red')).not.toBeNull();
});

test('who comes from a submitted form is back among them', async () => {
  // A rejection without a reason must pass silently, which the check on alert at the end confirms.
  const open = vi.spyOn(formloader, 'openSubmittedForm').mockRejectedValueOnce(undefined);
  await showTab();
  find('.submitted-form-href').click();
  expect(open).toHaveBeenCalledWith(rows()[0]);
  formPage.submittedMode = true;
  await formsNLPage.open();
  await expect.poll(() => rows().length).toBe(20);
  expect(find('#submittedForm').checkVisibility()).toBe(true);
  expect(alert).not.toHaveBeenCalled();
});

test('off line the tab says why it is empty', async () => {
  quillavenState.offlineMode = true;
  find('#nlSubmittedForm').click();
  // The list is still reloaded when off line, which brings up the message, but neither the
  // profiles nor the forms may be requested.
  expect(find('#submittedForm').textContent).toContain('offline mode');
  expect(await company.requests()).toEqual([]);
});
