/*
 * Turns the presses, moves and releases of a finger into pencil lines, erased squares and stamps.
 * The base class keeps the state of the stroke and the last position, and leaves the drawing to
 * its subclasses. Pencil and eraser work on the second canvas and change the main one at release;
 * a stamp goes straight onto the main one. Tracked tools also write records, which trackLoad plays
 * through untracked ones.
 */
import type { ovdCanvas } from './editor';

export interface Position {
  x: number;
  y: number;
}

export interface TrackRecord {
  type: 'pencil' | 'eraser' | 'stamp';
  /** Which picture of the palette. */
  id?: number;
  sx: number;
  sy: number;
  x: number;
  y: number;
}

const ERASER = 48;

abstract class Tool {
  protected isDrawing = false;
  protected last: Position = { x: 0, y: 0 };

  /** @param isTracked false for what only draws a track once more */
  constructor(
    protected readonly editor: ovdCanvas,
    protected readonly isTracked = true,
  ) {}

  touchstart(position: Position): void {
    this.last = position;
    this.isDrawing = true;
    this.press(position);
  }

  touchmove(position: Position): void {
    if (!this.isDrawing) return;
    this.move(position);
    // Set after move, because record takes its start from here: a press at 10, 10 and a move to
    // 14, 12 give sx 10, sy 10, x 14, y 12.
    this.last = position;
  }

  touchend(position: Position): void {
    if (!this.isDrawing) return;
    this.release(position);
    this.isDrawing = false;
    this.editor.changesMade = true;
  }

  protected abstract press(position: Position): void;
  protected move(_position: Position): void {}
  protected release(_position: Position): void {}

  protected record(type: TrackRecord['type'], { x, y }: Position, id?: number): void {
    if (!this.isTracked) return;
    const number = id === undefined ? {} : { id };
    this.editor.track?.data?.push({ type, ...number, sx: this.last.x, sy: this.last.y, x, y });
  }

  /** Puts what the second canvas shows onto the main one. */
  protected keep(): void {
    // A replay does without the new element that refresh would make for each record.
    if (this.isTracked) this.editor.copyFromCanvasEx(this.editor.drawCanvas);
    else this.editor.copyFromCanvas(this.editor.drawCanvas);
    this.editor.clearPreview();
  }
}

class Pencil extends Tool {
  private start: Position = { x: 0, y: 0 };

  protected override press(position: Position): void {
    const { editor } = this;
    this.start = this.onGrid(position);
    editor.clearPreview();
    editor.getDrawContext().beginPath();
    editor.getDrawContext().moveTo(this.start.x, this.start.y);
  }

  protected override move(position: Position): void {
    const context = this.editor.getDrawContext();
    const { x, y } = this.onGrid(position);
    if (this.editor.snap) {
      // With snap on, the path starts over at each move, so a single straight line follows the
      // finger. Without it, the path grows.
      this.editor.clearPreview();
      context.beginPath();
      context.moveTo(this.start.x, this.start.y);
    }
    context.lineTo(x, y);
    context.stroke();
    this.record('pencil', position);
  }

  protected override release(): void {
    this.keep();
  }

  private onGrid({ x, y }: Position): Position {
    const { snap, gridSize } = this.editor;
    // Rounds down to a grid line: with a gridSize of 20, 47 becomes 40. A gridSize of 0 would give
    // NaN.
    const down = (at: number): number => (snap ? Math.floor(at / gridSize) * gridSize : at);
    return { x: down(x), y: down(y) };
  }
}

class Eraser extends Tool {
  private fillStyle: CanvasRenderingContext2D['fillStyle'] = '';

  protected override press(): void {
    const context = this.editor.getDrawContext();
    this.fillStyle = context.fillStyle;
    // Has to be opaque white, as deleteFromCanvas clears under no other colour.
    context.fillStyle = 'rgba(255,255,255,1.0)';
  }

  protected override move(position: Position): void {
    const { x, y } = position;
    // Touch positions are whole numbers, so the square covers whole pixels and has no
    // half-transparent edge that deleteFromCanvas would pass over. At 100, 60 it begins at 76, 36.
    this.editor.getDrawContext().fillRect(x - ERASER / 2, y - ERASER / 2, ERASER, ERASER);
    this.record('eraser', position);
  }

  protected override release(): void {
    const { editor } = this;
    editor.getDrawContext().fillStyle = this.fillStyle;
    editor.deleteFromCanvas(editor.getDrawContext());
    editor.clearPreview();
    if (this.isTracked) editor.refresh();
  }
}

export class Stamp extends Tool {
  id = 0;
  image?: HTMLImageElement;

  loadImage(source: string, success?: () => void): void {
    if (this.image) return;
    this.image = new Image();
    if (success) this.image.addEventListener('load', success);
    this.image.src = source;
  }

  protected override press(position: Position): void {
    const { image } = this;
    // naturalWidth is 0 until the picture has loaded. Until then nothing is drawn or recorded.
    if (!image?.naturalWidth) return;
    const { x, y } = position;
    const { naturalWidth, naturalHeight } = image;
    this.editor.getContext().drawImage(image, x - naturalWidth / 2, y - naturalHeight / 2);
    this.record('stamp', position, this.id);
  }
}

/**
 * The keys are the names for updateTool and the types in saved tracks, so a renamed key makes
 * older tracks fail to load.
 */
export const tools = { pencil: Pencil, eraser: Eraser, stamp: Stamp };
export type { Tool };
