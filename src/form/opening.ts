import { openForm } from './open-form';

/**
 * Tells later whether the form that is open now still is. Answers that arrive late (a position, an
 * upload, a file) are written for this opening or not at all.
 */
export function sameOpening(): () => boolean {
  const { formID, formGUID } = openForm;
  return () => openForm.inForm && openForm.formID === formID && openForm.formGUID === formGUID;
}
