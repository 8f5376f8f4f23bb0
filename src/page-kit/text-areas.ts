/** Makes the text areas of class `resizable` as high as their text, where the browser doesn't. */
export function resizeTextAreas(container: HTMLElement): void {
  if (CSS.supports('field-sizing', 'content')) return;
  for (const area of container.querySelectorAll<HTMLElement>('textarea.resizable')) {
    area.style.height = 'auto';
    area.style.height = `${area.scrollHeight}px`;
  }
}

document.addEventListener('input', ({ target }) => {
  const area = target as HTMLElement;
  if (area.matches('textarea.resizable')) resizeTextAreas(area.parentElement as HTMLElement);
});
