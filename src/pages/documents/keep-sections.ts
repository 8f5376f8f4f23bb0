const headingsIn = (list: HTMLElement): HTMLElement[] => [
  ...list.querySelectorAll<HTMLElement>('.qv-accordion-item'),
];

const OPEN = 'qv-accordion-item-expanded';

/** Draws a list anew and leaves its sections open or closed, as people have them. */
export function keepSections(list: HTMLElement, draw: () => void): void {
  const known = new Map(
    headingsIn(list).map(({ textContent, classList }) => [textContent, classList.contains(OPEN)]),
  );
  draw();
  for (const heading of headingsIn(list)) {
    const isOpen = known.get(heading.textContent);
    if (isOpen === undefined) continue;
    heading.classList.toggle(OPEN, isOpen);
    heading.nextElementSibling?.classList.toggle('qv-accordion-visible', isOpen);
  }
}
