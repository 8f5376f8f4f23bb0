/** The same control of the same row, also after its list has been drawn anew. */
export function drawnAgain(control: Element): HTMLElement | undefined {
  if (control.isConnected) return control as HTMLElement;
  const row = control.closest('li');
  if (!row) return undefined;
  const same = [...document.querySelectorAll('li')].find((other) => other.isEqualNode(row));
  const place = [...row.querySelectorAll('*')].indexOf(control);
  return same?.querySelectorAll<HTMLElement>('*')[place];
}

/** Draws lists anew and leaves the focus in the row where it was. */
export async function keepFocus(draw: () => unknown): Promise<void> {
  const focused = document.activeElement;
  await draw();
  const isLost = focused && !focused.isConnected && document.activeElement === document.body;
  if (isLost) drawnAgain(focused)?.focus({ preventScroll: true });
}
