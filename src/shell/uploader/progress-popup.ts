/*
 * Lists the queue's active and waiting uploads in a popup. The rows are read from the queue at
 * each drawing: refresh redraws the whole list after a short pause, while showProgress changes a
 * single line at once. Both leave the page alone when the popup isn't open.
 */
import type { Upload, UploadQueue } from '../../api/upload/upload-queue';
import type { Popup } from '../../page-kit';
import { generatePopup } from '../popups/generic-popup';
import { getTemplate } from '../templates';
import './tBackgroundUploader.hbs';

const TEMPLATE = 'tBackgroundUploader';

/** Several changes in a row are shown at once. */
const QUIET_TIME = 150;

/** The list of what is going up and what waits for it. */
export class ProgressPopup {
  private popup?: Popup;
  private refreshing?: ReturnType<typeof setTimeout>;

  constructor(private readonly queue: Pick<UploadQueue, 'active' | 'waiting'>) {}

  open(): void {
    if (this.shown) return;
    const rows = this.rows();
    this.popup = generatePopup('backgroundUploader', 'Upload Progress', TEMPLATE, rows);
  }

  close(): void {
    this.popup?.close();
  }

  refresh(): void {
    // Each call starts the pause again: with changes at 0 and 100 ms, the list is drawn once, at
    // 250 ms.
    clearTimeout(this.refreshing);
    this.refreshing = setTimeout(() => this.draw(), QUIET_TIME);
  }

  /** Only the one line: progress comes many times a second. */
  showProgress({ id, progressText }: Upload): void {
    const line = this.shown?.querySelector(`[data-upload="${CSS.escape(id)}"]`);
    if (line) line.innerHTML = progressText;
  }

  private get shown(): HTMLElement | undefined {
    // A popup that was closed elsewhere is no longer connected and counts as none.
    return this.popup?.element.isConnected ? this.popup.element : undefined;
  }

  private draw(): void {
    const content = this.shown?.querySelector('.page-content');
    if (content) content.innerHTML = getTemplate(TEMPLATE)(this.rows());
  }

  private rows(): object {
    return { active: [...this.queue.active].map(row), waiting: [...this.queue.waiting].map(row) };
  }
}

const row = ({ id, meta, progressText }: Upload): object => ({
  id,
  title: meta.title ?? id,
  progressText,
});
