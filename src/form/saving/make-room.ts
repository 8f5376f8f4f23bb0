import { openForm } from '../open-form';

/** The next person on a shared device sees nothing of this form, even when no other can be opened. */
export function makeRoom(): void {
  openForm.clear();
  document.getElementById('formContent')?.replaceChildren();
}
