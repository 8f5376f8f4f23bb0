import { callBack } from '../api/base/callbacks';
import { isAndroid, isIOS } from '../core/device-kind';
import { Layer } from './layer';
import { type CanvasData, loadLayers, type SavedLayer, saveLayers } from './layer-files';
import { type LegendCount, type LegendItem, LegendManager } from './legends';
import { clearAll, contextOf } from './pictures';
import { Tool } from './tools';
import { value } from './value';

/** Where a finger or the mouse is, in pixels of the drawing. */
export interface Pointer {
  down: boolean;
  /** Where it was pressed. */
  x1: number;
  y1: number;
  /** Where it is. */
  x2: number;
  y2: number;
}

type State = { state: 'active' | 'inactive' };

export interface CanvasEvents {
  onNewLayer?(canvas: Canvas, key: string, title: string): void;
  onSetActiveLayer?(canvas: Canvas, key: string, title: string, layer?: Layer): void;
  onUndoState?(canvas: Canvas, state: State): void;
  onRedoState?(canvas: Canvas, state: State): void;
  onAddLegend?(tag: string, picture: HTMLImageElement): void;
  onUpdateLegend?(tag: string, change: number): void;
  onSetTool?(canvas: Canvas, name: string, tool: Tool): void;
}

export interface CanvasOptions {
  /** In pixels, or "auto" for as much as there is room. */
  width: number | string;
  height: number | string;
  padding: { top: number; bottom: number; left: number; right: number };
  containerClass: string;
  undoMax: number;
  events: CanvasEvents;
  /** How much of the screen shows the drawing. */
  wndWidth?: number;
  wndHeight?: number;
  pinchScale?: number;
}

/** A layer as it was after a change. */
interface Snapshot {
  layer: string;
  data: ImageData;
  legendCount: LegendCount;
  isUnread: boolean;
  /** The same layer before the change, where one step back there is another layer. */
  before?: Snapshot;
}

const USUAL_SIZE = 600;

/**
 * A drawing of several layers. What a tool is drawing appears on the render canvas, which lies over them
 * and alone feels the finger; the finished stroke is copied to the active layer. Whoever zooms writes
 * `pinchScale` and the pan offsets.
 */
export class Canvas {
  static readonly tool = Tool;
  static readonly layer = Layer;
  static readonly legendManager = LegendManager;
  static readonly toolProperties = ['colour', 'brush', 'font', 'legend'];
  static readonly defaultOptions: CanvasOptions = {
    width: 'auto',
    height: 'auto',
    padding: { top: 0, bottom: 0, left: 0, right: 0 },
    containerClass: 'quillaven-canvas-container',
    undoMax: 10,
    events: {},
  };
  /** Hears all fingers, whichever drawing they touch. */
  static activeCanvas?: Canvas;
  /** Follows the size of the window. */
  static selfObj?: Canvas;
  static readonly resizeMethod = (): void => Canvas.selfObj?.containerResize();

  readonly options: CanvasOptions;
  readonly container = document.createElement('div');
  readonly renderCanvas = document.createElement('canvas');
  readonly renderCan = this.renderCanvas;
  renderCtx: CanvasRenderingContext2D;

  /** In the order in which they lie on one another, the lowest first. */
  layers: Layer[] = [];
  drawLayers: Record<string, { title: string; layer: Layer }> = Object.create(null);
  activeLayer?: Layer;
  activeLayerIndex = '';
  /** The active layer is another one than at the last stroke. */
  activeLayerChange = false;
  activeTool?: Tool;
  readonly legends: LegendManager;

  mouse: Pointer = { down: false, x1: 0, y1: 0, x2: 0, y2: 0 };
  /** The pointer has moved since it was pressed. */
  drew = true;
  lastX = 0;
  lastY = 0;
  /** Where the target is on the page. */
  offset = { top: 0, left: 0 };

  inSnap = false;
  snapWidth = 32;
  snapHeight = 32;
  ignoreSnap = false;

  pinchScale = 1;
  transformX = 0;
  transformY = 0;
  inPinch = false;

  undoHistory: Snapshot[] = [];
  undoIndex = -1;
  /** A layer that is about to change, unless the history ends with it. */
  private before?: Snapshot;
  /** Something has been drawn. It stays so after a save. */
  changesMade = false;
  /** Settles once a stored drawing is there. */
  loaded: Promise<void> = Promise.resolve();
  isLoading = false;
  isSaving = false;
  isClosed = false;
  readonly isMobile = isAndroid || isIOS;

  /** The stroke that lands on its layer with the next frame. */
  private waiting?: () => void;

  constructor(
    readonly target: HTMLElement,
    options: Partial<CanvasOptions> = {},
  ) {
    Canvas.activeCanvas = this;
    this.options = { ...Canvas.defaultOptions, ...options };
    this.pinchScale = value(options.pinchScale, 1);

    this.containerInitiate();
    this.renderCtx = this.initRenderCanvas();
    target.append(this.container);
    this.containerResize();
    this.legends = new LegendManager(this);
  }

  private containerInitiate(): void {
    this.container.className = this.options.containerClass;
    this.container.style.position = 'absolute';
    Canvas.selfObj = this;
    window.removeEventListener('resize', Canvas.resizeMethod);
    window.addEventListener('resize', Canvas.resizeMethod);
  }

  private initRenderCanvas(): CanvasRenderingContext2D {
    const { renderCanvas, isMobile } = this;
    renderCanvas.setAttribute('render-canvas', '');
    this.canvasResize(renderCanvas);
    this.container.append(renderCanvas);
    const others = isMobile ? 'mouse' : 'touch';
    for (const type of Object.keys(operations)) {
      if (!type.startsWith(others)) renderCanvas.addEventListener(type, this);
    }
    // A button may be let go beside the drawing.
    if (!isMobile) window.addEventListener('mouseup', this);
    return contextOf(renderCanvas);
  }

  raise<Name extends keyof CanvasEvents>(
    name: Name,
    ...told: Parameters<NonNullable<CanvasEvents[Name]>>
  ): void {
    if (this.isClosed) return;
    (this.options.events[name] as ((...told: unknown[]) => void) | undefined)?.(...told);
  }

  // ——— Sizes ———

  sizeOf(side: 'width' | 'height'): number {
    const { [side]: wanted } = this.options;
    const { clientWidth, clientHeight } = this.target;
    const room = side === 'width' ? clientWidth : clientHeight;
    return Number(value(wanted === 'auto' ? room : wanted, USUAL_SIZE));
  }

  private canvasResize(canvas: HTMLCanvasElement): void {
    const { top, right, bottom, left } = this.options.padding;
    canvas.width = this.sizeOf('width');
    canvas.height = this.sizeOf('height');
    canvas.style.position = 'absolute';
    canvas.style.padding = [top, right, bottom, left].map((side) => `${side}px`).join(' ');
    this.updateOffset();
  }

  containerResize(): void {
    this.container.style.width = `${this.sizeOf('width')}px`;
    this.container.style.height = `${this.sizeOf('height')}px`;
    this.target.style.height = this.container.style.height;
    this.updateOffset();
  }

  updateOffset(): void {
    const { top, left } = this.target.getBoundingClientRect();
    this.offset = { top: top + window.scrollY, left: left + window.scrollX };
  }

  /** Colour, thickness and dashes have to be set again after this. */
  resize(width?: number | null, height?: number | null): void {
    this.endCommit();
    this.options.width = width ?? this.options.width;
    this.options.height = height ?? this.options.height;
    this.canvasResize(this.renderCanvas);
    for (const { canvas, context } of this.layers) {
      const pixels = context.getImageData(0, 0, canvas.width, canvas.height);
      this.canvasResize(canvas);
      context.putImageData(pixels, 0, 0);
    }
    this.containerResize();
  }

  getWidth(): number {
    return this.renderCanvas.offsetWidth;
  }

  getHeight(): number {
    return this.renderCanvas.offsetHeight;
  }

  /** Moves what is in sight, as far as the drawing goes. */
  panTo(x: number, y: number): void {
    const { wndWidth = 0, wndHeight = 0 } = this.options;
    const within = (at: number, size: number, room: number): number =>
      Math.max(0, Math.min(at, size - room / this.pinchScale));
    this.transformX = within(x, this.sizeOf('width'), wndWidth);
    this.transformY = within(y, this.sizeOf('height'), wndHeight);
    this.transform();
  }

  /** Shows the drawing as `pinchScale` and the pan offsets say. */
  transform(): void {
    const { pinchScale, transformX, transformY } = this;
    this.container.style.transform = `scale(${pinchScale}) translate3d(-${transformX}px,-${transformY}px,0)`;
  }

  // ——— Layers ———

  /** A new layer on top of the others, or at a place among them. It becomes the active one. */
  newLayer(title?: string, key: string = this.freshKey(), place = this.layers.length): Layer {
    const layer = new Layer(this, this.initDrawCanvas(place), key);
    this.layers.splice(place, 0, layer);
    this.activeLayer = layer;
    this.activeLayerIndex = key;
    this.drawLayers[key] = { title: title ?? key, layer };
    this.raise('onNewLayer', this, key, this.titleOf(layer));
    this.raise('onSetActiveLayer', this, key, this.titleOf(layer));
    return layer;
  }

  private initDrawCanvas(place: number): HTMLCanvasElement {
    const canvas = document.createElement('canvas');
    this.canvasResize(canvas);
    this.container.insertBefore(canvas, this.layers[place]?.canvas ?? this.renderCanvas);
    return canvas;
  }

  private freshKey(): string {
    const key = `layer_${Math.floor(Math.random() * 10_000) + 1}`;
    return key in this.drawLayers ? this.freshKey() : key;
  }

  titleOf({ index }: Layer): string {
    return this.drawLayers[index]?.title ?? index;
  }

  findLayer(keyOrTitle: string): Layer | false {
    const titled = this.layers.find((layer) => this.titleOf(layer) === keyOrTitle);
    return this.drawLayers[keyOrTitle]?.layer ?? titled ?? false;
  }

  // ——— Tools ———

  setColour(colour: string): void {
    this.renderCtx.strokeStyle = colour;
    this.renderCtx.fillStyle = colour;
  }

  setThickness(pixels: number): void {
    this.renderCtx.lineWidth = pixels;
  }

  setLineDash(style: string): void {
    const dashes: Record<string, number[]> = { solid: [], dashed: [10], dotted: [2] };
    if (Object.hasOwn(dashes, style)) this.renderCtx.setLineDash(dashes[style] ?? []);
  }

  setSnap(on: boolean, width?: number, height?: number): void {
    this.inSnap = on;
    this.snapWidth = width ?? this.snapWidth;
    this.snapHeight = height ?? this.snapHeight;
  }

  setTool(name: string, extraProperties: string[] = []): void {
    this.endCommit();
    this.activeTool = undefined;
    this.updateOffset();
    this.ignoreSnap = name === 'hand';
    const Chosen: unknown = Object.hasOwn(Tool, name) && Reflect.get(Tool, name);
    if (!isToolClass(Chosen)) return;
    const tool = new Chosen(this);
    tool.property.push(...extraProperties);
    this.activeTool = tool;
    this.raise('onSetTool', this, name, tool);
  }

  addLegends(items: LegendItem[], done?: () => void): void {
    void callBack(this.legends.load(items), done);
  }

  addLegendXY(tag: string, x: number, y: number): void {
    this.legends.add(tag, x, y);
  }

  deleteLegendXY(x: number, y: number, width: number, height: number): void {
    this.legends.remove(x, y, width, height);
  }

  // ——— Fingers ———

  handleEvent(event: Event): void {
    if (event.currentTarget === window) {
      if (this === Canvas.activeCanvas && this.mouse.down) this.mouseup(this.mapped());
      return;
    }
    event.preventDefault();
    event.stopPropagation();
    Canvas.activeCanvas?.take(event);
  }

  private take(event: Event): void {
    if (this.inPinch || this.isLoading) return;
    const { type } = event;
    if (!type.endsWith('move')) this.activeTool?.endTyping();
    const touches = (event as TouchEvent).targetTouches as TouchList | undefined;
    if (touches && touches.length > 1) {
      this.dropStroke();
      return;
    }
    const [touch] = touches ?? [];
    if (touch) {
      this.lastX = (touch.pageX - this.offset.left) / this.pinchScale + this.transformX;
      this.lastY = (touch.pageY - this.offset.top) / this.pinchScale + this.transformY;
    } else if (!touches) {
      // Within the canvas itself, wherever that has been moved.
      this.lastX = (event as MouseEvent).offsetX;
      this.lastY = (event as MouseEvent).offsetY;
    }
    this[operations[type as keyof typeof operations]](this.mapped());
  }

  /** The last position of the pointer, on the grid if it has to be. */
  private mapped(): Point {
    const snaps = this.inSnap && !this.ignoreSnap;
    const onto = (at: number, step: number): number =>
      snaps && step ? Math.floor(at / step) * step : at;
    return { x: onto(this.lastX, this.snapWidth), y: onto(this.lastY, this.snapHeight) };
  }

  mousedown({ x, y }: Point): void {
    this.endCommit();
    Object.assign(this.mouse, { down: true, x1: x, y1: y, x2: x, y2: y });
    if (!this.activeTool) return;
    this.takeBaseline();
    this.activeTool.onMouseDown(this.mouse);
  }

  mousemove({ x, y }: Point): void {
    Object.assign(this.mouse, { x2: x, y2: y });
    this.activeTool?.onMouseMove(this.mouse);
  }

  mouseup({ x, y }: Point): void {
    const { mouse, activeTool: tool, activeLayerIndex: key } = this;
    const wasDown = mouse.down;
    Object.assign(mouse, { down: false, x2: x, y2: y });
    if (!wasDown) return;
    tool?.onMouseUp(mouse, () => {
      if (tool.saveState && this.drew) this.saveState(key);
    });
  }

  /** A double tap does nothing beyond its two presses. */
  doubletap(): void {}

  /** A second finger has come: people want to zoom, not to draw. */
  private dropStroke(): void {
    if (!this.mouse.down) return;
    this.mouse.down = false;
    this.endCommit();
    this.activeTool?.drop();
  }

  clearRender(): void {
    clearAll(this.renderCtx);
  }

  /** Copies what the render canvas shows onto the active layer with the next frame. */
  confirmRender(done?: () => void): void {
    this.endCommit();
    const { activeLayer: layer } = this;
    const commit = (): void => {
      if (layer) {
        layer.context.save();
        layer.context.globalAlpha = 1;
        layer.context.drawImage(this.renderCanvas, 0, 0);
        layer.context.restore();
        layer.isUnread = false;
      }
      this.clearRender();
      done?.();
    };
    this.waiting = commit;
    requestAnimationFrame(() => {
      if (this.waiting === commit) this.endCommit();
    });
  }

  /** Ends at once what waits for the next frame. Whoever is about to draw or to read needs it. */
  endCommit(): void {
    const { waiting } = this;
    this.waiting = undefined;
    waiting?.();
  }

  // ——— Undo ———

  /** Remembers a layer that has just become active, so that its first stroke can be undone. */
  takeBaseline(): void {
    if (this.activeLayerChange) {
      this.activeLayerChange = false;
      this.saveState();
    } else if (this.activeLayer && this.undoHistory.length) {
      this.willChange(this.activeLayer);
    }
  }

  /** Remembers a layer for undo before it changes, unless the history ends with this layer. */
  willChange(layer: Layer): void {
    const isLast = this.undoHistory[this.undoIndex]?.layer === layer.index;
    this.before = isLast ? undefined : this.snapshotOf(layer);
  }

  saveState(key = this.activeLayerIndex): void {
    this.changesMade = true;
    const layer = this.drawLayers[key]?.layer;
    if (!layer) return;
    const before = this.before?.layer === key ? this.before : undefined;
    this.before = undefined;
    this.undoHistory.splice(this.undoIndex + 1);
    if (before && this.undoHistory.length === 0) this.undoHistory.push(before);
    if (this.undoHistory.length >= this.options.undoMax) this.undoHistory.shift();
    this.undoHistory.push({ ...this.snapshotOf(layer), before });
    this.undoIndex = this.undoHistory.length - 1;
    if (this.undoIndex > 0) this.raise('onUndoState', this, { state: 'active' });
    this.raise('onRedoState', this, { state: 'inactive' });
  }

  private snapshotOf({ index: layer, canvas, context, isUnread }: Layer): Snapshot {
    const data = context.getImageData(0, 0, canvas.width, canvas.height);
    return { layer, data, legendCount: structuredClone(this.legends.legendCount), isUnread };
  }

  undo(): void {
    this.endCommit();
    if (this.undoIndex <= 0) return;
    const { before } = this.undoHistory[this.undoIndex] as Snapshot;
    if (before) this.show(before);
    this.show(this.undoHistory[--this.undoIndex] as Snapshot);
    this.raise('onRedoState', this, { state: 'active' });
    if (this.undoIndex === 0) this.raise('onUndoState', this, { state: 'inactive' });
  }

  redo(): void {
    this.endCommit();
    const last = this.undoHistory.length - 1;
    if (this.undoIndex >= last) return;
    this.show(this.undoHistory[++this.undoIndex] as Snapshot);
    this.raise('onUndoState', this, { state: 'active' });
    if (this.undoIndex === last) this.raise('onRedoState', this, { state: 'inactive' });
  }

  private show(snapshot: Snapshot): void {
    const layer = this.drawLayers[snapshot.layer]?.layer as Layer;
    layer.context.putImageData(snapshot.data, 0, 0);
    layer.isUnread = snapshot.isUnread;
    if (this.legends.areOn(snapshot.layer)) {
      this.legends.show(structuredClone(snapshot.legendCount));
    }
  }

  // ——— Files ———

  /**
   * Writes a file for each layer into the folder, its key in the place of "[layer]". Calls back only when
   * all are written; otherwise the worker has been told.
   */
  beginSave(template: string, path: string, success: (data: CanvasData) => void): void {
    void saveLayers(this, template, path, success);
  }

  beginLoad(
    template: string,
    path: string,
    layers: SavedLayer[],
    legend: LegendCount | undefined,
    success?: () => void,
  ): void {
    this.loaded = callBack(loadLayers(this, template, path, layers, legend), success);
  }

  /** Gives the memory back. Nothing can be done with the drawing afterwards. */
  shutdown(): void {
    if (Canvas.selfObj === this) window.removeEventListener('resize', Canvas.resizeMethod);
    window.removeEventListener('mouseup', this);
    if (Canvas.activeCanvas === this) Canvas.activeCanvas = undefined;
    if (Canvas.selfObj === this) Canvas.selfObj = undefined;
    this.renderCanvas.remove();
    this.renderCanvas.width = 0;
    for (const layer of this.layers) layer.clean();
    for (const field of Object.keys(this)) Reflect.deleteProperty(this, field);
    this.isClosed = true;
  }
}

const operations = {
  touchstart: 'mousedown',
  touchmove: 'mousemove',
  touchend: 'mouseup',
  touchcancel: 'mouseup',
  mousedown: 'mousedown',
  mousemove: 'mousemove',
  mouseup: 'mouseup',
  dblclick: 'doubletap',
} as const;

interface Point {
  x: number;
  y: number;
}

const isToolClass = (given: unknown): given is new (canvas: Canvas) => Tool =>
  typeof given === 'function' && given.prototype instanceof Tool;
