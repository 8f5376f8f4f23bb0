/** What the worker is asked before a form goes in. */
import { saved } from '../../api/db/form/saved';
import { endRest } from '../../api/formsync/rests';
import { tellFailure } from '../../api/network/catalogue/notices';
import type { Id } from '../../core/values';
import { closePopup, find, on, openPopup, pageObject, waitFor } from '../../page-kit';
import { noteWriter } from '../../platform/files/last-writer';
import { openForm } from '../open-form';
import tForm_submit from '../page/tForm_submit.hbs';
import tForm_submitOffline from '../page/tForm_submitOffline.hbs';

export function closeQuestions(): void {
  closePopup('submit-form-popup');
  closePopup('form-submit-offline');
  openForm.submitModal = null;
}

/** Whether to submit; and, for a form that was begun nobody knows where, whether to look again. */
export function askToSubmit(didNotCaptureGeocoords: boolean): void {
  closeQuestions();
  const popup = openPopup(tForm_submit({ didNotCaptureGeocoords }));
  openForm.submitModal = popup;
  on(popup.element, 'click', '.form-submit-recapture', () => {
    void recapture(find(popup.element, '.capture-parent'));
  });
}

async function recapture(block: HTMLElement): Promise<void> {
  try {
    await waitFor(openForm.getFormGeocoords(document), 'Fetching coordinates.');
    block.textContent = 'Successfully captured coordinates.';
  } catch (failure) {
    tellFailure(failure);
  }
}

/** Whether to hand the form in as soon as the app is on line again. One that the server holds can't wait. */
export function askOffline(): void {
  closeQuestions();
  const { submittedMode, formSaveID } = openForm;
  const popup = openPopup(tForm_submitOffline({ canWait: !submittedMode }));
  openForm.submitModal = popup;
  const leave = async (): Promise<void> => {
    closeQuestions();
    (await pageObject('formPage')).saveExit();
  };
  on(popup.element, 'click', '.form-submit-saveexit', () => void leave());
  on(popup.element, 'click', '.form-submit-inonline', async () => {
    await queue(formSaveID);
    await leave();
  });
}

/** Whoever looks for forms to hand in finds it from now on, also after a restart. */
export function queue(savedFormID: Id): Promise<void> {
  endRest(savedFormID);
  noteWriter(String(openForm.storeID));
  return saved.update.promise(savedFormID, { toSubmit: 1 }).catch(() => {});
}
