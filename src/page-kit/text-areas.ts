/** Makes the text areas of class `resizable` as high as their text, where the browser doesn't. */
export function resizeTextAreas(container: HTMLElement): void {
  if (CSS.supports('field-sizing', 'content')) return;
  const areas = [...container.querySelectorAll<HTMLElement>('textarea.resizable')];
  for (const { style } of areas) style.height = 'auto';
  // Measured together, or a long document would be laid out once for each of them.
  const heights = areas.map(({ scrollHeight }) => scrollHeight);
  for (const [index, { style }] of areas.entries()) style.height = `${heights[index]}px`;
}

document.addEventListener('input', ({ target }) => {
  const area = target as HTMLElement;
  if (area.matches('textarea.resizable')) resizeTextAreas(area.parentElement as HTMLElement);
});
