/** Shapes that a tool shows for a while: they are no part of the drawing. */
import { createShapeId, type Editor } from 'tldraw';

/** Changes them past the undo history. */
export function quietly(editor: Editor, change: () => void): void {
  editor.run(change, { history: 'ignore' });
}

/** Keeps thin lines and small text legible while the page is small on the screen. */
export const legibleScale = (editor: Editor): number => Math.max(1, 0.8 / editor.getZoomLevel());

/** Shows where a door or window will go. It is there as long as the tool is in hand. */
export const previewBoxId = createShapeId('drawing-door-helper');
