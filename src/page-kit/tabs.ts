import { on } from './events';

/**
 * A tap on `<a class="tab-link" href="#id">` shows the pane `<div class="tab" id="id">` in place of
 * its neighbours and marks the link. Both carry the class `active` while shown.
 */
on(document, 'click', '.tab-link', (event, link) => {
  event.preventDefault();
  const id = link.getAttribute('href')?.slice(1);
  const pane = id && document.getElementById(id);
  if (pane) showTab(pane, link);
});

export function showTab(
  pane: HTMLElement,
  link = document.querySelector<HTMLElement>(`.tab-link[href="#${CSS.escape(pane.id)}"]`),
): void {
  markOnly(pane);
  if (link) markOnly(link);
}

function markOnly(element: HTMLElement): void {
  for (const sibling of element.parentElement?.children ?? []) {
    sibling.classList.toggle('active', sibling === element);
  }
}
