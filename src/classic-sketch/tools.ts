import type { Canvas, Pointer } from './engine';
import { drawLine } from './pictures';

/** What a finger does on a drawing. A new one is made each time that people choose it. */
export class Tool {
  mousedown?: (pointer: Pointer) => void;
  mousemove?: (pointer: Pointer) => void;
  /** What it drew is kept only if this gives true. */
  mouseup?: (pointer: Pointer) => boolean;
  /** What it draws can be undone. */
  saveState = true;
  /** Has the position of the last press. */
  startCoords?: Pointer;
  /** The settings that it uses. */
  property: string[] = [];
  drew = false;
  started = false;

  constructor(readonly parent: Canvas) {}

  hasProperty(name: string): boolean {
    return this.property.includes(name);
  }

  onMouseDown(pointer: Pointer): void {
    this.started = true;
    this.drew = false;
    this.parent.drew = false;
    this.parent.clearRender();
    this.mousedown?.(pointer);
    this.startCoords = pointer;
  }

  onMouseMove(pointer: Pointer): void {
    this.drew = true;
    this.parent.drew = true;
    this.mousemove?.(pointer);
  }

  onMouseUp(pointer: Pointer, done: () => void): void {
    this.started = false;
    if (this.drew && (!this.mouseup || this.mouseup(pointer))) this.parent.confirmRender(done);
  }

  /** Forgets the stroke under way. */
  drop(): void {
    this.started = false;
    this.drew = false;
    this.parent.clearRender();
  }

  endTyping(): void {}
}

/** The last steps of the hand, whichever hand tool made them. */
const lastStep = { x: 0, y: 0 };

class Hand extends Tool {
  override saveState = false;
  x3 = 0;
  y3 = 0;

  override mousedown = ({ x1, y1 }: Pointer): void => {
    this.x3 = x1;
    this.y3 = y1;
    Object.assign(lastStep, { x: 0, y: 0 });
  };

  override mousemove = ({ down, x2, y2 }: Pointer): void => {
    if (!down) return;
    const { parent } = this;
    const step = {
      x: Math.ceil(this.x3) - Math.ceil(x2),
      y: Math.ceil(this.y3) - Math.ceil(y2),
    };
    // The pointer's position has moved with the drawing: what looks like a turn may be none.
    const mended = (now: number, before: number): number =>
      now < 0 && before > 0 ? now + before : now;
    parent.panTo(
      parent.transformX + mended(step.x, lastStep.x),
      parent.transformY + mended(step.y, lastStep.y),
    );
    Object.assign(lastStep, step);
    this.x3 = Math.ceil(x2);
    this.y3 = Math.ceil(y2);
  };

  /** The hand draws nothing that could be kept. */
  override mouseup = (): boolean => false;
}

class Pencil extends Tool {
  override property = ['colour', 'brush'];
  private x = 0;
  private y = 0;
  private length = 0;

  override mousedown = ({ x1, y1 }: Pointer): void => {
    Object.assign(this, { x: x1, y: y1, length: 0 });
  };

  /** Draws only what is new: a long stroke takes no longer than a short one. */
  override mousemove = ({ down, x2, y2 }: Pointer): void => {
    if (!down) return;
    const { renderCtx: context } = this.parent;
    const { x, y } = this;
    context.save();
    // Round ends hide the joints of a solid line. Between dashes they would close the gaps.
    if (context.getLineDash().length === 0) context.lineCap = 'round';
    context.lineDashOffset = this.length;
    drawLine(context, x, y, x2, y2);
    context.restore();
    Object.assign(this, { x: x2, y: y2, length: this.length + Math.hypot(x2 - x, y2 - y) });
  };
}

class Line extends Tool {
  override property = ['colour', 'brush'];

  override mousemove = ({ down, x1, y1, x2, y2 }: Pointer): void => {
    if (!down) return;
    this.parent.clearRender();
    drawLine(this.parent.renderCtx, x1, y1, x2, y2);
  };
}

/** The side of the square that an eraser clears, with the pointer in its middle. */
export const ERASER = 48;

class Eraser extends Tool {
  override mousemove = ({ down, x2, y2 }: Pointer): void => {
    if (down) this.parent.activeLayer?.erase(x2 - ERASER / 2, y2 - ERASER / 2, ERASER, ERASER);
  };

  /** The eraser has changed the layer itself: there is nothing to copy onto it. */
  override onMouseUp(_pointer: Pointer, done: () => void): void {
    this.started = false;
    done();
  }

  override drop(): void {
    this.started = false;
    if (this.drew) this.parent.saveState();
  }
}

class Circle extends Tool {
  override property = ['colour', 'brush'];

  override mousedown = ({ x1, y1 }: Pointer): void => this.draw(x1, y1, 10);

  override mousemove = ({ down, x1, y1, x2, y2 }: Pointer): void => {
    if (!down) return;
    this.parent.clearRender();
    this.draw(x1, y1, Math.hypot(x2 - x1, y2 - y1));
  };

  private draw(x: number, y: number, radius: number): void {
    const { renderCtx: context } = this.parent;
    context.beginPath();
    context.arc(x, y, radius, 0, 2 * Math.PI);
    context.stroke();
  }
}

class Stamp extends Tool {
  override property = ['legend'];
  img?: CanvasImageSource;
  width = 0;
  height = 0;
  /** What the icon is called. */
  legend = '';

  override mousedown = ({ x1, y1 }: Pointer): void => {
    this.drew = true;
    this.parent.drew = true;
    this.draw(x1, y1);
  };

  override mousemove = ({ down, x2, y2 }: Pointer): void => {
    if (!down) return;
    this.parent.clearRender();
    this.draw(x2, y2);
  };

  override mouseup = ({ x2, y2 }: Pointer): boolean => {
    if (!this.img) return false;
    this.parent.addLegendXY(this.legend, x2, y2);
    return true;
  };

  private draw(x: number, y: number): void {
    if (!this.img) return;
    this.parent.renderCtx.drawImage(this.img, x - this.width / 2, y - this.height / 2);
  }
}

class Write extends Tool {
  override property = ['colour', 'font'];
  override saveState = false;
  /** The field in which people type. */
  text?: HTMLInputElement;

  override mousedown = (): void => {
    if (!this.text) return;
    this.text.value = '';
    this.text.click();
  };

  /** The text is kept once its field is left. */
  override mouseup = (): boolean => false;

  /** Leaving the field finishes the text, by its listener. Coming back keeps the keyboard open. */
  override endTyping(): void {
    this.text?.blur();
    this.text?.focus({ preventScroll: true });
  }

  drawText(text: string): void {
    const { renderCtx: context } = this.parent;
    this.parent.endCommit();
    this.parent.clearRender();
    context.font = '24pt Helvetica';
    context.fillText(text, this.startCoords?.x1 ?? 0, this.startCoords?.y1 ?? 0);
  }
}

export const tools = {
  hand: Hand,
  pencil: Pencil,
  line: Line,
  eraser: Eraser,
  circle: Circle,
  stamp: Stamp,
  write: Write,
};

// People at a debugger find them, and may put in others, beside the class that they share.
Object.assign(Tool, tools);
