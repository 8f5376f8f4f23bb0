/*
 * Lets one stroke of the pointer mark wall segments and other shapes, and deletes them together
 * when it ends. Each move feeds two stores: segments go into the shared floor planner marks, keyed
 * by wall and end points, and other shapes into the editor's erasing ids. Lifting the pointer or
 * completing reads both, deletes the shapes and then cuts the marked walls; cancelling or
 * interrupting skips that. Leaving the erasing state empties both stores, so `erase` has to read
 * them before it goes back to idle.
 */
import {
  type Editor,
  type IndexKey,
  intersectLineSegmentLineSegment,
  pointInPolygon,
  StateNode,
  type TLShapeId,
  type TLStateNodeConstructor,
} from 'tldraw';
import { cutSegments } from './forest';
import {
  between,
  distance,
  type Segment,
  snapPointToWall,
  toWallGrid,
  wallSegments,
} from './geometry';
import { quietly } from './helper-shapes';
import { isWall, segmentKey, type WallShape, wallOnPage } from './wall';
import {
  type FloorPlannerMark,
  getFloorPlannerMarks,
  markKey,
  setFloorPlannerMarks,
} from './wall-style';

/**
 * Shapes that don't go as a whole when the path crosses them: walls are cut segment by segment, the
 * sheet and the legend stay, and in groups the shapes inside count.
 */
const notByPath = ['group', 'wall', 'grid', 'legend'];

class EraserIdleState extends StateNode {
  static override id = 'idle';

  override onEnter(): void {
    this.editor.setCursor({ type: 'cross', rotation: 0 });
  }

  /**
   * The press marks nothing by itself; marking begins with the first move in the next state.
   */
  override onPointerDown(event: object): void {
    this.parent.transition('erasing', event);
  }
}

/** What the finger passes over turns faint, and goes when it lifts. */
export class WallEraserState extends StateNode {
  static override id = 'erasing';

  private scribble = '';

  override onEnter(): void {
    // The marks live outside this state, so a stroke clears them first; otherwise `erase` would
    // also cut segments that were marked before it.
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
    this.markTouchedSegment();
    for (const { wall, first, second } of crossedSegments(editor)) {
      this.mark(wall, first.id, second.id);
    }
    // Each move tests only the stretch since the previous point, so earlier hits are joined in;
    // without them a shape would drop out once the pointer had passed it.
    editor.setErasingShapes([
      ...new Set([...editor.getErasingShapeIds(), ...crossedShapes(editor)]),
    ]);
  }

  /** A finger may go along a wall without crossing it. */
  private markTouchedSegment(): void {
    const { editor } = this;
    const { currentPagePoint } = editor.inputs;
    const hit = editor.getShapeAtPoint(currentPagePoint, {
      hitInside: true,
      margin: editor.options.hitTestMargin / editor.getZoomLevel(),
    });
    const wall = isWall(hit) && wallOnPage(editor, hit.id);
    // The pointer is rounded to the grid first: 21, 9 is looked up as 16, 16, which hits a wall
    // along y = 16 but not one along y = 0, as the distance must stay below 8.
    const place = wall && snapPointToWall(wall, toWallGrid(currentPagePoint), 8);
    if (place) this.mark(wall.id, place.indexBefore, place.indexAfter);
  }

  private mark(shapeId: TLShapeId, beforeIndex: IndexKey, afterIndex: IndexKey): void {
    const marks = getFloorPlannerMarks();
    const key = markKey(shapeId, beforeIndex, afterIndex);
    // A segment counts once per stroke, and its wall is not updated again while the pointer
    // lingers on it.
    if (key in marks) return;
    setFloorPlannerMarks({ ...marks, [key]: { beforeIndex, afterIndex, shapeId } });
    // The marks are no part of the wall's record, so a random prop value changes the record though
    // no point has moved.
    const wall = { id: shapeId, type: 'wall', props: { forceRerender: Math.random() } } as const;
    quietly(this.editor, () => this.editor.updateShape<WallShape>(wall));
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
    const erasing = editor.getErasingShapeIds();
    const marks = Object.values(getFloorPlannerMarks());
    // A stroke that hit nothing sets no stopping point, which would give undo a step without
    // effect.
    if (erasing.length || marks.length) {
      editor.run(() => {
        editor.markHistoryStoppingPoint('erasing shape');
        editor.deleteShapes(erasing);
        // All cuts of one wall go into a single call: three marks on two walls make two calls.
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

/**
 * The wall is read again by its id, as it may have gone just before with an erased group. The
 * doors and windows on cut segments have shapes of their own, which `cutSegments` names in
 * `proxies`.
 */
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

/** The segments that the pointer's last move has crossed, but for the gaps of doors and windows. */
function* crossedSegments(editor: Editor): Generator<Segment & { wall: TLShapeId }> {
  const { currentPagePoint, previousPagePoint } = editor.inputs;
  for (const wall of editor.getCurrentPageShapes()) {
    if (!isWall(wall) || editor.isShapeOrAncestorLocked(wall)) continue;
    // Wall points are kept in the wall's own space, so the path is brought there before the two
    // are compared.
    const from = editor.getPointInShapeSpace(wall, previousPagePoint);
    const to = editor.getPointInShapeSpace(wall, currentPagePoint);
    for (const { first, second } of wallSegments(wall.props)) {
      const crossing = intersectLineSegmentLineSegment(from, to, first, second);
      // A gap reaches half of `size` to each side of its centre. On a segment 400 long, a door at
      // 0.25 with size 80 has its centre at 100: a crossing at 130 falls in the gap, one at 150
      // cuts.
      const inGap = Object.values(
        wall.props.decorations[segmentKey(first.id, second.id)] ?? {},
      ).some(
        ({ lerp, size }) => crossing && distance(between(first, second, lerp), crossing) < size / 2,
      );
      if (crossing && !inGap) yield { wall: wall.id, first, second };
    }
  }
}

/** The shapes that the pointer's last move has crossed; a group for what is in it. */
function* crossedShapes(editor: Editor): Generator<TLShapeId> {
  const { currentPagePoint, previousPagePoint } = editor.inputs;
  const margin = 4 / editor.getZoomLevel();
  for (const shape of editor.getCurrentPageShapes()) {
    if (notByPath.includes(shape.type)) continue;
    const mask = editor.getShapeMask(shape);
    // Only the part of a shape inside its mask can be hit; the mask is in page space, hence the
    // page point.
    if (mask && !pointInPolygon(currentPagePoint, mask)) continue;
    const geometry = editor.getShapeGeometry(shape);
    const from = editor.getPointInShapeSpace(shape, previousPagePoint);
    const to = editor.getPointInShapeSpace(shape, currentPagePoint);
    const { minX, minY, maxX, maxY } = geometry.bounds;
    // A cheap test on the bounds spares the exact one. With minX 100 and a margin of 4, a path
    // that gets no further than x = 95 is beside the shape.
    const isBeside =
      minX - margin > Math.max(from.x, to.x) ||
      minY - margin > Math.max(from.y, to.y) ||
      maxX + margin < Math.min(from.x, to.x) ||
      maxY + margin < Math.min(from.y, to.y);
    if (!isBeside && geometry.hitTestLineSegment(from, to, margin)) {
      // Several shapes of one group yield the same id; the set in `onPointerMove` drops the
      // repeats.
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

/** The same eraser, outside the floor planner. */
export class SketchEraserTool extends StateNode {
  static override id = 'eraser-tool';
  static override initial = 'idle';
  static override children = children;
}
