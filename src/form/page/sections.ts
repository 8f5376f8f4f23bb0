import { openForm } from '../open-form';

/** Taps the heads of what has entries: blocks open at the first one, tables fold up. */
export function toggleFilledBlocks(inside: HTMLElement): void {
  for (const head of inside.querySelectorAll<HTMLElement>('.has-open-button[objecttype]')) {
    const id = head.getAttribute('form-id') ?? '';
    const repeatIndex = head.getAttribute('repeatedcount') ?? '';
    if (openForm.objects.formRepeatable.getMax(id, repeatIndex) > 0) head.click();
  }
}
