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
