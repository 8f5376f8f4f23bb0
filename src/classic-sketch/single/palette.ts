/*
 * Shows small pictures and turns a click on one into the tool of the related editor. display
 * builds them from the list and files a second image of each under its place there; choose then
 * gives the editor a new stamp or a tool by name. That place is also the id in saved tracks, so
 * reordering the list changes which picture an old stamp brings back.
 */
import type { ovdCanvas } from './editor';
import { registry } from './registry';
import { Stamp } from './tools';

export interface PaletteEntry {
  file: string;
  /** Chooses the tool of that name in the place of a stamp. */
  attr?: string;
  /** Chosen from the start. */
  default?: boolean;
}

interface PaletteSettings {
  target: HTMLElement | string;
  relationship: ovdCanvas;
  image_list?: PaletteEntry[];
  loaded_image?: Record<number, HTMLImageElement>;
}

/** Palettes without lists of their own share these. */
const shared = {
  image_list: [] as PaletteEntry[],
  loaded_image: {} as Record<number, HTMLImageElement>,
};

/** Pictures from which people choose what an editor stamps. */
export class StampPalette {
  readonly target: HTMLElement;
  readonly relationship: ovdCanvas;
  readonly container = document.createElement('div');
  readonly image_list: PaletteEntry[];
  readonly loaded_image: Record<number, HTMLImageElement>;
  private readonly number: number;
  private chosen?: HTMLElement;

  constructor({ target, relationship, ...lists }: Partial<PaletteSettings> = {}) {
    if (!target) throw new Error('ovdCanvas.stamp::target is not set.');
    const element = typeof target === 'string' ? document.getElementById(target) : target;
    if (!element) throw new Error('ovdCanvas.stamp::target is invalid.');
    if (!relationship) {
      throw new Error('ovdCanvas.stamp.relationship::No relationship defined.');
    }
    this.target = element;
    this.relationship = relationship;
    // An empty list that is passed in counts as the palette's own. What addStamp puts into the
    // shared one also appears in the others at their next display.
    this.image_list = lists.image_list ?? shared.image_list;
    this.loaded_image = lists.loaded_image ?? shared.loaded_image;
    // Comes after the checks, so a palette that fails them takes no number.
    this.number = registry.add(this);
    element.append(this.container);
  }

  addStamp(entry: PaletteEntry): void {
    this.image_list.push(entry);
  }

  display(): void {
    this.container.replaceChildren();
    for (const [id, entry] of this.image_list.entries()) {
      const picture = new Image();
      picture.src = entry.file;
      // trackLoad takes its pictures from here: unless loaded_image came filled, display has to
      // run before stamps are replayed.
      this.loaded_image[id] = picture;

      const element = new Image();
      element.src = entry.file;
      element.style.width = '32px';
      element.style.height = '32px';
      element.setAttribute('canvas-stamp-id', String(id));
      if (entry.attr) element.setAttribute('canvas-stamp-attr', entry.attr);
      registry.setInstanceToEle(element, this.number);
      element.addEventListener('click', () => this.choose(element));
      this.container.append(element);
      // The event is handled at once, so the listener has to be there already. With several
      // defaults, the last stays chosen.
      if (entry.default) this.relationship.fireEvent(element, 'click');
    }
  }

  private choose(element: HTMLImageElement): void {
    try {
      if (this.chosen) this.chosen.style.border = '';
      this.chosen = element;
      element.style.border = '1px solid #000';
      const name = element.getAttribute('canvas-stamp-attr');
      if (name) {
        this.relationship.updateTool(name);
        return;
      }
      const stamp = new Stamp(this.relationship);
      stamp.id = Number(element.getAttribute('canvas-stamp-id'));
      // Starts a load of its own. Until that ends, a press with this stamp draws nothing.
      stamp.loadImage(element.src);
      this.relationship.updateToolEx(stamp);
    } catch (error) {
      window.alert((error as Error).message);
    }
  }
}
