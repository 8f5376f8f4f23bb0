import { options } from '../core/templates';

/** Turns a template's output into its one element, for example a page or a popup. */
export function elementFrom(markup: string): HTMLElement {
  const template = document.createElement('template');
  template.innerHTML = markup;
  const children = [...template.content.children];
  const isNamed = import.meta.env.DEV && options.showTemplates && children.length > 1;
  const name = isNamed ? children.shift() : undefined;
  const [element, ...others] = children;
  if (!(element instanceof HTMLElement) || others.length > 0) {
    throw new Error(`Expected markup of one element, got: ${markup.slice(0, 80)}`);
  }
  if (name) element.prepend(name);
  return element;
}
