import { GLOBAL_TOAST } from '../../page-kit';
import { form } from '.';

/** Tells of a save or a submission, whichever page is on show. */
export function showToast(text: string): void {
  form.toast ??= GLOBAL_TOAST;
  form.toast.show(text);
}
