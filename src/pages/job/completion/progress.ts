import type { UploadProgress } from '../../../api/upload/progress';
import type { Id } from '../../../core/values';

/** Turns the button that completes the job into one that stops it, and back. */
export function changeSubmitToAbort(isUploading: boolean): void {
  const strip = document.querySelector('.job-complete');
  strip?.classList.toggle('job-complete-runs', isUploading);
  const button = strip?.querySelector('button');
  if (button) button.textContent = isUploading ? 'ABORT' : 'COMPLETE';
}

/** Below the form in the list of the job's forms. */
export function showProgress(savedFormID: Id, { text }: Pick<UploadProgress, 'text'>): void {
  for (const label of document.querySelectorAll(`.je_submit_${savedFormID}_text`)) {
    label.innerHTML = text;
  }
}

export function clearProgress(): void {
  for (const label of document.querySelectorAll('.je_submit_label')) label.replaceChildren();
}

export function showSubmitted(savedFormID: Id): void {
  showProgress(savedFormID, { text: '' });
  for (const status of document.querySelectorAll(`.je_li_${savedFormID} .job-status`)) {
    status.className = 'job-status status-submitted';
    status.textContent = 'Submitted';
  }
}
