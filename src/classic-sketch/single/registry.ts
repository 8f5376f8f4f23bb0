import type { ovdCanvas } from './editor';
import type { StampPalette } from './palette';

type Item = ovdCanvas | StampPalette;

const ATTRIBUTE = 'ovdcanvas-instance';

/** Editors and palettes by number. Their elements carry it, so that a touch finds them. */
export const registry = {
  items: {} as Record<number, Item>,

  /** Gives the first free number. */
  add(item: Item): number {
    let number = 1;
    while (registry.items[number]) number += 1;
    registry.items[number] = item;
    return number;
  },

  get: (number: number): Item | undefined => registry.items[number],

  setInstanceToEle(element: Element, number: number): void {
    element.setAttribute(ATTRIBUTE, String(number));
  },

  getInstanceFromEle: (element: Element): number => Number(element.getAttribute(ATTRIBUTE)),
};
