/** The controls around a form, on every page and popup that shows one. */
import { saved } from '../../api/db/form/saved';
import { isOn } from '../../core/values';
import { on, pageObject } from '../../page-kit';
import { leaveField } from '../binding/leave-field';
import { openForm } from '../open-form';

on(document, 'click', '.form-save-button', () => {
  leaveField();
  openForm.firstRun = false;
  openForm.save();
});

on(document, 'click', '.form-submit-button', async () => {
  leaveField();
  openForm.firstRun = false;
  const goesOn = await openForm.submit();
  // Nobody is asked on a shared device.
  if (goesOn && isOn(openForm.kioskMode)) await openForm.performSubmit();
});

on(document, 'click', '.form-submit-confirm', () => void openForm.performSubmit());
on(document, 'click', '.form-submit-cancel', () => openForm.submitCancel());

on(document, 'click', '.form-preview-button', () => {
  const { formID } = openForm;
  pageObject('previewPage').then(
    (page) => page.init(formID),
    () => {}, // the worker has been told
  );
});

on(document, 'change', '#form_title', (_event, field) => {
  const title = (field as HTMLInputElement).value;
  if (openForm.formExtraData) openForm.formExtraData.title = title;
  changeRow({ title });
});

on(document, 'change', '#form_desc', (_event, field) => {
  changeRow({ description: (field as HTMLInputElement).value });
});

/** A form that the server holds has no row on the device. */
function changeRow(changes: Record<string, string>): void {
  if (openForm.submittedMode) return;
  saved.update.promise(openForm.formSaveID, changes).catch(() => {});
}

/** Rows below the title, and the text without which a row says nothing. */
const details: [row: string, text?: string][] = [
  ['form_li_datecreated'],
  ['form_li_form_version'],
  ['form_li_location', 'form_location'],
  ['form_li_longitude', 'form_longitude'],
  ['form_li_latitude', 'form_longitude'],
];

on(document, 'click', '#form_show_adv', (_event, link) => {
  const page = link.closest('.page') ?? document;
  const shows = link.textContent?.trim() === 'Show Details';
  for (const [id, textID] of details) {
    const row = page.querySelector<HTMLElement>(`#${id}`);
    const saysSomething = !textID || Boolean(page.querySelector(`#${textID}`)?.textContent);
    if (row) row.hidden = !(shows && saysSomething);
  }
  link.textContent = shows ? 'Hide Details' : 'Show Details';
});
