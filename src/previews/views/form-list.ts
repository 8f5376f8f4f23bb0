/*
 * Fills the three lists of the forms page from samples: new, saved and submitted forms. Each has
 * its own container, and filling replaces the container's markup, so a list can be drawn again
 * without doubling its rows.
 */
import { find } from '../../page-kit';
import { linesOf } from '../../pages/forms/saved-list';
import tSubmittedFormList from '../../pages/forms/submitted/tSubmittedFormList.hbs';
import tFormSaveList from '../../pages/forms/tFormSaveList.hbs';
import tFormsPage from '../../pages/forms/tFormsPage.hbs';
import tSimpleList from '../../pages/forms/tSimpleList.hbs';
import { newForms, savedForms, submittedForms } from '../../testing/samples/forms';
import { viewsOf } from './view';

const fill = (selector: string, markup: string): void => {
  find(document, selector).innerHTML = markup;
};

function renderFormList(): void {
  fill('#formPage_newContent', tSimpleList({ list: { row: newForms } }));
}

function renderSaveList(): void {
  // The saved forms are an object, so its values are taken; each copy gains `lines`, and the
  // samples stay unchanged.
  const rows = Object.values(savedForms).map((entry) => ({ ...entry, lines: linesOf(entry) }));
  fill('#formPage_loadContent', tFormSaveList(rows));
}

function renderSubmittedList(): void {
  fill('#formPage_submittedForm', submittedForms.map(tSubmittedFormList).join(''));
}

export const FormList = viewsOf(
  'formnl',
  tFormsPage,
)(() => {
  renderFormList();
  renderSaveList();
  renderSubmittedList();
});
