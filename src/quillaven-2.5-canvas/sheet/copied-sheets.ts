import type { Editor, TLShapeId } from 'tldraw';
import { sheetOf } from './grid-shape';

/**
 * People copy all of a page, its sheet too. On a page with a sheet, that one takes what lies on the copy,
 * at the same places.
 */
export function mergeCopiedSheet(editor: Editor, id: TLShapeId): void {
  const copy = editor.getShape(id);
  const sheet = copy && sheetOf(editor, editor.getAncestorPageId(copy));
  if (!sheet || sheet.id === id) return;
  const parent = sheet.isLocked ? sheet.parentId : sheet.id;
  const children = editor
    .getSortedChildIdsForParent(copy)
    .filter((id) => editor.getShape(id)?.type !== 'legend');
  editor.run(
    () => {
      editor.updateShape({ id: copy.id, type: 'grid', x: 0, y: 0 });
      editor.reparentShapes(children, parent);
      editor.deleteShape(copy.id);
      editor.setSelectedShapes(children);
    },
    { ignoreShapeLock: true },
  );
}
