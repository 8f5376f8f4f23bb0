import type { Canvas } from './engine';
import { tools } from './tools';

/** What stands above a drawing, and the element that holds it. */
export interface Frame {
  navbar: HTMLElement;
  header: HTMLElement;
  area: HTMLElement;
}

export interface Room {
  top: number;
  width: number;
  height: number;
}

interface Pinch {
  distance: number;
  scale: number;
  x: number;
  y: number;
}

const FARTHEST = 0.5;
const CLOSEST = 4;

const BELOW_TEXT = 12;

/** Milliseconds after a pinch in which nothing is drawn: fingers don't leave the glass together. */
const AFTER_PINCH = 50;

/** How much of the window is left for the drawing. */
export function roomIn({ navbar, header }: Frame): Room {
  const top = navbar.offsetHeight + header.offsetHeight;
  return { top, width: window.innerWidth, height: Math.max(0, window.innerHeight - top) };
}

/** The scale at which the whole drawing is in sight. */
export const fitScale = (room: Room, width: number, height: number): number =>
  Math.min(room.width / width, room.height / height);

/** Lets two fingers zoom a drawing. Its layers stay as they are; the browser scales what it shows. */
export class Zoom {
  private room: Room;
  private fit = 1;
  private pinch?: Pinch;
  private pause?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly canvas: Canvas,
    private readonly frame: Frame,
  ) {
    this.room = this.measure();
    this.showFrom(canvas.pinchScale);
    for (const type of ['touchstart', 'touchmove', 'touchend', 'touchcancel'] as const) {
      canvas.renderCanvas.addEventListener(type, (event) => this.follow(event));
    }
  }

  /** The window has another size. */
  resize(): void {
    const { canvas } = this;
    this.room = this.measure();
    if (canvas.pinchScale < this.fit) this.showFrom(this.fit);
    else canvas.panTo(canvas.transformX, canvas.transformY);
    if (canvas.activeTool instanceof tools.write) this.showText();
  }

  /** The keyboard has taken a part of the window: what people type stays in sight. */
  private showText(): void {
    const { canvas, room } = this;
    const lowest = canvas.transformY + room.height / canvas.pinchScale - BELOW_TEXT;
    const hidden = canvas.mouse.y1 - lowest;
    if (hidden > 0) canvas.panTo(canvas.transformX, canvas.transformY + hidden);
  }

  private measure(): Room {
    const { canvas, frame } = this;
    const { header, area } = frame;
    header.style.width = `${window.innerWidth}px`;
    const room = roomIn(frame);
    Object.assign(canvas.options, { wndWidth: room.width, wndHeight: room.height });
    area.style.top = `${room.top}px`;
    area.style.width = `${room.width}px`;
    area.style.height = `${room.height}px`;
    this.fit = fitScale(room, canvas.sizeOf('width'), canvas.sizeOf('height'));
    canvas.updateOffset();
    return room;
  }

  /** Shows the drawing at this scale, from its upper left corner on. */
  private showFrom(scale: number): void {
    const { canvas } = this;
    Object.assign(canvas, { pinchScale: scale, transformX: 0, transformY: 0 });
    canvas.container.style.transform = `scale3d(${scale}, ${scale}, 1)`;
  }

  private follow({ targetTouches }: TouchEvent): void {
    const [one, other] = targetTouches;
    if (!one || !other) this.end();
    else if (this.pinch) this.move(this.pinch, distance(one, other));
    else this.begin(one, distance(one, other));
  }

  private begin({ clientX, clientY }: Touch, apart: number): void {
    const { canvas, room } = this;
    const { pinchScale: scale, transformX, transformY } = canvas;
    clearTimeout(this.pause);
    canvas.inPinch = true;
    this.pinch = {
      distance: apart,
      scale,
      x: (clientX * canvas.sizeOf('width')) / room.width + transformX / scale,
      y: ((clientY - room.top) * canvas.sizeOf('height')) / room.height + transformY / scale,
    };
  }

  private move({ distance: apart, scale, x, y }: Pinch, now: number): void {
    const { canvas, fit } = this;
    const wanted = (scale * now) / apart;
    canvas.pinchScale = Math.max(fit, Math.min(CLOSEST, Math.max(FARTHEST, wanted)));
    // The closer people zoom in, the nearer the view moves to where their fingers began.
    const way = fit < CLOSEST ? (canvas.pinchScale - fit) / (CLOSEST - fit) : 0;
    canvas.panTo(x * way, y * way);
    canvas.updateOffset();
  }

  private end(): void {
    if (!this.pinch) return;
    this.pinch = undefined;
    this.pause = setTimeout(() => {
      this.canvas.inPinch = false;
    }, AFTER_PINCH);
  }
}

const distance = (one: Touch, other: Touch): number =>
  Math.max(1, Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY));
