import type { Editor, TLEditorSnapshot, TLPage, TLStoreSnapshot } from 'tldraw';
import { emptyLegend, legendAtom, type SketchLegend } from './state';
import { previewBoxId } from './walls';

/** A drawing as it is stored. */
export interface SketchDocument {
  draw?: TLEditorSnapshot;
  legend?: SketchLegend;
}

export function exportDocument(editor: Editor): Required<SketchDocument> {
  const draw = editor.getSnapshot();
  delete draw.document.store[previewBoxId];
  return { draw, legend: legendAtom.get() };
}

export function importDocument(
  editor: Editor,
  { draw, legend = legendAtom.get() }: SketchDocument,
): void {
  if (draw) editor.loadSnapshot(draw);
  // Only now, since the loaded symbols are counted as if they were placed.
  legendAtom.set(legend);
}

/** Leaves one empty page. */
export function clearDocument(editor: Editor): void {
  legendAtom.set(emptyLegend());
  editor.loadSnapshot({ store: {}, schema: editor.store.schema.serialize() } as TLStoreSnapshot);
}

/** The pages of a drawing on which there is something. The others have no picture. */
export function drawnPages(pages: TLPage[], { draw }: Required<SketchDocument>): TLPage[] {
  const records = Object.values(draw.document.store);
  const drawnOn = new Set(records.map((record) => record.typeName === 'shape' && record.parentId));
  return pages.filter(({ id }) => drawnOn.has(id));
}
