/*
 * Runs the sketch in a popup over a form: loads the field's drawing or starts a new one, offers
 * text and icons besides the usual tools, and saves back into the form. The field sets the inputs
 * and calls `open`, which builds the popup and lets `init` set up the canvas. Loading goes on
 * after that, so work that waits checks whether its canvas or its life is still the current one.
 * `close` is the common end of all ways out, whether by `exit`, by the popup itself or by the
 * form.
 */
import { log_error } from '../../api/base/log-error';
import { exists } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import type { Icon } from '../../api/form/icons';
import '../../classic-sketch';
import type { CanvasEvents, Pointer } from '../../classic-sketch/engine';
import type { LegendCount, LegendItem } from '../../classic-sketch/legends';
import { mark, SketchPage, toolbox } from '../../classic-sketch/sketch-page';
import { ERASER, tools } from '../../classic-sketch/tools';
import { type Id, isOn } from '../../core/values';
import { openForm } from '../../form/open-form';
import { type Listed, listed } from '../../form/types';
import { quillavenState } from '../../namespace';
import { find, on, openPopup, type Popup } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { pageAddress } from '../../platform/files/page-address';
import { getTemplate, updateLeftPanel } from '../../shell/templates';
import './canvas-page.css';
import { backgroundOf, offerAttachments, pickPicture } from './pictures';
import tLegendRow from './tLegendRow.hbs';
import tPopupCanvas from './tPopupCanvas.hbs';

interface FormIcon extends Icon {
  title: string;
  hint?: string;
}

/** The sketch of a form's field. The field writes here what it asks for, then calls `open`. */
class CanvasAdvancedPage extends SketchPage {
  /** The drawing to go on with. */
  loadData: { layers?: Listed<{ key: string; name: string }>; legend?: LegendCount } | null = null;
  /** What the files of its layers are called. */
  templateName = '';
  /** The folder of the form's icons. */
  path = '';
  icons: Listed<FormIcon> | null = null;
  /** A document to draw on, "auto" for the form's icon `autoLegend`. */
  resourceEntry: Id = 0;
  autoLegend = '';

  modalView: Popup | null = null;
  opened = false;
  /** Hears the keyboard for the text tool. */
  iText: HTMLInputElement | null = null;

  open(): void {
    // Closing an open sketch cleans up, and that empties `loadData`. It is held here and put back,
    // so a second opening still has its drawing.
    const { loadData } = this;
    this.close();
    this.loadData = loadData;
    const popup = openPopup(tPopupCanvas(toolbox));
    this.modalView = popup;
    void popup.closed.then(() => {
      // A popup can also close by itself. The comparison keeps the end of an older popup from
      // closing a newer sketch.
      if (this.modalView === popup) this.close();
    });
    this.element = popup.element;
    this.init();
    // People may have been about to leave the form. Nothing that they draw then would be kept.
    openForm.signal.addEventListener('abort', popup.close, { signal: this.life.signal });
    this.opened = true;
  }

  protected override setUp(): void {
    const { element } = this;
    updateLeftPanel('tLeftPanelCanvas');
    super.setUp();
    // The popup may still be on its way up.
    element.addEventListener('animationend', () => this.canvas?.updateOffset());

    this.iText = find<HTMLInputElement>(element, '#hiddenText');
    // The whole text is drawn anew each time, so it does no harm when one keystroke sends both
    // events.
    for (const type of ['keyup', 'input']) {
      this.iText.addEventListener(type, () => this.hiddenText());
    }
    // Losing the focus is what keeps the text. Other methods therefore blur the field before they
    // change tools, save or leave.
    this.iText.addEventListener('blur', () => this.toolTextFinished());

    find(element, '#legend_icons').innerHTML = tLegendRow();
    on(element, 'click', '.quillaven-legend-back', () => this.showLegend(false));
    // Not awaited: the drawing doesn't wait for the icons, and an icon that fails is logged.
    this.loadLegend().catch(log_error);
    this.loadDrawing();
  }

  protected override events(): CanvasEvents {
    return {
      ...super.events(),
      onAddLegend: (tag, picture) => this.handleLegend(tag, picture),
      onSetTool: (_canvas, name) => this.handleActiveTool(name),
    };
  }

  /**
   * Without stored layers the sheet gets its layers and its background, and then the job's
   * attachments are offered. With stored ones the files are loaded first, and the background is
   * drawn only if `completeLayers` reports that it is needed.
   */
  private loadDrawing(): void {
    const { canvas, loadData } = this;
    if (!loadData?.layers) {
      this.completeLayers();
      void this.drawBackground().then(() => {
        if (canvas === this.canvas)
          return offerAttachments((file) => this.importPicture(file, 'ratio'));
      });
      return;
    }
    const folder = paths.load.formID(openForm.storeID);
    const { layers, legend } = loadData;
    canvas?.beginLoad(this.templateName, folder, listed(layers), legend, () => {
      if (canvas === this.canvas && this.completeLayers()) void this.drawBackground();
    });
  }

  private async drawBackground(): Promise<void> {
    // The canvas is remembered before the wait. If the sketch has been closed or opened anew by
    // the time the picture arrives, the picture is dropped.
    const { canvas, resourceEntry, autoLegend, path } = this;
    const picture = await backgroundOf(resourceEntry, autoLegend, path);
    if (picture && canvas === this.canvas) await this.drawPicture(picture, 'ratio');
  }

  protected override pickDocument(fit: 'ratio' | 'stretch' | 'grid'): void {
    const { jobID } = openForm;
    void pickPicture((file) => this.importPicture(file, fit), { jobID });
  }

  // ——— Text ———

  override selectTool(tool: HTMLElement): void {
    // On some phones a button takes the focus from nobody.
    this.iText?.blur();
    super.selectTool(tool);
    // Read after `super.selectTool`, which may have changed it. The text tool then gets the hidden
    // field and a `mousedown` of this page.
    const { activeTool } = this.canvas ?? {};
    if (!(activeTool instanceof tools.write)) return;
    const mousedown = (): void => this.overwrite_WriteMouseDown();
    Object.assign(activeTool, { text: this.iText, mousedown });
  }

  /** The next text begins where people touch. Its field has the keyboard already. */
  overwrite_WriteMouseDown(): void {
    if (this.iText) this.iText.value = '';
  }

  hiddenText(): void {
    const { activeTool } = this.canvas ?? {};
    if (activeTool instanceof tools.write) activeTool.drawText(this.iText?.value ?? '');
  }

  /** Keeps the text that has been typed so far. */
  toolTextFinished(): void {
    const { canvas, iText } = this;
    // An empty field adds no state to the history, so a mere loss of focus can't become a step of
    // undo.
    if (!canvas || !iText?.value) return;
    // Taken before rendering, so the state is saved for the layer that the text was written on
    // even if another becomes active.
    const { activeLayerIndex } = canvas;
    canvas.confirmRender(() => canvas.saveState(activeLayerIndex));
    iText.value = '';
  }

  // ——— Icons ———

  private async loadLegend(): Promise<void> {
    const { canvas, path, life } = this;
    const icons = listed(this.icons);
    const items: (FormIcon & LegendItem)[] = [];
    // One after another, so the icons keep the order of the form.
    for (const icon of icons) {
      if (!isOn(quillavenState.offlineMode)) await openForm.downloadIcon(openForm.formID, icon);
      const file = await exists(path, icon.file);
      // The sketch may have been closed during the waits, and then nothing more is prepared for
      // it.
      if (life.signal.aborted) return;
      const { title: tag, hint: tip } = icon;
      // An icon without a file on the device is left out. The address is tied to the life of this
      // sketch.
      if (file) items.push({ ...icon, src: pageAddress(file, life.signal), tag, tip });
    }
    // Taps are heard once the icons are ready, since `selectLegend` needs their pictures and
    // sizes.
    canvas?.addLegends(items, () => {
      if (life.signal.aborted) return;
      const row = find(this.element, '#legend_icons');
      on(row, 'click', '.quillaven-legend-sel', (_event, icon) => this.selectLegend(icon));
    });
  }

  handleLegend(tag: string, { src }: HTMLImageElement): void {
    const icon = getTemplate('formCanvas_legendIcon')({ width: 44, height: 44, tag, src });
    find(this.element, '#legend_icons').insertAdjacentHTML('beforeend', icon);
  }

  handleActiveTool(name: string): void {
    // The eraser serves both the drawing and the icons, so choosing it leaves the row that is on
    // screen. Other tools bring back the toolbox, and the stamp brings the icons.
    if (name !== 'eraser') this.showLegend(name === 'stamp');
  }

  /**
   * The two rows take turns: showing one hides the other.
   */
  private showLegend(isShown: boolean): void {
    find(this.element, '#legend_icons').hidden = !isShown;
    find(this.element, '#canvas_tools').hidden = isShown;
  }

  selectLegend(picture: HTMLElement): void {
    const { canvas } = this;
    if (!canvas) return;
    // Text being typed is kept before the layer and the tool change under it.
    this.iText?.blur();
    mark(this.element, '.toolbox-active, .quillaven-legend-sel', 'toolbox-active', picture);
    this.activate('legendLayer');
    if (picture.matches('.canvas-legend-eraser')) {
      canvas.setTool('eraser', ['legend']);
      // Set after `setTool`, as it belongs to the tool that has just become active. It replaces
      // the usual erasing with one that also corrects the counts.
      const mousemove = (pointer: Pointer): void => this.legend_deleteCoords(pointer);
      Object.assign(canvas.activeTool ?? {}, { mousemove });
      this.tell('Erase Legends.');
      return;
    }
    const tag = picture.getAttribute('quillaven-legend') ?? '';
    // A tag without a loaded icon gives an empty object, so there is no message and the stamp has
    // no picture.
    const { image: img, tip, width, height } = canvas.legends.icons[tag] ?? {};
    if (tip) this.tell(`Legend: ${tip}`);
    canvas.setTool('stamp');
    Object.assign(canvas.activeTool ?? {}, { img, legend: tag, width, height });
  }

  /** What is wiped out doesn't count any more. */
  legend_deleteCoords({ down, x2, y2 }: Pointer): void {
    if (!down) return;
    // The square has the pointer at its centre. The same square is used for the pixels and for the
    // counts, so that they agree.
    const left = x2 - ERASER / 2;
    const top = y2 - ERASER / 2;
    this.legendLayer?.erase(left, top, ERASER, ERASER);
    this.canvas?.deleteLegendXY(left, top, ERASER, ERASER);
  }

  // ——— Leaving ———

  /** Keeps the drawing in the form. When that fails, people are told and nothing else happens. */
  save(success?: () => void): void {
    const { canvas } = this;
    const { canvasElement } = openForm;
    // A second tap during a save does nothing, and its `success` isn't called.
    if (!canvas || !canvasElement || canvas.isSaving) return;
    this.iText?.blur();
    openForm.objects.formCanvas.saveCanvas(canvasElement, canvas, 0, () => {
      void dialogs.alert('Saved.', 'Canvas');
      success?.();
    });
  }

  async exit(): Promise<void> {
    const { canvas } = this;
    if (canvas?.isSaving) return;
    this.iText?.blur();
    // Open work is finished before `changesMade` is read, so that the last stroke or text counts
    // as a change.
    canvas?.endCommit();
    if (!canvas?.changesMade) {
      this.close();
      return;
    }
    const answer = await dialogs.confirm('Save changes made?', 'Save Changes', 'Yes,No');
    // Closing is left to the callback, so a failed save leaves the drawing on screen. An answer
    // other than 1 or 2 leaves everything as it was.
    if (answer === 1) this.save(() => this.close());
    if (answer !== 2) return;
    const question = 'Are you sure you wish to exit without saving changes?';
    if ((await dialogs.confirm(question, 'Are you sure?', 'Yes,No')) === 1) this.close();
  }

  private close(): void {
    // Without a popup there is nothing to close, so repeated calls are harmless. `modalView` is
    // emptied before the popup is closed, and the handler set in `open` then finds that it has
    // nothing left to do.
    const { modalView } = this;
    if (!modalView) return;
    this.clean();
    Object.assign(this, { modalView: null, opened: false });
    modalView.close();
    updateLeftPanel('tLeftPanelForm');
  }

  override clean(): void {
    super.clean();
    // Dropped so that the next field doesn't begin with this one's drawing.
    Object.assign(this, { loadData: null, iText: null });
  }
}

/**
 * One instance for all fields, so one sketch can be open at a time.
 */
export const canvasAdvancedPage = new CanvasAdvancedPage();
