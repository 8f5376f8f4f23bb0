/** From a node on the page to the instance of an element that it belongs to. */
import { fieldTypeOf } from '../fields/field-type';
import type { ElementDescriptor } from '../members';

const descriptors = new WeakMap<Element, ElementDescriptor>();

/** Which instance of which element a node belongs to. */
export function getElement(node: Element): ElementDescriptor {
  const element = node.closest('[form-id]');
  const known = element && descriptors.get(element);
  if (known) return known;
  const attribute = (name: string): string => element?.getAttribute(name) ?? '';
  const type = attribute('objecttype');
  const descriptor: ElementDescriptor = {
    id: attribute('form-id'),
    repeatedCount: attribute('repeatedcount'),
    name: attribute('objectname'),
    type,
  };
  for (const name of fieldTypeOf(type)?.attributes ?? []) {
    descriptor[name] = attribute(name.toLowerCase());
  }
  if (element) descriptors.set(element, descriptor);
  return descriptor;
}

/** The container of the instance that a node belongs to; the node itself when it is one. */
export const getContainer = (node: Element): HTMLElement | null =>
  node.closest<HTMLElement>('.object-container');

/** The text that people see beside a ticked box, or of a list's chosen option. */
function getValue(node: Element): string | undefined {
  if (node instanceof HTMLSelectElement) {
    return [...node.options].find(({ value }) => value === node.value)?.text ?? '';
  }
  if (!(node instanceof HTMLInputElement && node.type === 'checkbox')) return undefined;
  let next = node.nextElementSibling;
  while (next && !next.matches('.item-inner')) next = next.nextElementSibling;
  return next?.textContent ?? '';
}

export const eleHelper = { getValue };
