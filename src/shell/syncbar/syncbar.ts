import { overallPercentage } from '../../api/sync-state/area';
import { areas, syncProgress } from '../../api/sync-state/progress';
import { type ProgressStrip, showProgressStrip } from './progress-strip';
import { StatusPopup } from './status-popup';

const popup = new StatusPopup(areas);
let strip: ProgressStrip | undefined;
let isDrawn = true;

/** Many changes come within one frame. */
function redraw(): void {
  if (!isDrawn) return;
  isDrawn = false;
  requestAnimationFrame(() => {
    isDrawn = true;
    strip?.draw(overallPercentage(Object.values(areas)));
    popup.draw();
  });
}

function hide(): void {
  strip?.close();
  strip = undefined;
}

window.addEventListener('sync.progress', redraw);
window.addEventListener('sync.over', hide);

/** The bar and the popup that tell how far a synchronisation is, as `quillaven.api.syncbar`. */
export const syncbar = {
  ...syncProgress,
  show(): void {
    strip ??= showProgressStrip(() => popup.open());
    redraw();
  },
  hide,
  isModalOpen: (): boolean => popup.isOpen,
  closeModal: (): void => popup.close(),
};
