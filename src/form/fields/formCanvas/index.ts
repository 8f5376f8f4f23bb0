import type { Id } from '../../../core/values';
import { attribute } from '../../../shell/template-helpers';
import { isEmpty } from '../../answers/missing';
import { openForm } from '../../open-form';
import { fieldType } from '../field-type';

/** Layers of the classic sketch, or the document and the pages of the newer one. */
interface Drawing {
  data?: { layers?: unknown };
  sketch?: { jsonPayload?: unknown; pageData?: unknown };
}

export const formCanvas = fieldType({
  type: 'formCanvas',
  missing({ value }): string | false {
    const { data, sketch } = (value ?? {}) as Drawing;
    const isDrawn = [data?.layers, sketch?.jsonPayload, sketch?.pageData].some(
      (part) => !isEmpty(part),
    );
    return !isDrawn && 'Drawing is required..';
  },
  helpers: { formCanvas_display },
  operations: {
    /** The sheet on which a sketch is drawn. */
    getFormSketchSettings(id: Id): Record<string, unknown> {
      const {
        width,
        height,
        displayGrid,
        gridRow: gridSize,
      } = openForm.formFlat[id]?.content ?? {};
      return { width, height, displayGrid, gridSize };
    },
  },
});

/** The pages of a sketch, one box each. */
export function formCanvas_display({ images }: { images?: string[] }): string {
  return (images ?? [])
    .map(
      (address) =>
        `<div class="formCanvas-img-display"><img ${attribute('src', address)} alt=""></div>`,
    )
    .join('');
}
