import { on } from './events';

/**
 * A tap on `<a class="tab-link" href="#id">` shows the pane `<div class="tab" id="id">` in place of
 * its neighbours, with the class `active`, and marks the link.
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
  for (const sibling of pane.parentElement?.children ?? []) {
    sibling.classList.toggle('active', sibling === pane);
  }
  if (link) markChoice(link);
}

/** Marks what has been chosen in a `tabbar`, for the eye and for readers. */
export function markChoice(chosen: Element): void {
  for (const choice of chosen.parentElement?.children ?? []) {
    choice.ariaCurrent = choice === chosen ? 'true' : null;
  }
}
