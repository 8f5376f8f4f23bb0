/*
 * Draws a form, adds the title, description, buttons and detail rows around it by hand, and works
 * them as a person would. The handlers listen on the document, so markup that comes after the
 * drawing is heard too. The row update and the save are spies, so what was asked of them can be
 * read without a stored form.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { saved } from '../../api/db/form/saved';
import { freshDevice } from '../../testing/device';
import { section, showForm, text } from '../../testing/open-form';
import { openForm } from '../open-form';

freshDevice();

afterEach(() => {
  openForm.clear();
  openForm.submittedMode = false;
  vi.restoreAllMocks();
});

test('the controls around a form are heard on every page that shows one', async () => {
  const page = await showForm([section([text('Name')])]);
  const rows = ['datecreated', 'form_version', 'location', 'longitude', 'latitude'];
  page.insertAdjacentHTML(
    'afterbegin',
    `<input id="form_title"><textarea id="form_desc"></textarea>
    <button class="form-save-button"></button><button id="form_show_adv">Show Details</button>
    ${rows.map((name) => `<p id="form_li_${name}" hidden><b id="form_${name}"></b></p>`).join('')}`,
  );
  // The title handler skips `formExtraData` when there is none, and `firstRun` starts true so that
  // the save button's change to false shows.
  Object.assign(openForm, { formSaveID: 12, formExtraData: {}, firstRun: true });
  const update = vi.spyOn(saved.update, 'promise').mockResolvedValue();
  const save = vi.spyOn(openForm, 'save').mockReturnValue();
  const type = (id: string, value: string): void => {
    const field = page.querySelector<HTMLInputElement>(`#${id}`);
    if (field) field.value = value;
    // Without `bubbles` the event would never reach the listeners on the document.
    field?.dispatchEvent(new Event('change', { bubbles: true }));
  };
  const shown = (): string[] =>
    rows.filter((name) => !page.querySelector<HTMLElement>(`#form_li_${name}`)?.hidden);

  type('form_title', 'Tap');
  type('form_desc', 'Upstairs');
  // From here no row is updated: the third title reaches `formExtraData` only, and the list of
  // updates stays at two.
  openForm.submittedMode = true;
  type('form_title', 'New tap');
  expect(openForm.formExtraData?.title).toBe('New tap');
  expect(update.mock.calls).toEqual([
    [12, { title: 'Tap' }],
    [12, { description: 'Upstairs' }],
  ]);

  page.querySelector<HTMLElement>('.form-save-button')?.click();
  expect([save.mock.calls.length, openForm.firstRun]).toEqual([1, false]);

  const link = page.querySelector<HTMLElement>('#form_show_adv');
  link?.click();
  expect([link?.textContent, shown()]).toEqual(['Hide Details', ['datecreated', 'form_version']]);
  link?.click();
  const longitude = page.querySelector('#form_longitude');
  if (longitude) longitude.textContent = '151.2';
  expect(shown()).toEqual([]);
  link?.click();
  // The latitude row depends on the longitude's text, so it appears though its own text is empty.
  expect(shown()).toEqual(['datecreated', 'form_version', 'longitude', 'latitude']);
});
