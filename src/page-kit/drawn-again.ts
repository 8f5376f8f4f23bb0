/** The same control of the same row, also after its list has been drawn anew. */
export function drawnAgain(control: Element): HTMLElement | undefined {
  if (control.isConnected) return control as HTMLElement;
  const row = control.closest('li');
  if (!row) return undefined;
  const own = marksOf(row);
  const isSame = (other: Element): boolean =>
    own ? marksOf(other) === own : other.isEqualNode(row);
  const same = [...document.querySelectorAll('li')].find(isSame);
  return [...(same?.querySelectorAll<HTMLElement>(control.tagName) ?? [])].find(
    ({ className, textContent }) =>
      className === control.className && textContent === control.textContent,
  );
}

/** What says whose row it is, whatever is told of it by now. */
const marksOf = (row: Element): string =>
  [...row.attributes]
    .filter(({ name }) => !['class', 'style'].includes(name))
    .map(({ name, value }) => `${name}=${value}`)
    .join();

/** Draws lists anew and leaves the focus in the row where it was. */
export async function keepFocus(draw: () => unknown): Promise<void> {
  const focused = document.activeElement;
  await draw();
  const isLost = focused && !focused.isConnected && document.activeElement === document.body;
  if (isLost) drawnAgain(focused)?.focus({ preventScroll: true });
}
