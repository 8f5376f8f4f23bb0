import {
  type Editor,
  pointInPolygon,
  StateNode,
  type TLShapeId,
  type TLStateNodeConstructor,
} from 'tldraw';
import { cutSegments } from './forest';
import { snapPointToWall, toWallGrid } from './geometry';
import { quietly } from './helper-shapes';
import { hooksOf } from './shape-hooks';
import { isWall, type WallShape, wallOnPage } from './wall';
import {
  type FloorPlannerMark,
  getFloorPlannerMarks,
  markKey,
  setFloorPlannerMarks,
} from './wall-style';

/** Walls are cut segment by segment; the sheet and the legend stay; of groups, what is in them. */
const notByPath = ['group', 'wall', 'grid', 'legend'];

class EraserIdleState extends StateNode {
  static override id = 'idle';

  override onEnter(): void {
    this.editor.setCursor({ type: 'cross', rotation: 0 });
  }

  override onPointerDown(event: object): void {
    this.parent.transition('erasing', event);
  }
}

/** What the finger passes over turns faint, and goes when it lifts. */
export class WallEraserState extends StateNode {
  static override id = 'erasing';

  private scribble = '';

  override onEnter(): void {
    setFloorPlannerMarks({});
    this.scribble = this.editor.scribbles.addScribble({
      color: 'muted-1',
      opacity: 0.7,
      size: 4,
      delay: 500,
      shrink: 0.05,
      taper: true,
    }).id;
  }

  override onExit(): void {
    this.editor.scribbles.stop(this.scribble);
    setFloorPlannerMarks({});
    this.editor.setErasingShapes([]);
  }

  override onPointerMove(): void {
    const { editor } = this;
    const { currentPagePoint } = editor.inputs;
    editor.scribbles.addPoint(this.scribble, currentPagePoint.x, currentPagePoint.y);
    const hit = editor.getShapeAtPoint(currentPagePoint, {
      hitInside: true,
      margin: editor.options.hitTestMargin / editor.getZoomLevel(),
    });
    if (isWall(hit)) this.markSegment(hit);
    else this.markCrossedShapes();
  }

  private markSegment({ id }: WallShape): void {
    const { editor } = this;
    const wall = wallOnPage(editor, id);
    const place = wall && snapPointToWall(wall, toWallGrid(editor.inputs.currentPagePoint), 8);
    if (!place) return;
    const { indexBefore: beforeIndex, indexAfter: afterIndex } = place;
    const marks = getFloorPlannerMarks();
    const key = markKey(id, beforeIndex, afterIndex);
    if (key in marks) return;
    setFloorPlannerMarks({ ...marks, [key]: { beforeIndex, afterIndex, shapeId: id } });
    const props = { forceRerender: Math.random() };
    quietly(editor, () => editor.updateShape<WallShape>({ id, type: 'wall', props }));
  }

  private markCrossedShapes(): void {
    const { editor } = this;
    const erasing = new Set(editor.getErasingShapeIds());
    for (const id of crossedShapes(editor)) erasing.add(id);
    editor.setErasingShapes([...erasing]);
  }

  override onPointerUp(): void {
    this.erase();
  }

  override onComplete(): void {
    this.erase();
  }

  /** All that one stroke erases comes back with one undo. */
  private erase(): void {
    const { editor } = this;
    const erasing = editor.getErasingShapes();
    const marks = Object.values(getFloorPlannerMarks());
    if (erasing.length || marks.length) {
      editor.run(() => {
        editor.markHistoryStoppingPoint('erasing shape');
        editor.deleteShapes(erasing);
        for (const shape of erasing) {
          if (!editor.getShape(shape.id)) hooksOf(editor, shape).onDelete?.(shape);
        }
        for (const wall of new Set(marks.map(({ shapeId }) => shapeId))) {
          cutWall(
            editor,
            wall,
            marks.filter(({ shapeId }) => shapeId === wall),
          );
        }
        dropEmptyWalls(editor);
      });
    }
    this.parent.transition('idle');
  }

  override onCancel(): void {
    this.parent.transition('idle');
  }

  override onInterrupt(): void {
    this.parent.transition('idle');
  }
}

function cutWall(editor: Editor, id: TLShapeId, cuts: FloorPlannerMark[]): void {
  const wall = editor.getShape(id);
  if (!isWall(wall)) return;
  const { props, proxies } = cutSegments(wall.props, cuts);
  editor.deleteShapes(proxies);
  editor.updateShape<WallShape>({ id, type: 'wall', props });
}

function dropEmptyWalls(editor: Editor): void {
  const isEmpty = (id: TLShapeId): boolean => {
    const wall = editor.getShape(id);
    return isWall(wall) && Object.keys(wall.props.points).length === 0;
  };
  editor.deleteShapes(editor.getSelectedShapeIds().filter(isEmpty));
}

/** The shapes that the pointer's last move has crossed; a group for what is in it. */
function* crossedShapes(editor: Editor): Generator<TLShapeId> {
  const { currentPagePoint, previousPagePoint } = editor.inputs;
  const margin = 4 / editor.getZoomLevel();
  for (const shape of editor.getCurrentPageShapes()) {
    if (notByPath.includes(shape.type)) continue;
    const mask = editor.getShapeMask(shape);
    if (mask && !pointInPolygon(currentPagePoint, mask)) continue;
    const geometry = editor.getShapeGeometry(shape);
    const from = editor.getPointInShapeSpace(shape, previousPagePoint);
    const to = editor.getPointInShapeSpace(shape, currentPagePoint);
    const { minX, minY, maxX, maxY } = geometry.bounds;
    const isBeside =
      minX - margin > Math.max(from.x, to.x) ||
      minY - margin > Math.max(from.y, to.y) ||
      maxX + margin < Math.min(from.x, to.x) ||
      maxY + margin < Math.min(from.y, to.y);
    if (!isBeside && geometry.hitTestLineSegment(from, to, margin)) {
      yield editor.getOutermostSelectableShape(shape).id;
    }
  }
}

const children = (): TLStateNodeConstructor[] => [EraserIdleState, WallEraserState];

export class FloorPlannerEraserTool extends StateNode {
  static override id = 'eraser-tool';
  static override initial = 'idle';
  static override children = children;
}

/** The same eraser among the tools for everything. */
export class SketchEraserTool extends StateNode {
  static override id = 'eraser-tool';
  static override initial = 'idle';
  static override children = children;
}
