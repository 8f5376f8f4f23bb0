import type { Canvas } from './engine';
import { loadPicture } from './pictures';

/** How many icons of each kind stand where: "64,96" to the icon's name to a number. */
export type LegendCount = Record<string, Record<string, number>>;

/** An icon that people may stamp. */
export interface LegendItem {
  src: string;
  tag: string;
  tip?: string;
}

interface LegendIcon {
  image: HTMLImageElement;
  tip: string;
  tag: string;
  width: number;
  height: number;
}

const PATIENCE = 2000;

/** The icons that a drawing offers, and those that stand on it. */
export class LegendManager {
  icons: Record<string, LegendIcon> = {};
  legendCount: LegendCount = {};
  /** The layer on which the icons stand. */
  private layer = '';

  constructor(readonly parent: Canvas) {}

  addIconURI(
    url: string,
    tag: string,
    tip: string,
    success?: (manager: LegendManager, tag: string, picture: HTMLImageElement) => void,
  ): void {
    loadPicture(url).then(
      (image) => {
        const { naturalWidth: width, naturalHeight: height } = image;
        this.icons[tag] = { image, tip, tag, width, height };
        success?.(this, tag, image);
      },
      () => console.error(`The icon "${tag}" can't be shown.`),
    );
  }

  /** Loads the icons one after another. One that takes too long doesn't hold up the next. */
  async load(items: LegendItem[]): Promise<void> {
    for (const { src, tag, tip = '' } of items) {
      await new Promise<void>((next) => {
        const timer = setTimeout(next, PATIENCE);
        this.addIconURI(src, tag, tip, (_manager, _tag, picture) => {
          clearTimeout(timer);
          this.parent.raise('onAddLegend', tag, picture);
          next();
        });
      });
    }
  }

  areOn(layer: string): boolean {
    return layer === this.layer || this.parent.drawLayers[layer]?.title === 'legends';
  }

  add(tag: string, x: number, y: number): void {
    this.layer = this.parent.activeLayerIndex;
    const cell = `${x},${y}`;
    const counts = this.legendCount[cell] ?? {};
    this.legendCount[cell] = counts;
    counts[tag] = (Object.hasOwn(counts, tag) ? Number(counts[tag]) : 0) + 1;
    this.parent.raise('onUpdateLegend', tag, 1);
  }

  /** Forgets the icons within an area. */
  remove(left: number, top: number, width: number, height: number): void {
    for (const [cell, counts] of Object.entries(this.legendCount)) {
      const [x = Number.NaN, y = Number.NaN] = cell.split(',').map(Number);
      if (!(x >= left && x < left + width && y >= top && y < top + height)) continue;
      delete this.legendCount[cell];
      for (const [tag, count] of Object.entries(counts)) {
        this.parent.raise('onUpdateLegend', tag, -count);
      }
    }
  }

  /** Other icons stand on the drawing from now on. */
  show(counts: LegendCount): void {
    const before = totals(this.legendCount);
    const after = totals(counts);
    this.legendCount = counts;
    for (const tag of new Set([...before.keys(), ...after.keys()])) {
      const change = (after.get(tag) ?? 0) - (before.get(tag) ?? 0);
      if (change !== 0) this.parent.raise('onUpdateLegend', tag, change);
    }
  }
}

/** How many of each there are, wherever they stand. */
export function totals(counts: LegendCount): Map<string, number> {
  const sums = new Map<string, number>();
  for (const cell of Object.values(counts)) {
    for (const [tag, count] of Object.entries(cell))
      sums.set(tag, (sums.get(tag) ?? 0) + Number(count));
  }
  return sums;
}
