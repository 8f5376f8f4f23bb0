import type { Editor, TLEditorSnapshot } from 'tldraw';
import { legendAtom, type SketchLegend } from './state';

/** A drawing as it is stored. */
export interface SketchDocument {
  draw?: TLEditorSnapshot;
  legend?: SketchLegend;
}

export const exportDocument = (editor: Editor): Required<SketchDocument> => ({
  draw: editor.getSnapshot(),
  legend: legendAtom.get(),
});

export function importDocument(editor: Editor, { draw, legend }: SketchDocument): void {
  if (legend) legendAtom.set(legend);
  if (draw) editor.loadSnapshot(draw);
}
