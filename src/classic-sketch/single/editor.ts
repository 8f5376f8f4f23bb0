/*
 * Keeps a drawing on a main canvas, with a second canvas over it for the stroke in progress. A
 * touch on either one reaches onTouch, which finds the editor by the number on the element and
 * passes a position to the editor's present tool. The tool draws and has the editor take over what
 * it drew; with a track, the strokes are also recorded and can be replayed. The main canvas
 * element is replaced now and then, and adopt has to follow to renew its listeners and context.
 */
import { log_error } from '../../api/base/log-error';
import { clearAll, contextOf, loadPicture } from '../pictures';
import { StampPalette } from './palette';
import { registry } from './registry';
import { type Position, Stamp, type Tool, type TrackRecord, tools } from './tools';

interface Track {
  header: Record<string, never>;
  data: TrackRecord[];
}

interface EditorSettings {
  canvas: HTMLCanvasElement | string;
  snap?: boolean;
  gridSize?: number;
  /** "array" begins a new track. */
  track?: Track | 'array' | null;
}

const TOUCHES = ['touchstart', 'touchmove', 'touchend'] as const;

/** Where a finger was last: the event of its end doesn't tell. */
let lastPosition: Position = { x: 0, y: 0 };

/**
 * The older editor: one canvas, and a track of the strokes that can be drawn once more. No page of the app
 * uses it; what it saved can be read with it.
 */
export class ovdCanvas {
  static readonly instance = registry;
  static readonly stamp = StampPalette;

  canvas: HTMLCanvasElement;
  /**
   * Belongs to the present main canvas. After refresh or resize it is another object, so ask for
   * it anew.
   */
  context!: CanvasRenderingContext2D;
  /** Shows the stroke under way. */
  drawCanvas = document.createElement('canvas');
  tool!: Tool;
  instance = 0;
  changesMade = false;
  snap = false;
  gridSize = 20;
  width = 0;
  height = 0;
  track: Track | null = null;
  inDraw = false;

  constructor(settings: Partial<EditorSettings> = {}) {
    const { canvas, track = null, ...others } = settings;
    Object.assign(this, others);
    if (!canvas) throw new Error('ovdCanvas::canvas has not been initialized.');
    const element = typeof canvas === 'string' ? document.getElementById(canvas) : canvas;
    if (!element) throw new Error('ovdCanvas::canvas could not be found.');
    this.canvas = element as HTMLCanvasElement;
    this.track = track === 'array' ? { header: {}, data: [] } : track;
    this.canvas.parentElement?.append(this.drawCanvas);
    this.init();
  }

  /**
   * Runs in the constructor and again in resize, and chooses the pencil both times. A number once
   * given by the registry is kept.
   */
  init(): void {
    attempt(() => {
      this.updateTool('pencil');
      if (!this.instance) this.instance = registry.add(this);
      this.adopt(this.canvas);
      this.adopt(this.drawCanvas);
    });
  }

  /** Hears the fingers on a canvas. Doing so twice changes nothing. */
  private adopt(canvas: HTMLCanvasElement): void {
    registry.setInstanceToEle(canvas, this.instance);
    for (const type of TOUCHES) canvas.addEventListener(type, onTouch);
    this.context = contextOf(this.canvas);
    this.width = this.canvas.offsetWidth;
    this.height = this.canvas.offsetHeight;
  }

  /** Has to run once before anybody draws. */
  resize(width: number, height: number): void {
    try {
      this.replaceCanvas(width, height);
      this.init();
      const { canvas, drawCanvas } = this;
      Object.assign(drawCanvas, { width, height });
      drawCanvas.style.position = 'absolute';
      drawCanvas.style.left = `${canvas.offsetLeft}px`;
      drawCanvas.style.top = `${canvas.offsetTop}px`;
    } catch (error) {
      log_error(error);
    }
  }

  /** Some phones show what was drawn only on a fresh element. */
  refresh(): void {
    try {
      this.replaceCanvas(this.canvas.width, this.canvas.height);
      this.adopt(this.canvas);
    } catch (error) {
      log_error(error);
    }
  }

  /**
   * cloneNode copies attributes, but neither pixels nor listeners. The size is set before
   * drawImage, as setting it empties the bitmap. Pixels go over one to one from the top left: from
   * 300 to 200 wide, the right 100 are cut off.
   */
  private replaceCanvas(width: number, height: number): void {
    const before = this.canvas;
    const copy = this.newCanvas(before);
    Object.assign(copy, { width, height });
    contextOf(copy).drawImage(before, 0, 0);
    before.replaceWith(copy);
    this.canvas = copy;
  }

  /** An empty canvas with the same attributes. */
  newCanvas(canvas: HTMLCanvasElement): HTMLCanvasElement {
    return canvas.cloneNode() as HTMLCanvasElement;
  }

  getContext(): CanvasRenderingContext2D {
    return this.context;
  }

  getDrawContext(): CanvasRenderingContext2D {
    return contextOf(this.drawCanvas);
  }

  getDrawCanvas(): HTMLCanvasElement {
    return this.drawCanvas;
  }

  updateTool(name: string): void {
    // An unknown name leaves the present tool. Own keys alone count, so that a name such as
    // toString finds no inherited function.
    if (Object.hasOwn(tools, name)) this.tool = new tools[name as keyof typeof tools](this);
  }

  updateToolEx(tool: Tool): void {
    this.tool = tool;
  }

  trackSave(): string {
    this.changesMade = false;
    return JSON.stringify(this.track);
  }

  /** Takes a track and draws it. */
  trackLoad(text: string, palette?: StampPalette): void {
    attempt(() => {
      this.track = JSON.parse(text) as Track;
      const players = new Map<string, Tool>();
      // The players don't record, or they would append to the very array that this loop runs over.
      // One player serves the records that share type and id.
      for (const { type, id, sx, sy, x, y } of this.track.data) {
        const key = `${type} ${id}`;
        const player = players.get(key) ?? this.playerOf(type, id, palette);
        players.set(key, player);
        player.touchstart({ x: sx, y: sy });
        if (type === 'stamp') continue;
        player.touchmove({ x, y });
        player.touchend({ x, y });
      }
    });
  }

  private playerOf(type: TrackRecord['type'], id = 0, palette?: StampPalette): Tool {
    const player = new tools[type](this, false);
    if (player instanceof Stamp) player.image = palette?.loaded_image[id];
    return player;
  }

  base64Save(): string {
    this.changesMade = false;
    return this.canvas.toDataURL('image/png');
  }

  base64Load(address: string): void {
    loadPicture(address).then(
      (picture) => {
        // Runs once the picture is there, so a failed load leaves the drawing as it was. This
        // empties the track too: its strokes are no longer what the canvas shows.
        this.clearCanvas();
        this.context.drawImage(picture, 0, 0);
      },
      () => window.alert('The drawing can’t be read.'),
    );
  }

  clearCanvas(): void {
    if (this.track?.data) this.track.data = [];
    clearAll(this.context);
  }

  clearPreview(): void {
    clearAll(this.getDrawContext());
  }

  copyFromCanvas(canvas: HTMLCanvasElement): void {
    this.context.drawImage(canvas, 0, 0);
  }

  copyFromCanvasEx(canvas: HTMLCanvasElement): void {
    this.copyFromCanvas(canvas);
    this.refresh();
  }

  /** Takes away what lies under opaque white. */
  deleteFromCanvas(preview: CanvasRenderingContext2D): void {
    const { width, height } = this.canvas;
    const kept = this.context.getImageData(0, 0, width, height);
    const { data } = preview.getImageData(0, 0, width, height);
    // A view on the bytes of kept, four to a number: one comparison covers a whole pixel, and what
    // is written here lands in kept.
    const pixels = new Uint32Array(kept.data.buffer);
    for (const [place, colour] of new Uint32Array(data.buffer).entries()) {
      // Opaque white is four bytes of 255, the same in either byte order. Under white that is
      // partly transparent, the pixel stays. On little-endian machines the new value has an alpha
      // of 0.
      if (colour === 0xffffffff) pixels[place] = 0x00ffffff;
    }
    this.context.putImageData(kept, 0, 0);
  }

  /**
   * Frees the number for the next add. With 0 here, a later init registers the editor again.
   */
  removeInstance(): void {
    delete registry.items[this.instance];
    this.instance = 0;
  }

  /** While people draw, the page beneath doesn't scroll. */
  setInDraw(isDrawing: boolean): void {
    this.inDraw = isDrawing;
    document.body.removeEventListener('touchmove', preventDefault);
    // Browsers may treat touchmove on the body as passive, and then preventDefault has no effect.
    // Removal works because both calls name the same function.
    if (isDrawing) document.body.addEventListener('touchmove', preventDefault, { passive: false });
  }

  fireEvent(element: Element, name: string): void {
    element.dispatchEvent(new Event(name, { bubbles: true, cancelable: true }));
  }
}

const preventDefault = (event: Event): void => event.preventDefault();

function onTouch(event: Event): void {
  attempt(() => {
    const { targetTouches, currentTarget, type } = event as TouchEvent;
    const element = currentTarget as HTMLCanvasElement;
    const [touch] = targetTouches;
    if (touch) {
      const { left, top } = element.getBoundingClientRect();
      // The rectangle counts from the window's edge and pageX from the page's, so the scroll comes
      // off too: pageX 350, left 50 and scrollX 100 give 200. It is a new object each time,
      // because tools hold on to the old one.
      lastPosition = {
        x: Math.floor(touch.pageX - left - window.scrollX),
        y: Math.floor(touch.pageY - top - window.scrollY),
      };
    }
    // An element without a number gives 0, which the registry doesn't hand out, so its touch is
    // ignored.
    const editor = registry.get(registry.getInstanceFromEle(element));
    if (editor instanceof ovdCanvas) editor.tool[type as (typeof TOUCHES)[number]](lastPosition);
  });
}

/** Does the work. When it fails, people read why. */
function attempt(work: () => void): void {
  try {
    work();
  } catch (error) {
    window.alert((error as Error).message);
  }
}
