/*
 * Registers the drawing field with its markup, its check for a missing drawing and the two editors
 * that it can open. The sketch tool is reached by window messages: a click posts an `init` message
 * that names the instance, and a later message with the event `save` brings the drawing back to
 * `saveSketch`. The classic editor is opened by a direct call instead.
 */
import type { Id } from '../../../core/values';
import { isEmpty } from '../../answers/missing';
import { untilKept } from '../../media';
import { openForm } from '../../open-form';
import { fieldType, silent } from '../field-type';
import './canvas-field.css';
import { openClassic, saveCanvas } from './classic';
import {
  type Drawing,
  formCanvas_display,
  getFormSketchData,
  type SketchMessage,
  saveSketch,
  showCanvas,
} from './drawing';
import formObject_formCanvas from './formObject_formCanvas.hbs';
import formObjectElem_formCanvas from './formObjectElem_formCanvas.hbs';
import { showDrawing } from './in-report';

const on = 'click';
const records = 'activeElement';

export const formCanvas = fieldType({
  type: 'formCanvas',
  ...silent,
  row: formObject_formCanvas,
  cell: formObjectElem_formCanvas,
  missing({ value }): string | false {
    const { data, sketch } = (value ?? {}) as Drawing;
    // One filled part is enough, whichever editor it came from. A null value has become an empty
    // object above, so reading its parts can't throw.
    const isDrawn = [data?.layers, sketch?.jsonPayload, sketch?.pageData].some(
      (part) => !isEmpty(part),
    );
    return !isDrawn && 'Drawing is required..';
  },
  helpers: { formCanvas_display },
  mount(inside): void {
    for (const view of inside.querySelectorAll('.formCanvas-view-container')) void showCanvas(view);
  },
  copied(answer, { withDrawings }): void {
    // An empty object drops the classic layers and the sketch in one step.
    if (!withDrawings) answer.value = {};
  },
  report: { show: showDrawing },
  actions: [
    { action: 'formSketch', on, at: 'formCanvas-form-sketch', records, run: openSketchTool },
    {
      action: 'formSketch',
      message({ type, event, data }: SketchMessage): void {
        // Type and event must both match. The `init` message that `openSketchTool` posts to the
        // same window has another type, so it falls through here.
        if (type === 'form-sketch-data' && event === 'save') void untilKept(saveSketch(data));
      },
    },
    { action: 'advanced', on, at: 'formCanvas-advanced', records, run: openClassic },
  ],
  operations: {
    /** The sheet on which a sketch is drawn. */
    getFormSketchSettings(id: Id): Record<string, unknown> {
      // An id that the form doesn't have gives four undefined settings, not an error.
      const {
        width,
        height,
        displayGrid,
        gridRow: gridSize,
      } = openForm.formFlat[id]?.content ?? {};
      return { width, height, displayGrid, gridSize };
    },
    getFormSketchData,
    saveSketch,
    showCanvas,
    saveCanvas,
  },
});

/** The tool works in the same page and answers with a message. */
function openSketchTool(node: HTMLElement): void {
  const { id: objectId, repeatedCount: repeatedIndex } = openForm.getElement(node);
  const payload = { canvasElement: { objectId, repeatedIndex } };
  window.postMessage({ type: 'formSketch', event: 'init', payload }, location.origin);
  // A posted message is delivered only after the running code has finished, so the node is already
  // noted when a listener hears of it.
  openForm.canvasElement = node;
}
