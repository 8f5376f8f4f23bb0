import { log_error } from '../api/base/log-error';
import { choosePicture, takePicture } from '../api/pictures';
import { myNS } from '../namespace';
import { find, GLOBAL_TOAST, on, openModal } from '../page-kit';
import { pageAddress } from '../platform/files/page-address';
import type { PictureSize } from '../platform/shrink-picture';
import { Canvas, type CanvasEvents } from './engine';
import type { Layer } from './layer';
import tImportPicture from './tImportPicture.hbs';
import tLayerRows from './tLayerRows.hbs';
import './tCanvasTools.hbs';
import { value } from './value';
import { type Frame, fitScale, roomIn, Zoom } from './zoom';

type Fit = 'ratio' | 'stretch' | 'grid';

/** What people choose in the dialog, by the names that it has there. */
const fits: Record<string, Fit> = { ratio: 'ratio', stretch: 'stretch', tiled: 'grid' };

/** The layers of every drawing by their titles, the lowest first. */
const titles = {
  background: 'background',
  grid: 'grid',
  content: 'content',
  textLayer: 'text',
  legendLayer: 'legends',
} as const;

type LayerName = keyof typeof titles;

/** For the template of the tools. */
export const toolbox = {
  tools: [
    { tool: 'hand', icon: 'hand', tip: 'Scroll the view.' },
    { tool: 'pencil', icon: 'pencil', tip: 'Freehand drawing.' },
    { tool: 'line', icon: 'line', tip: 'Draw straight lines.' },
    { tool: 'eraser', icon: 'eraser', tip: 'Erase drawing' },
    { tool: 'write', icon: 'type', tip: 'Write out text' },
    { tool: 'eraser-text', icon: 'eraser-text', tip: 'Erase text.' },
    { tool: 'circle', icon: 'circle', tip: 'Draw a circle.' },
    { tool: 'stamp', icon: 'legend', tip: 'Use an icon from a legend.' },
  ],
  colours: [
    '#000000',
    '#7F7F7F',
    '#880015',
    '#ED1C24',
    '#FF7F27',
    '#FFF200',
    '#22B14C',
    '#00A2E8',
    '#3F48CC',
    '#A349A4',
    '#ffffff',
    '#C3C3C3',
  ],
};

const THICKEST = 32;

/** A page on which people draw: the tools of `tCanvasTools` and a drawing below them. */
export class SketchPage {
  defaultWidth = 1024;
  defaultHeight = 1024;
  /** Divisions of the grid, and the steps from side to side that lines snap to. */
  columns = 32;
  rows = 32;
  snapWidth = 32;
  snapHeight = 32;
  drawGrid = true;

  canvas: Canvas | null = null;
  background: Layer | null = null;
  grid: Layer | null = null;
  content: Layer | null = null;
  textLayer: Layer | null = null;
  legendLayer: Layer | null = null;
  /** For the dialog of layers, in the order in which they were made. */
  layers: { index: string; canvas: Canvas; title: string }[] | null = [];
  toast: typeof GLOBAL_TOAST | null = null;
  /** Runs when the window changes its size. */
  resizeFunc: (() => void) | null = null;

  protected element: HTMLElement = document.body;
  /** Aborts when the sketch is closed. */
  protected life = new AbortController();
  /** Where the chosen tool draws. A stored drawing has its layers only after a moment. */
  private chosenLayer: LayerName = 'content';

  /** Whatever fails, people keep what is there by then. */
  init(): void {
    try {
      this.setUp();
    } catch (error) {
      log_error(error);
    }
  }

  protected setUp(): void {
    const { element } = this;
    this.life = new AbortController();
    Object.assign(this, { layers: [], toast: GLOBAL_TOAST, chosenLayer: 'content' });
    const frame = {
      navbar: find(element, '.navbar'),
      header: find(element, '.canvas-header'),
      area: find(element, '.canvas-container'),
    };
    const canvas = this.createCanvas(frame);
    this.canvas = canvas;
    const zoom = new Zoom(canvas, frame);
    this.resizeFunc = () => zoom.resize();
    window.addEventListener('resize', this.resizeFunc);

    on(element, 'click', '#buttonUndo', () => canvas.undo());
    on(element, 'click', '#buttonRedo', () => canvas.redo());
    on(element, 'click', '.canvas-layer', () => this.modalLayerClick());
    on(element, 'click', '.canvas-import', () => this.modalImportClick());
    on(element, 'click', '.quillaven-tool-sel', (_event, tool) => this.selectTool(tool));
    on(element, 'click', '.quillaven-grid-colour', (_event, colour) =>
      this.changeActiveColour(colour),
    );
    on(element, 'click', '.brush-style', (_event, style) => {
      mark(element, '.brush-style', 'color-green', style);
      canvas.setLineDash(style.dataset.dash ?? '');
    });
    const setThickness = (_event: Event, input: HTMLElement): void => {
      const pixels = Number((input as HTMLInputElement).value);
      if (pixels > 0) canvas.setThickness(Math.min(THICKEST, pixels));
    };
    on(element, 'input', '.formSlider-canvas-value', setThickness);
    on(element, 'change', '.formSlider-canvas-input', setThickness);
    // A finger on the drawing takes the focus from nobody: the number that was typed has to count now.
    const box = find(element, '.formSlider-canvas-input');
    frame.area.addEventListener('pointerdown', () => box.blur());
    on(element, 'change', '#snap-grid', () => this.snapGrid());
    this.setSnap(true);
    this.tell('Pinch to zoom in/out.');
  }

  protected tell(text: string): void {
    this.toast?.show(text, { element: this.element, signal: this.life.signal });
  }

  private createCanvas(frame: Frame): Canvas {
    const { defaultWidth: width, defaultHeight: height } = this;
    const room = roomIn(frame);
    return new Canvas(frame.area, {
      width,
      height,
      wndWidth: room.width,
      wndHeight: room.height,
      pinchScale: this.startScale(fitScale(room, width, height)),
      events: this.events(),
    });
  }

  protected events(): CanvasEvents {
    return {
      onNewLayer: (...layer) => this.addNewLayer(...layer),
      onUndoState: (_canvas, state) => this.handleUndo(state),
      onRedoState: (_canvas, state) => this.handleRedo(state),
    };
  }

  /** @param _whole the scale at which the whole drawing is in sight */
  protected startScale(_whole: number): number {
    return 1;
  }

  /** Sees to it that the drawing has all its layers. Tells whether its background is a new one. */
  protected completeLayers(): boolean {
    const { canvas } = this;
    if (!canvas) return false;
    const added = new Set<string>();
    for (const [place, [name, title]] of Object.entries(titles).entries()) {
      const found = canvas.findLayer(title);
      // What lies below the others would hide them if it came on top.
      const isLow = title === 'background' || title === 'grid';
      if (!found) added.add(title);
      this[name as LayerName] =
        found || canvas.newLayer(title, undefined, isLow ? place : undefined);
    }
    this.activate(this.chosenLayer);
    if (added.has('background')) this.background?.fillColour('#ffffff');
    if (added.has('grid') && value(this.drawGrid, false)) {
      this.grid?.drawGrid(...this.spacing(this.columns, this.rows), '#99D9EA');
    }
    return added.has('background');
  }

  protected activate(layer: LayerName): void {
    this.chosenLayer = layer;
    this[layer]?.setActive();
  }

  selectTool(tool: HTMLElement): void {
    mark(this.element, '.quillaven-tool-sel', 'toolbox-active', tool);
    this.tell(tool.getAttribute('quillaven-tip') ?? '');
    const name = tool.getAttribute('quillaven-tool') ?? '';
    this.canvas?.setTool(name === 'eraser-text' ? 'eraser' : name);
    this.activate(name === 'write' || name === 'eraser-text' ? 'textLayer' : 'content');
  }

  changeActiveColour(swatch: HTMLElement): void {
    const { backgroundColor } = getComputedStyle(swatch);
    this.canvas?.setColour(backgroundColor);
    find(this.element, '.active-colour').style.backgroundColor = backgroundColor;
    mark(this.element, '.quillaven-grid-colour', 'chosen', swatch);
  }

  snapGrid(): void {
    const { checked } = find<HTMLInputElement>(this.element, '#snap-grid');
    this.tell(checked ? 'Snap mode active.' : 'Snap mode inactive.');
    this.setSnap(checked);
  }

  private setSnap(on: boolean): void {
    this.canvas?.setSnap(on, ...this.spacing(this.snapWidth, this.snapHeight));
  }

  /** The distance between grid lines or snap points, from how many there are; 0 without any. */
  private spacing(across: number, down: number): [number, number] {
    const { canvas } = this;
    if (!canvas) return [0, 0];
    const part = (size: number, count: number): number => (Number(count) > 0 ? size / count : 0);
    return [part(canvas.sizeOf('width'), across), part(canvas.sizeOf('height'), down)];
  }

  addNewLayer(canvas: Canvas, index: string, title: string): void {
    this.layers?.push({ index, canvas, title });
  }

  handleUndo(state: { state: string }): void {
    this.enable('#buttonUndo', state);
  }

  handleRedo(state: { state: string }): void {
    this.enable('#buttonRedo', state);
  }

  private enable(selector: string, { state }: { state: string }): void {
    const button = find<HTMLButtonElement>(this.element, selector);
    button.disabled = state === 'inactive';
    button.classList.toggle('disabled', button.disabled);
  }

  modalLayerClick(): void {
    this.modalLayer();
  }

  modalLayer(): void {
    const html = tLayerRows({ layers: this.layers });
    const buttons = [{ text: 'Close' }];
    const { element } = openModal({ title: 'Layers', text: 'Modify Layers', html, buttons });
    on(element, 'click', '.layer-visibility', (_event, eye) => this.layerVisibility(eye));
    on(element, 'click', '.layer-clear', (_event, bin) => this.layerClear(bin));
  }

  private layerOf(control: HTMLElement): Layer | undefined {
    const key = control.closest('[layer-index]')?.getAttribute('layer-index') ?? '';
    return this.canvas?.findLayer(key) || undefined;
  }

  layerVisibility(eye: HTMLElement): void {
    const isHidden = eye.classList.toggle('layer-invisible');
    this.layerOf(eye)?.setVisible(!isHidden);
  }

  layerClear(bin: HTMLElement): void {
    if (!window.confirm('Are you sure you wish to wipe out this layer?')) return;
    this.layerOf(bin)?.clearLayer();
  }

  modalImportClick(): void {
    this.modalImport();
  }

  modalImport(): void {
    const text = 'Select Import Method';
    const popup = openModal({ title: 'Import Photos', text, html: tImportPicture(), buttons: [] });
    on(popup.element, 'click', '[data-from]', (_event, { dataset }) => {
      const chosen = find<HTMLInputElement>(popup.element, '[name="photoOption"]:checked');
      const fit = fits[chosen.value] ?? 'ratio';
      if (dataset.from === 'documents') this.pickDocument(fit);
      else void this.importPhoto(dataset.from === 'camera' ? takePicture : choosePicture, fit);
    });
  }

  private async importPhoto(take: (size: PictureSize) => Promise<File>, fit: Fit): Promise<void> {
    const { canvas } = this;
    const size = { width: 800, height: 600, quality: Number(myNS.settings.photoQuality) };
    const photo = await take(size).catch(() => undefined);
    if (photo && canvas === this.canvas) await this.importPicture(photo, fit);
  }

  /** Lets people choose a document to draw on. Pages that have documents override it. */
  protected pickDocument(_fit: Fit): void {}

  /** Draws a picture that people have chosen. One undo takes it back. */
  protected importPicture(picture: Blob, fit: Fit): Promise<void> {
    return this.drawPicture(picture, fit, true);
  }

  /** Draws a picture on the background. What is no picture changes nothing. */
  protected async drawPicture(picture: Blob, fit: Fit, isImport = false): Promise<void> {
    const { canvas } = this;
    await canvas?.loaded;
    if (!canvas || canvas !== this.canvas) return;
    const drawn = new AbortController();
    const url = pageAddress(picture, drawn.signal);
    await this.background?.loadImage({ url, [fit]: true, isImport });
    drawn.abort();
  }

  /** Gives the memory of the drawing back. */
  clean(): void {
    this.life.abort();
    if (this.resizeFunc) window.removeEventListener('resize', this.resizeFunc);
    this.canvas?.shutdown();
    Object.assign(this, { canvas: null, toast: null, layers: null, resizeFunc: null });
    this.element = document.body;
    for (const name of Object.keys(titles)) this[name as LayerName] = null;
  }
}

/** Gives the class to the chosen element alone, among all that the selector finds. */
export function mark(
  inside: HTMLElement,
  selector: string,
  className: string,
  chosen: HTMLElement,
): void {
  for (const each of inside.querySelectorAll(selector)) {
    each.classList.toggle(className, each === chosen);
    each.ariaPressed = String(each === chosen);
  }
}
