/** Opens a section, table or block, by its head, whatever state it is in. */
export function openHead(head: Element): void {
  head.classList.add('qv-accordion-item-expanded');
  head.querySelector('[aria-expanded]')?.setAttribute('aria-expanded', 'true');
  const body = head.nextElementSibling;
  if (body?.matches('.qv-accordion-item-content')) body.classList.add('qv-accordion-visible');
}
