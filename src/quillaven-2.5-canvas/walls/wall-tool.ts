/*
 * Chooses which wall the tool works on and hands over to the drawing state, which does the rest.
 * The idle state looks for a wall as soon as it is entered and moves on if there is one; otherwise
 * it waits, hints at walls under the pointer, and lets a press begin the drawing. What is hovered
 * is kept in the editor, where both the hints and the press read it.
 */
import {
  type Editor,
  StateNode,
  type TLPointerEventInfo,
  type TLShape,
  type TLShapeId,
  type TLStateNodeConstructor,
  throttle,
} from 'tldraw';
import { isWall } from './wall';
import { type DrawingEntry, WallDrawingState } from './wall-drawing';

interface Entry extends DrawingEntry {
  /** Another tool is on its way through, and calls this later. */
  callBack?: unknown;
}

/** Draws and bends walls, point by point. */
export class WallTool extends StateNode {
  static override id = 'wall-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [WallIdleState, WallDrawingState];

  override onExit(): void {
    this.editor.setHintingShapes([]);
  }
}

/** Rests only on a page without walls: else people go on with the wall that is there. */
export class WallIdleState extends StateNode {
  static override id = 'idle';

  /**
   * Hit tests run at most once in 32 ms, so the hint may lag behind the pointer. A press therefore
   * calls `hover` itself.
   */
  private readonly hoverSoon = throttle(() => hover(this.editor), 32);

  override onEnter(info: Entry): void {
    const { editor } = this;
    if (info.callBack) {
      editor.setHoveredShape(null);
      editor.setHintingShapes([]);
      return;
    }
    editor.setCursor({ type: 'cross', rotation: 0 });
    // The shape named by the caller comes first, then a selected wall, then the first one found on
    // the page.
    const [selected] = editor.getSelectedShapes();
    const wall =
      (info.shapeId && editor.getShape(info.shapeId)) ||
      (isWall(selected) ? selected : editor.getCurrentPageShapes().find(isWall));
    if (!wall) return;
    if (wall !== selected && isWall(wall)) editor.setHoveredShape(wall.id);
    this.parent.transition('drawing', { ...info, shapeId: wall.id });
  }

  override onPointerMove(): void {
    this.hoverSoon();
    const hovered = this.editor.getHoveredShape();
    this.editor.setHintingShapes(isWall(hovered) ? [hovered.id] : []);
  }

  override onPointerDown(event: TLPointerEventInfo): void {
    const { editor } = this;
    hover(editor);
    const hovered = editor.getHoveredShape();
    const wall = isWall(hovered) ? hovered : undefined;
    if (!wall) {
      editor.setHoveredShape(null);
      editor.setHintingShapes([]);
    }
    // `shapeId` comes after the spread so that it wins; undefined means that no wall was hit.
    this.parent.transition('drawing', { ...event, shapeId: wall?.id });
  }
}

/** Hovers what is under the pointer, or the group that has to be opened first. */
function hover(editor: Editor): void {
  // The margin is divided by the zoom to stay the same on the screen: 8 becomes 4 page units at
  // zoom 2.
  const hit = editor.getShapeAtPoint(editor.inputs.currentPagePoint, {
    hitInside: false,
    hitLabels: false,
    margin: editor.options.hitTestMargin / editor.getZoomLevel(),
    renderingOnly: true,
  });
  editor.setHoveredShape(hit ? hoverable(editor, hit) : null);
}

/**
 * A shape in no group is its own outermost one, so either branch gives its id.
 */
function hoverable(editor: Editor, hit: TLShape): TLShapeId {
  const outermost = editor.getOutermostSelectableShape(hit).id;
  const isOpen =
    outermost === editor.getFocusedGroupId() || editor.getSelectedShapeIds().includes(outermost);
  return isOpen ? hit.id : outermost;
}
