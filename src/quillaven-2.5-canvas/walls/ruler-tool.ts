import {
  StateNode,
  type TLPointerEventInfo,
  type TLShapeId,
  type TLStateNodeConstructor,
} from 'tldraw';

/** Changes nothing in the drawing: while it is chosen, the units of the ruler can be set. */
export class RulerTool extends StateNode {
  static override id = 'ruler-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [RulerIdleState, RulerDrawingState];
}

class RulerIdleState extends StateNode {
  static override id = 'idle';

  private shapeId: TLShapeId | undefined;

  override onEnter({ shapeId }: { shapeId?: TLShapeId }): void {
    this.shapeId = shapeId;
    this.editor.setCursor({ type: 'cross', rotation: 0 });
  }

  override onPointerDown(event: TLPointerEventInfo): void {
    this.parent.transition('drawing', { ...event, shapeId: this.shapeId });
  }
}

class RulerDrawingState extends StateNode {
  static override id = 'drawing';
}
