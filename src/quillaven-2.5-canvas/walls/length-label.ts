import { createShapeId, type Editor, type TLArrowShape, Vec, type VecLike } from 'tldraw';
import { sketchPixelsPerUnit } from '../sheet/units';
import { getSketchSettings } from '../state';
import { directionTo, distance } from './geometry';
import { legibleScale, quietly } from './helper-shapes';

const BESIDE = 40;

/** An arrow beside the segment that people drag, with its length. It is no part of the drawing. */
export class LengthLabel {
  private readonly id = createShapeId();
  private measureAnew: (() => void) | undefined;

  constructor(private readonly editor: Editor) {}

  /** Tells the length from `before` to `active`, which are points of the page. */
  show(before: VecLike | undefined, active: VecLike | undefined): void {
    const { showRuler, rulerMeasurement } = getSketchSettings();
    if (!showRuler) return;
    quietly(this.editor, () => {
      if (!this.editor.getShape(this.id)) this.make();
      if (!active) this.update({ opacity: 0 });
      if (!active || !before) return;
      const back = directionTo(active, before);
      const beside = new Vec(-BESIDE * back.y, BESIDE * back.x);
      const length = (distance(before, active) / sketchPixelsPerUnit()).toFixed(2);
      this.update({
        opacity: 1,
        props: {
          start: Vec.Add(before, beside).toJson(),
          end: Vec.Add(active, beside).toJson(),
          text: `${length}  ${rulerMeasurement}`,
          scale: legibleScale(this.editor),
        },
      });
    });
  }

  remove(): void {
    this.measureAnew?.();
    this.measureAnew = undefined;
    if (this.editor.getShape(this.id)) quietly(this.editor, () => this.editor.deleteShape(this.id));
  }

  private make(): void {
    this.measureAnew ??= measureAlikeOnce(this.editor);
    this.editor.createShape<TLArrowShape>({
      id: this.id,
      type: 'arrow',
      x: 0,
      y: 0,
      opacity: 0,
      props: {
        arrowheadStart: 'arrow',
        arrowheadEnd: 'arrow',
        text: '0 meters',
        size: 's',
        dash: 'solid',
        font: 'sans',
        start: { x: 0, y: 0 },
        end: { x: 1, y: 0 },
      },
    });
  }

  private update(changes: { opacity: number; props?: Partial<TLArrowShape['props']> }): void {
    this.editor.updateShape<TLArrowShape>({ id: this.id, type: 'arrow', ...changes });
  }
}

/**
 * Has texts that differ in their digits alone measured once, until the returned function is called.
 * All digits are equally wide, and measuring lays the page out anew, with every step of a drag.
 */
function measureAlikeOnce({ textMeasure }: Editor): () => void {
  const measure = textMeasure.measureText;
  const measured = new Map<string, ReturnType<typeof measure>>();
  textMeasure.measureText = (text, options) => {
    const alike = JSON.stringify([text.replace(/\d/g, '0'), options]);
    const size = measured.get(alike) ?? measure.call(textMeasure, text, options);
    measured.set(alike, size);
    return size;
  };
  return () => {
    textMeasure.measureText = measure;
  };
}
