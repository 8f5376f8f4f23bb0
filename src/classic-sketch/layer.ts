import type { Canvas } from './engine';
import { clearAll, contextOf, drawLine, loadPicture, nextFrame } from './pictures';

export interface PictureOptions {
  url: string;
  /** Tiles the layer with the picture. */
  grid?: boolean;
  /** Fills the layer. */
  stretch?: boolean;
  /** Fits into the layer, in the middle. */
  ratio?: boolean;
  x?: number;
  y?: number;
  /** People have asked for it, and may take it back. */
  isImport?: boolean;
}

/** One transparent sheet of a drawing. */
export class Layer {
  context: CanvasRenderingContext2D;
  visible = true;
  /** Its stored picture couldn't be read. The file stays as it is until somebody draws here. */
  isUnread = false;

  constructor(
    readonly parent: Canvas,
    readonly canvas: HTMLCanvasElement,
    readonly index: string,
  ) {
    this.context = contextOf(canvas);
  }

  setActive(): void {
    const { parent, index } = this;
    if (index !== parent.activeLayerIndex) parent.activeLayerChange = true;
    parent.activeLayer = this;
    parent.activeLayerIndex = index;
    parent.raise('onSetActiveLayer', parent, index, parent.titleOf(this), this);
  }

  setVisible(visible: boolean): void {
    this.visible = visible;
    this.canvas.style.visibility = visible ? 'visible' : 'hidden';
  }

  /** A layer that nobody has drawn on yet is remembered first, so that people can have it back. */
  clearLayer(): void {
    const { parent, index } = this;
    parent.endCommit();
    if (parent.activeLayer !== this) parent.saveState(index);
    else parent.takeBaseline();
    clearAll(this.context);
    this.isUnread = false;
    if (parent.legends.areOn(index)) parent.legends.show({});
    parent.saveState(index);
  }

  erase(x: number, y: number, width: number, height: number): void {
    this.context.clearRect(x, y, width, height);
    this.isUnread = false;
  }

  fillColour(colour: string): void {
    this.context.fillStyle = colour;
    this.context.fillRect(0, 0, this.canvas.width, this.canvas.height);
  }

  drawGrid(spacingX: number, spacingY: number, colour: string): void {
    const { context } = this;
    const { width, height } = this.canvas;
    context.strokeStyle = colour;
    for (const x of steps(spacingX, width)) drawLine(context, x, 0, x, height);
    for (const y of steps(spacingY, height)) drawLine(context, 0, y, width, y);
  }

  /** Settles when the picture is drawn, or can't be. */
  async loadImage({ url, isImport, ...options }: PictureOptions): Promise<void> {
    const picture = await loadPicture(url).catch(() => undefined);
    await nextFrame();
    if (!picture?.naturalWidth || this.parent.isClosed) return;
    if (isImport) this.parent.willChange(this);
    this.drawPicture(picture, options);
    this.isUnread = false;
    this.parent.saveState(this.index);
  }

  private drawPicture(
    picture: HTMLImageElement,
    { grid, stretch, ratio, x = 0, y = 0 }: Omit<PictureOptions, 'url' | 'isImport'>,
  ): void {
    const { context } = this;
    const { width, height } = this.canvas;
    const { naturalWidth: ownWidth, naturalHeight: ownHeight } = picture;
    if (grid === true) {
      for (let left = 0; left < width; left += ownWidth) {
        for (let top = 0; top < height; top += ownHeight) context.drawImage(picture, left, top);
      }
    } else if (stretch) {
      context.drawImage(picture, 0, 0, width, height);
    } else if (ratio) {
      const times = Math.max(ownWidth / width, ownHeight / height);
      const [wide, high] = [ownWidth / times, ownHeight / times];
      context.drawImage(picture, (width - wide) / 2, (height - high) / 2, wide, high);
    } else {
      context.drawImage(picture, x, y);
    }
  }

  toBase64(): string {
    return this.canvas.toDataURL('image/png');
  }

  getWidth(): number {
    return this.canvas.offsetWidth;
  }

  getHeight(): number {
    return this.canvas.offsetHeight;
  }

  /** Phones give the memory of a canvas back at once only when it has no size. */
  clean(): void {
    this.canvas.remove();
    this.canvas.width = 0;
    for (const field of Object.keys(this)) Reflect.deleteProperty(this, field);
  }
}

/** Where grid lines go. With less than a pixel between them they would fill the layer, and take for ever. */
function steps(spacing: number, end: number): number[] {
  if (!(spacing >= 1)) return [];
  if (spacing === Number.POSITIVE_INFINITY) return [0];
  return Array.from({ length: Math.floor(end / spacing) + 1 }, (_, step) => step * spacing);
}
