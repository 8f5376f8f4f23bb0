import { log_error } from '../../api/base/log-error';
import { resources } from '../../api/db/resources/resources';
import { isOn, isSetId } from '../../core/values';
import { openForm } from '../../form/open-form';
import { lock } from '../../form/page/read-only';
import { myNS } from '../../namespace';
import { find, on, pageOf, pages } from '../../page-kit';
import { pageAddress } from '../../platform/files/page-address';
import { adminCan } from '../../records/permissions';
import { updateLeftPanel } from '../../shell/templates';
import { howOpened } from './how-opened';
import { exit, saveExit } from './leave';
import { open } from './older-opener';
import { promiseListOfBackupFiles } from './recovery';
import './form-page.css';
import './tLeftPanelForm.hbs';

/** The screen on which a form is filled in. The form engine draws what is on it. */
export const formPage = Object.assign(howOpened, {
  open,
  saveExit,
  exit,
  promiseListOfBackupFiles,

  /** Also runs for a form in a popup. */
  init(page: HTMLElement): void {
    updateLeftPanel('tLeftPanelForm');
    openForm.render(page);
    const submit = isSetId(openForm.jobID) ? 'Complete' : 'Submit';
    for (const button of page.querySelectorAll('.form-submit-button')) button.textContent = submit;
    if (isOn(openForm.kioskMode)) {
      find(page, '#form_details').hidden = true;
      find(page, '.form-save-button').hidden = true;
    }
    find(page, '.form-preview-button').hidden = !adminCan(myNS.flags.PREVIEW);
    if (openForm.readOnly) showReadOnly(page);
    showIcon(page).catch(log_error);
  },
});

/** There is nothing to save or hand in, and no question on the way out. */
function showReadOnly(page: HTMLElement): void {
  find(page, '.form-note').hidden = false;
  lock(find(page, '#form_details'));
  for (const button of page.querySelectorAll<HTMLElement>(
    '.form-save-button, .form-submit-button',
  )) {
    button.hidden = true;
  }
  const wayOut = find(page, '.panel-open');
  wayOut.className = 'link back form-exit';
  wayOut.replaceChildren();
}

/** Whether the last form had an icon: mostly all forms of a company have one, or none has. */
let hadIcon = false;

/** The form's own picture, or the one that all forms of the company have. */
async function showIcon(page: HTMLElement): Promise<void> {
  const { formID } = openForm;
  const place = find(page, '#form_image');
  // Its room is there before it is found, so that the questions stay where people reach for them.
  place.hidden = !hadIcon;
  const { file = (await resources.fetchByName.promise('appform_icon')).file } =
    await resources.fetchByName.promise(`appform_icon_${formID}`);
  const life = pageOf(page)?.signal;
  hadIcon = Boolean(file);
  place.hidden = !file;
  if (file && life) find<HTMLImageElement>(page, '#form_image_obj').src = pageAddress(file, life);
}

pages.onInit('form', ({ element }) => formPage.init(element));

on(document, 'click', '.form-save-exit', saveExit);
on(document, 'click', '.form-exit', () => void exit());
