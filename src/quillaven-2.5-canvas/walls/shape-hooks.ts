import type { Editor, TLShape, TLShapeId } from 'tldraw';

/** What the sketch asks of a shape's util beyond what the kit asks. */
export interface ShapeHooks {
  /** Gives the record that a duplicate copies. `ids` leads from each shape to its copy. */
  onDuplicate?(shape: TLShape, ids: Map<TLShapeId, TLShapeId>): TLShape | undefined;
  /** Runs when all copies are there, innermost first. */
  onDuplicateComplete?(copy: TLShape, ids: Map<TLShapeId, TLShapeId>): void;
  /** Runs after a shape has gone, however it went. */
  onDelete?(shape: TLShape): void;
  /** Whether the shape offers actions of its own on the canvas. */
  hasContextMenu?(shape: TLShape): boolean;
}

export const hooksOf = (editor: Editor, shape: TLShape): ShapeHooks =>
  editor.getShapeUtil(shape) as ShapeHooks;
