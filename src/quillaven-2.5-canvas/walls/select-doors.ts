import type { Editor, TLPointerEventInfo } from 'tldraw';
import { isProxy } from './decorations';

/**
 * Selects a door or window as soon as a finger is on it, so that it can be dragged at once. The
 * kit leaves shapes with a click of their own alone until the finger lifts, and would drag
 * whatever else is selected.
 */
export function selectDoorsOnPress(editor: Editor): void {
  const pressing = editor.getStateDescendant('select.pointing_shape');
  const enter = pressing?.onEnter;
  if (!pressing || !enter) return;
  pressing.onEnter = (info: TLPointerEventInfo, from: string) => {
    enter.call(pressing, info, from);
    const shape = info.target === 'shape' ? info.shape : undefined;
    if (!isProxy(shape) || info.shiftKey || editor.getSelectedShapeIds().includes(shape.id)) return;
    editor.markHistoryStoppingPoint('selecting on pointer down');
    editor.select(shape.id);
  };
}
