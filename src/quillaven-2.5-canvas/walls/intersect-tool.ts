/*
 * Turns a stroke over a wall into a new point on it, from which drawing goes on. A press leads
 * from the idle state to the drawing state, where each move that finds a place on a wall stores it
 * as the pending split. Lifting the finger carries out the last one stored, moves the shapes
 * attached to the wall in the same undo step, and hands over to the wall tool with the new point
 * active. The scribble and the dot are only aids, and leaving the state removes them.
 */
import {
  createShapeId,
  type IndexKey,
  StateNode,
  type TLGeoShape,
  type TLShapeId,
  type TLStateNodeConstructor,
} from 'tldraw';
import type { ProxyShape } from './decorations';
import { splitSegment } from './forest';
import { type Point, spotOnWall } from './geometry';
import { legibleScale, quietly } from './helper-shapes';
import { isWall, type WallShape, wallAt, wallOnPage } from './wall';
import { activeHandleAtom, takeWallStyle, wallStyleAtom } from './wall-style';

const MARKER_SIZE = 16;

/**
 * `x` and `y` count from the wall's own origin, as its points do, and not from that of the page.
 * `metaShapeId` is the id of the dot.
 */
interface Split extends Point {
  metaShapeId: TLShapeId;
  wallShapeId: TLShapeId;
  pointA: IndexKey;
  pointB: IndexKey;
}

/** Splits a segment, so that a new wall can begin in the middle of another. */
export class IntersectTool extends StateNode {
  static override id = 'intersect-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [
    IntersectIdleState,
    WallIntersectState,
  ];
}

class IntersectIdleState extends StateNode {
  static override id = 'idle';

  override onEnter(): void {
    this.editor.setCursor({ type: 'cross', rotation: 0 });
  }

  override onPointerDown(event: object): void {
    this.parent.transition('drawing', event);
  }
}

/** A dot shows where the wall under the finger will be split. */
export class WallIntersectState extends StateNode {
  static override id = 'drawing';

  /**
   * Undefined until a move has found a wall, so a press that never moves splits nothing.
   */
  private split: Split | undefined;
  private scribble: string | undefined;

  override onEnter(): void {
    this.split = undefined;
    this.scribble = this.editor.scribbles.addScribble({
      color: 'laser',
      opacity: 0.7,
      size: 4,
      delay: 1000,
      shrink: 0.05,
      taper: true,
    }).id;
  }

  /**
   * Runs however the state is left, by a split, an interruption or a change of tool, so neither
   * aid outlives it.
   */
  override onExit(): void {
    this.dropMarker();
    this.clearScribbles();
  }

  private clearScribbles(): void {
    if (!this.scribble) return;
    this.editor.scribbles.stop(this.scribble);
    this.editor.scribbles.reset();
    this.scribble = undefined;
  }

  /**
   * The scribble trails the pointer only until the first wall is met. Moving off the wall again
   * keeps the last split, so lifting beside it still splits at the last place found.
   */
  override onPointerMove(): void {
    const { editor } = this;
    const { x, y } = editor.inputs.currentPagePoint;
    if (this.scribble) editor.scribbles.addPoint(this.scribble, x, y);
    const hit = wallAt(editor, { x, y });
    const wall = hit && wallOnPage(editor, hit.id);
    if (!wall) return;
    this.clearScribbles();
    const place = spotOnWall(wall, { x, y })?.place;
    if (!place) return;
    activeHandleAtom.set({ shapeId: wall.id, handleId: place.indexBefore });
    // The id of the dot is kept from move to move, so one dot travels along instead of a new one
    // for each move.
    this.split = {
      metaShapeId: this.split?.metaShapeId ?? createShapeId(),
      wallShapeId: wall.id,
      pointA: place.indexBefore,
      pointB: place.indexAfter,
      x: place.x,
      y: place.y,
    };
    // The wall's place is added to get to the page: a wall at 100 and a split at 40 put the centre
    // at 140, and the left edge of the dot at 132.
    this.showMarker(this.split.metaShapeId, { x: wall.x + place.x, y: wall.y + place.y });
  }

  private showMarker(id: TLShapeId, centre: Point): void {
    const place = { x: centre.x - MARKER_SIZE / 2, y: centre.y - MARKER_SIZE / 2 };
    quietly(this.editor, () => {
      if (this.editor.getShape(id)) {
        this.editor.updateShape({ id, type: 'geo', ...place });
        return;
      }
      const props = {
        geo: 'ellipse',
        w: MARKER_SIZE,
        h: MARKER_SIZE,
        size: 's',
        fill: 'solid',
        color: 'red',
        scale: legibleScale(this.editor),
      } as const;
      this.editor.createShape<TLGeoShape>({ id, type: 'geo', ...place, props });
    });
  }

  private dropMarker(): void {
    const { split } = this;
    if (split) quietly(this.editor, () => this.editor.deleteShape(split.metaShapeId));
    this.split = undefined;
  }

  override onPointerUp(): void {
    const { editor, split } = this;
    // `dropMarker` clears `this.split`, which is why the split was read into a local first.
    this.dropMarker();
    const wall = split && editor.getShape(split.wallShapeId);
    if (!isWall(wall) || !split) return;
    const first = wall.props.points[split.pointA];
    if (!first) return;
    // Has to come before `wallStyleAtom` is read, so that the new point looks like the segment it
    // divides.
    takeWallStyle(first);
    const done = splitSegment(wall.props, [split.pointA, split.pointB], split, wallStyleAtom.get());
    if (!done) return;
    // One mark ahead of both updates: a single undo takes back the split and the new targets of
    // the attached shapes together.
    editor.markHistoryStoppingPoint('intersection.');
    editor.updateShape<WallShape>({ id: wall.id, type: 'wall', props: done.props });
    editor.updateShapes<ProxyShape>(
      [...done.moved].map(([id, targetIndex]) => ({
        id,
        type: 'floor-planner-meta',
        props: { targetIndex },
      })),
    );
    // The next press there adds a point after the one just made, because it arrives as the active
    // handle.
    editor.setCurrentTool('floor-planner.wall-tool.drawing', {
      shapeId: wall.id,
      activeHandleId: done.key,
    });
  }

  /**
   * Nothing is split; `onExit` takes the dot away.
   */
  override onInterrupt(): void {
    this.parent.transition('idle');
  }
}
