import type { Editor, TLShapeId } from 'tldraw';
import { sheetOf } from './grid-shape';

/**
 * Whoever copies all of a page copies its sheet too, and a page has only one: its own sheet takes over
 * what lies on the copy, at the same places.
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
