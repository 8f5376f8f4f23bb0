import { isSectionOpen, showSection } from '../../shell/collapsible-sections';

const headingsIn = (list: HTMLElement): HTMLElement[] => [
  ...list.querySelectorAll<HTMLElement>('.qv-accordion-item'),
];

/** Draws a list anew and leaves its sections open or closed, as people have them. */
export function keepSections(list: HTMLElement, draw: () => void): void {
  const known = new Map(
    headingsIn(list).map((heading) => [heading.textContent, isSectionOpen(heading)]),
  );
  draw();
  for (const heading of headingsIn(list)) {
    const isOpen = known.get(heading.textContent);
    if (isOpen !== undefined) showSection(heading, isOpen);
  }
}
