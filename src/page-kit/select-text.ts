/**
 * Selects what a field holds as it gets the focus, so that what people type takes its place. WebKit drops
 * a selection that is made before the tap has ended.
 */
export function selectText(field: HTMLInputElement | HTMLTextAreaElement): void {
  setTimeout(() => {
    if (document.activeElement === field) field.select();
  });
}
