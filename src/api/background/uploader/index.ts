/*
 * Joins one upload queue to its two displays: the queue's callbacks refresh a popup and a ring,
 * the ring opens the popup, and the queue is exported with methods that show and hide both.
 */
import { ProgressPopup } from './progress-popup';
import { ProgressRing } from './progress-ring';
import { type Upload, UploadQueue } from './upload-queue';

const queue = new UploadQueue({
  changed() {
    popup.refresh();
    ring.refresh();
  },
  progressed(upload) {
    popup.showProgress(upload);
    ring.refresh();
    showInFormsList(upload);
  },
});
/**
 * The queue's callbacks use popup and ring, so none may run before both exist.
 */
const popup = new ProgressPopup(queue);
const ring = new ProgressRing(queue, () => popup.open());

function showInFormsList({ meta, progressText }: Upload): void {
  const line = document.getElementById(`submitted-text-sfid-${meta.savedForm}`);
  if (line) line.innerHTML = progressText;
}

/** Every file that leaves the device in the background, as `quillaven.uploader`. */
export const uploader = Object.assign(queue, {
  showModal: (): void => popup.open(),
  hideModal: (): void => popup.close(),
  injectButton: (): void => ring.inject(),
  removeButton: (): void => ring.remove(),
});
