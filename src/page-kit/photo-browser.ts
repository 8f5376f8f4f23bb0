import { on } from './events';
import { find } from './find';
import { elementFrom } from './markup';
import { openPopup, type Popup } from './popup';
import { letZoom } from './zoom';

interface Photo {
  url: string;
  /** The caller's own name for the photo; it stands in `data-index` of the slide's image. */
  index: string | number;
}

export interface PhotoBrowserOptions {
  photos: readonly Photo[];
  /**
   * Markup of the bar below, for example buttons that delete or annotate the photo on show. Those of
   * class `photo-browser-prev` and `photo-browser-next` go through the photos.
   */
  toolbar?: string;
  onChange?: (photo: Photo | undefined) => void;
}

/** Photos on a dark ground, one at a time. People swipe through them and pinch to look closer. */
export class PhotoBrowser {
  readonly element: HTMLElement;
  readonly closed: Promise<void>;
  readonly #popup: Popup;
  readonly #slides: HTMLElement;
  readonly #onChange?: PhotoBrowserOptions['onChange'];
  #photos: Photo[];
  #place = 0;

  constructor({ photos, toolbar = '', onChange }: PhotoBrowserOptions) {
    this.#photos = [...photos];
    this.#onChange = onChange;
    this.#popup = openPopup(`
      <div class="popup tablet-fullscreen photo-browser photo-browser-in" aria-label="Photos">
        <div class="navbar">
          <button type="button" class="link back popup-close photo-browser-close-link" aria-label="Back"></button>
          <h1 class="title" aria-live="polite"></h1>
        </div>
        <div class="photo-slides" tabindex="0"></div>
        <div class="toolbar">${toolbar}</div>
      </div>`);
    this.element = this.#popup.element;
    this.closed = this.#popup.closed;
    this.#slides = find(this.element, '.photo-slides');
    this.#slides.append(...this.#photos.map(slide));
    on(this.element, 'click', '.photo-browser-prev', () => this.previous());
    on(this.element, 'click', '.photo-browser-next', () => this.next());
    this.#slides.addEventListener('scroll', () => this.#settle(), { passive: true });
    this.#tell();
  }

  /** The photo on show. */
  get active(): Photo | undefined {
    return this.#photos[this.#place];
  }

  next(): void {
    this.#go(this.#place + 1);
  }

  previous(): void {
    this.#go(this.#place - 1);
  }

  /** Takes the photo on show away and shows the one before it. Without any left the browser closes. */
  removeActive(): void {
    this.#slides.children[this.#place]?.remove();
    this.#photos.splice(this.#place, 1);
    if (this.#photos.length === 0) {
      this.close();
      return;
    }
    this.#place = Math.max(0, this.#place - 1);
    this.#go(this.#place);
    this.#tell();
  }

  /** A photo has a new address, for example after somebody has drawn on it. */
  replace(index: Photo['index'], url: string): void {
    this.#photos = this.#photos.map((photo) => (photo.index === index ? { index, url } : photo));
    for (const image of this.#slides.querySelectorAll('img')) {
      if (image.dataset.index === String(index)) image.src = url;
    }
  }

  close(): void {
    this.#popup.close();
  }

  #go(place: number): void {
    const target = Math.min(Math.max(0, place), this.#photos.length - 1);
    this.#slides.scrollTo({ left: target * this.#slides.clientWidth });
  }

  #settle(): void {
    const place = Math.round(this.#slides.scrollLeft / this.#slides.clientWidth);
    if (place === this.#place || !this.#photos[place]) return;
    this.#place = place;
    this.#tell();
  }

  #tell(): void {
    const count = `${this.#place + 1} of ${this.#photos.length}`;
    find(this.element, '.title').textContent = count;
    this.#allow('.photo-browser-prev', this.#place > 0);
    this.#allow('.photo-browser-next', this.#place < this.#photos.length - 1);
    this.#onChange?.(this.active);
  }

  #allow(button: string, isThere: boolean): void {
    const element = this.element.querySelector<HTMLButtonElement>(button);
    if (element) element.disabled = !isThere;
  }
}

function slide({ url, index }: Photo): HTMLElement {
  const element = elementFrom(
    '<div class="photo-slide"><span class="spinner"></span><img loading="lazy" alt="Photo"><p hidden>This photo can’t be shown right now.</p></div>',
  );
  const image = find<HTMLImageElement>(element, 'img');
  const settle = (isShown: boolean): void => {
    find(element, '.spinner').hidden = true;
    find(element, 'p').hidden = isShown;
  };
  image.addEventListener('load', () => settle(true));
  image.addEventListener('error', () => settle(false));
  image.dataset.index = String(index);
  image.src = url;
  letZoom(image);
  return element;
}
