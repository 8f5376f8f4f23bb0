import { openForm } from '../open-form';

/** Opens a section, table or block, by its head, whatever state it is in. */
export function openHead(head: Element): void {
  head.classList.add('qv-accordion-item-expanded');
  head.querySelector('[aria-expanded]')?.setAttribute('aria-expanded', 'true');
  const body = head.nextElementSibling;
  if (body?.matches('.qv-accordion-item-content')) body.classList.add('qv-accordion-visible');
}

/** Repeatable blocks that hold something open at their first entry; tables fold up. */
export function toggleFilledBlocks(inside: HTMLElement): void {
  for (const head of inside.querySelectorAll<HTMLElement>('.has-open-button[objecttype]')) {
    const id = head.getAttribute('form-id') ?? '';
    const repeatIndex = head.getAttribute('repeatedcount') ?? '';
    if (openForm.objects.formRepeatable.getMax(id, repeatIndex) > 0) head.click();
  }
}
