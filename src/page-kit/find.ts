/** The element that the markup around it is known to hold. */
export function find<Type extends HTMLElement = HTMLElement>(
  inside: ParentNode,
  selector: string,
): Type {
  const element = inside.querySelector<Type>(selector);
  if (!element) throw new Error(`Nothing matches ${selector}`);
  return element;
}
