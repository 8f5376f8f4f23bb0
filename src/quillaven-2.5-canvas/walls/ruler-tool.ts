import { StateNode, type TLStateNodeConstructor } from 'tldraw';

/** Changes nothing in the drawing: while it is chosen, the units of the ruler can be set. */
export class RulerTool extends StateNode {
  static override id = 'ruler-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [RulerIdleState, RulerDrawingState];
}

class RulerIdleState extends StateNode {
  static override id = 'idle';

  override onEnter(): void {
    this.editor.setCursor({ type: 'cross', rotation: 0 });
  }

  override onPointerDown(event: object): void {
    this.parent.transition('drawing', event);
  }
}

class RulerDrawingState extends StateNode {
  static override id = 'drawing';
}
