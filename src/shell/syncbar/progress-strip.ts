import { SimpleGesture, showNotification } from '../../page-kit';
import './sync-status.css';

const MARKUP = `
  <div id="sync_progressbar" class="pb_colour" role="progressbar" aria-label="Sync Status"></div>`;

export interface ProgressStrip {
  /** Without a percentage the bar moves along: how much there is to do isn't known yet. */
  draw(percentage?: number): void;
  close(): void;
}

/** A thin bar across the top of whatever screen is open; a tap or a swipe upwards calls `open`. */
export function showProgressStrip(open: () => void): ProgressStrip {
  const content = document.createElement('div');
  content.className = 'sync-strip';
  content.innerHTML = MARKUP;
  const bar = content.firstElementChild as HTMLElement;
  const { element, close } = showNotification({ content, onTap: open, underPopups: true });
  SimpleGesture.addSwipe(element, open);

  const draw = (percentage?: number): void => {
    bar.style.width = percentage === undefined ? '' : `${percentage}%`;
    bar.ariaValueNow = percentage === undefined ? null : String(percentage);
  };
  return { draw, close };
}
