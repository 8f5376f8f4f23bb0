import { cleanMessage, isHarmless } from '../../../core/clean-markup';

/** What a box was filled with, and what it made of it. */
const filled = new WeakMap<HTMLElement, { stored: string; shown: string }>();

export function showRichText(box: HTMLElement, stored: string): void {
  box.innerHTML = cleanMessage(stored);
  filled.set(box, { stored, shown: box.innerHTML });
}

/** What nobody has touched goes back as the office wrote it, with marks that the box can't show. */
export function richTextIn(box: HTMLElement): string {
  const before = filled.get(box);
  const isUntouched = before !== undefined && box.innerHTML === before.shown;
  return isUntouched && isHarmless(before.stored) ? before.stored : cleanMessage(box.innerHTML);
}
