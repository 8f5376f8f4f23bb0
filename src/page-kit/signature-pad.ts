import { find } from './find';

/** A straight piece of a signature, from m to l, in pixels of its pad. */
export interface Stroke {
  mx: number;
  my: number;
  lx: number;
  ly: number;
}

interface SignaturePadOptions {
  width?: number;
  /** What has been signed already. */
  strokes?: unknown;
  /** Shows the signature and takes no other. */
  readOnly?: boolean;
  /** Hears of each change that somebody makes. */
  onUpdate?(pad: SignaturePad, canvas: HTMLCanvasElement): void;
}

interface Point {
  x: number;
  y: number;
}

const HEIGHT = 130;

/** Points that are closer than this say nothing about the line. */
const LEAST_MOVE = 0.8;

const controls = `<ul class="sigNav">
    <li class="drawIt"><a class="current">Sign</a></li>
    <li class="clearButton"><a href="#clear" role="button">Clear</a></li>
  </ul>`;

const paper = `<div class="sig sigWrapper">
    <div class="typed" id="signature_typed"></div>
    <canvas class="pad" role="img" aria-label="Signature"></canvas>
    <input type="hidden" name="output" class="output">
  </div>`;

/** Paper to sign on with a finger, a pen or a mouse. It fills its host. */
export class SignaturePad {
  readonly canvas: HTMLCanvasElement;
  readonly #width: number;
  readonly #ink: CanvasRenderingContext2D;
  readonly #output: HTMLInputElement;
  readonly #onUpdate: SignaturePadOptions['onUpdate'];
  #strokes: Stroke[] = [];
  #isFollowing = false;

  constructor(host: HTMLElement, options: SignaturePadOptions = {}) {
    const { width = 280, strokes, readOnly = false, onUpdate } = options;
    host.classList.add('signature-pad');
    host.innerHTML = readOnly ? paper : controls + paper;
    this.canvas = find(host, '.pad');
    this.#width = width;
    this.#output = find(host, '.output');
    this.#onUpdate = onUpdate;

    // As many dots as the screen has, so that lines are as sharp as its text.
    const dots = Math.max(1, window.devicePixelRatio);
    this.canvas.width = Math.round(width * dots);
    this.canvas.height = Math.round(HEIGHT * dots);
    this.canvas.style.width = `${width}px`;
    this.canvas.style.aspectRatio = `${width} / ${HEIGHT}`;
    this.#ink = this.canvas.getContext('2d') as CanvasRenderingContext2D;
    this.#ink.scale(dots, dots);
    Object.assign(this.#ink, {
      strokeStyle: getComputedStyle(this.canvas).color,
      lineWidth: 2,
      lineCap: 'round',
    });

    for (const stroke of strokesIn(strokes)) this.#draw(stroke);
    this.#output.value = JSON.stringify(this.#strokes);
    if (readOnly) return;
    this.canvas.addEventListener('pointerdown', (event) => this.#follow(event));
    find(host, '.clearButton').addEventListener('click', (event) => {
      event.preventDefault();
      this.clear();
    });
  }

  /** The signature so far, in the order in which it was drawn. */
  get strokes(): Stroke[] {
    return [...this.#strokes];
  }

  clear(): void {
    this.#strokes = [];
    this.#ink.clearRect(0, 0, this.#width, HEIGHT);
    this.#tell();
  }

  /** Draws a line after one finger until it is lifted; others that touch the pad meanwhile rest there. */
  #follow(down: PointerEvent): void {
    if (down.button !== 0 || this.#isFollowing) return;
    this.#isFollowing = true;
    const lifted = new AbortController();
    const { signal } = lifted;
    const start = this.#pointAt(down);
    let last = start;
    let drawnTo = start;

    // Phones measure a finger more often than they draw, and tell of it all at once.
    const move = (event: PointerEvent): void => {
      if (event.pointerId !== down.pointerId) return;
      const measured = event.getCoalescedEvents?.() ?? [];
      for (const each of measured.length > 0 ? measured : [event]) {
        const point = this.#pointAt(each);
        if (Math.hypot(point.x - last.x, point.y - last.y) < LEAST_MOVE) continue;
        const middle = between(last, point, 0.5);
        this.#bend(drawnTo, last, middle);
        last = point;
        drawnTo = middle;
      }
    };
    const end = (event: PointerEvent): void => {
      if (event.pointerId !== down.pointerId) return;
      lifted.abort();
      this.#isFollowing = false;
      // A dot has to have a length to be seen wherever it is drawn.
      const isDot = last === start;
      this.#line(drawnTo, isDot ? { x: start.x + 1, y: start.y } : last);
      this.#tell();
    };
    window.addEventListener('pointermove', move, { signal });
    window.addEventListener('pointerup', end, { signal });
    window.addEventListener('pointercancel', end, { signal });
  }

  #pointAt({ clientX, clientY }: PointerEvent): Point {
    const { left, top, width } = this.canvas.getBoundingClientRect();
    const scale = this.#width / width;
    return { x: (clientX - left) * scale, y: (clientY - top) * scale };
  }

  /** A curve from one point to another that leans towards a third, in straight pieces. */
  #bend(from: Point, towards: Point, to: Point): void {
    const length = Math.hypot(to.x - from.x, to.y - from.y);
    const pieces = Math.ceil(length / 4);
    let before = from;
    for (let piece = 1; piece <= pieces; piece++) {
      const part = piece / pieces;
      const next = between(between(from, towards, part), between(towards, to, part), part);
      this.#line(before, next);
      before = next;
    }
  }

  #line(from: Point, to: Point): void {
    // What leaves the paper is cut off at its edge.
    if (!this.#holds(from) && !this.#holds(to)) return;
    this.#draw({
      mx: tenths(from.x),
      my: tenths(from.y),
      lx: tenths(to.x),
      ly: tenths(to.y),
    });
  }

  #holds({ x, y }: Point): boolean {
    return x >= 0 && y >= 0 && x <= this.#width && y <= HEIGHT;
  }

  #draw(stroke: Stroke): void {
    this.#strokes.push(stroke);
    this.#ink.beginPath();
    this.#ink.moveTo(stroke.mx, stroke.my);
    this.#ink.lineTo(stroke.lx, stroke.ly);
    this.#ink.stroke();
  }

  #tell(): void {
    this.#output.value = JSON.stringify(this.#strokes);
    this.#onUpdate?.(this, this.canvas);
  }
}

const between = (one: Point, other: Point, part: number): Point => ({
  x: one.x + (other.x - one.x) * part,
  y: one.y + (other.y - one.y) * part,
});

const tenths = (value: number): number => Math.round(value * 10) / 10;

/** Stored strokes. Storage may have made a record of their list. */
const strokesIn = (stored: unknown): Stroke[] =>
  Object.values(Object(stored)).filter((stroke): stroke is Stroke => stroke instanceof Object);
