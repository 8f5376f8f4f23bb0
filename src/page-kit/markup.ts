/** Turns a template's output into its one element, for example a page or a popup. */
export function elementFrom(markup: string): HTMLElement {
  const template = document.createElement('template');
  template.innerHTML = markup;
  const [element, ...others] = template.content.children;
  if (!(element instanceof HTMLElement) || others.length > 0) {
    throw new Error(`Expected markup of one element, got: ${markup.slice(0, 80)}`);
  }
  return element;
}
