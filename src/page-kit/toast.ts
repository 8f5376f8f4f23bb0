import type { Page } from './pages';

/** Long texts stay for as long as it takes to read them. */
const shownFor = (text: string): number => Math.max(3000, text.length * 60);

let timer: ReturnType<typeof setTimeout> | undefined;
/** A page, or a popup that has a page's tasks. */
type Place = Pick<Page, 'element' | 'signal'>;

/** Where the toast on screen belongs, if it doesn't hold everywhere. */
let place: Place | undefined;

const isBelowPopup = ({ element }: Place): boolean => {
  const top = [...document.querySelectorAll('.popup-layer')].at(-1);
  return top !== undefined && !top.contains(element);
};

/**
 * A short message at the bottom of the screen. A new one takes the place of the last. What only
 * tells of one page goes when people leave that page or open a popup over it.
 */
export const GLOBAL_TOAST = {
  show(text: string, page?: Place): void {
    if (page && isBelowPopup(page)) return;
    const toast = document.querySelector<HTMLElement>('.toast') ?? document.createElement('div');
    toast.className = 'toast';
    toast.role = 'status';
    toast.textContent = text;
    document.body.append(toast);
    place = page;
    clearTimeout(timer);
    timer = setTimeout(() => toast.remove(), shownFor(text));
    page?.signal.addEventListener('abort', () => {
      if (place === page) removePageToast();
    });
  },
};

export function removePageToast(): void {
  if (place) document.querySelector('.toast')?.remove();
  place = undefined;
}
