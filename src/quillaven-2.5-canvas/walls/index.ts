/** Floor plans: walls with doors and windows, the ruler, and what shapes offer on the canvas. */
import type { Editor, TLAnyShapeUtilConstructor, TLStateNodeConstructor } from 'tldraw';
import { closeMenuWithTool } from './context-menu';
import { duplicateShapesWithHooks, pairPastedDecorations } from './duplicate';
import { SketchEraserTool } from './eraser-tool';
import { FloorPlannerMetaShapeUtil } from './FloorPlannerMetaShapeUtil';
import { FloorPlannerTool } from './floor-planner-tool';
import { selectDoorsOnPress } from './select-doors';
import { hooksOf } from './shape-hooks';
import './walls.css';
import { WallShapeUtil } from './WallShapeUtil';
import { isBendingAtom } from './wall-style';

export { duplicateShapesWithHooks } from './duplicate';
export { GridRulerOverlay } from './GridRulerOverlay';
export { SketchHandle, SketchHandles } from './handles';
export { previewBoxId } from './helper-shapes';
export { ShapeContextMenu } from './ShapeContextMenu';
export { FloorPlannerSubToolbar } from './style-buttons';

export const wallShapeUtils: TLAnyShapeUtilConstructor[] = [
  WallShapeUtil,
  FloorPlannerMetaShapeUtil,
];

export const wallTools: TLStateNodeConstructor[] = [SketchEraserTool, FloorPlannerTool];

export function installWalls(editor: Editor): void {
  // The last sketch may have been closed under a finger.
  isBendingAtom.set(false);
  editor.duplicateShapes = duplicateShapesWithHooks as Editor['duplicateShapes'];
  pairPastedDecorations(editor);
  // At once, so that one undo brings back the shape and what went with it.
  editor.sideEffects.registerAfterDeleteHandler('shape', (shape) =>
    hooksOf(editor, shape).onDelete?.(shape),
  );
  selectDoorsOnPress(editor);
  closeMenuWithTool(editor);
}
