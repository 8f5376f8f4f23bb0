import { tellNotKept } from '../../media';

/** Tells the worker and the sketch editor that a drawing lies nowhere yet. */
export function tellDrawingNotKept(error: unknown): void {
  tellNotKept(error, 'Unable to save the drawing. Please try again.');
  window.dispatchEvent(new Event('drawing:notKept'));
}
