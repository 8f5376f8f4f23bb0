import { showToast } from '../../api/form/toast';
import { isOn } from '../../core/values';
import { loadedPage } from '../../page-kit';
import { openForm } from '../open-form';

/** Whether a sketch lies over the form. */
export const isSketching = (): boolean =>
  Boolean(loadedPage('canvasAdvancedPage')?.opened || document.querySelector('.form-sketch'));

/** Tells that the answers are kept. Over a sketch people would take it for their drawing. */
export function tellWorker(text: string): void {
  if (!isSketching() && !isOn(openForm.kioskMode)) showToast(text);
}
