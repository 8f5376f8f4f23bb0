/*
 * Ties the upload queue to what shows it. Popup and ring read the same queue, and two window
 * events tell them when to look again; progress also goes to the line of the saved form.
 */
import { type Upload, uploadQueue } from '../../api/upload/upload-queue';
import { ProgressPopup } from './progress-popup';
import { ProgressRing } from './progress-ring';

const popup = new ProgressPopup(uploadQueue);
const ring = new ProgressRing(uploadQueue, () => popup.open());

window.addEventListener('uploads.changed', () => {
  popup.refresh();
  ring.refresh();
});
window.addEventListener('uploads.progressed', ({ detail: upload }) => {
  popup.showProgress(upload);
  ring.refresh();
  showInFormsList(upload);
});

function showInFormsList({ meta, progressText }: Upload): void {
  // While the forms list isn't on the page there is no such line, and nothing happens.
  const line = document.getElementById(`submitted-text-sfid-${meta.savedForm}`);
  if (line) line.innerHTML = progressText;
}

/** The upload queue and what people see of it, as `quillaven.uploader`. */
export const uploader = Object.assign(uploadQueue, {
  // These are added to the queue object itself, so `uploader` and `uploadQueue` are one object.
  showModal: (): void => popup.open(),
  hideModal: (): void => popup.close(),
  injectButton: (): void => ring.inject(),
  removeButton: (): void => ring.remove(),
});
