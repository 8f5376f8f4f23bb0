/** A template limits a picture by the attributes `max-width` and `max-height`, in pixels. */
export function limitSize(picture: HTMLElement, place: Element, scale = 1): void {
  for (const name of ['max-width', 'max-height']) {
    const limit = sizeLimit(place, name);
    if (limit > 0) picture.style.setProperty(name, `${limit * scale}px`);
  }
}

/** 0 for no limit. */
export const sizeLimit = (place: Element, name: string): number =>
  Number.parseFloat(place.getAttribute(name) ?? '') || 0;

/** Puts a picture where an element is. */
export function replaceByPicture(place: Element, address: string): HTMLImageElement {
  const picture = place.ownerDocument.createElement('img');
  picture.src = address;
  place.replaceWith(picture);
  return picture;
}

/**
 * A template's own pictures may tell their size in their address: "plan.png?width=300". Those of
 * answers have their limits, and come later.
 */
export function sizeByAddress(container: HTMLElement): void {
  for (const picture of container.querySelectorAll('img')) {
    const sizes = Object.entries(parseUrlQuery(picture.getAttribute('src') ?? ''));
    for (const [side, pixels] of sizes) picture.style.setProperty(side, `${pixels}px`);
  }
}

/** What an address says behind its "?". */
export function parseUrlQuery(address: string): Record<string, string> {
  const [, query] = address.split('?');
  const pairs = (query ?? '').split('&').map((pair) => pair.split('='));
  return Object.fromEntries(pairs.filter(([key]) => key).map(([key, value = '']) => [key, value]));
}
