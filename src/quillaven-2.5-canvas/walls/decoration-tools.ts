/*
 * Two tools that put doors and windows on walls, each a small state machine with the states idle
 * and drawing. Idle waits for a press on a wall and hands that wall to drawing, where a preview
 * box follows the pointer and every release adds a decoration. The tool stays in drawing, so
 * several can be placed on the same wall, until a double click or the loss of the wall leads back
 * to idle. What doors and windows do differently is left to the abstract members of the placing
 * state.
 */
import {
  StateNode,
  type TLClickEventInfo,
  type TLGeoShape,
  type TLPointerEventInfo,
  type TLShapeId,
  type TLStateNodeConstructor,
} from 'tldraw';
import {
  lerpOnSegment,
  openDoorFlipMenu,
  placeDoorDecoration,
  placeWindowDecoration,
} from './decorations';
import { directionTo, type Point, type Spot, segmentDirection, spotOnWall } from './geometry';
import { legibleScale, previewBoxId, quietly } from './helper-shapes';
import {
  DECORATION_SIZE,
  segmentKey,
  type WallPoints,
  type WallShape,
  wallAt,
  wallOnPage,
} from './wall';

/**
 * Travels as the info of the transitions: whoever starts the tool may fill it in, and idle passes
 * it on to drawing, which keeps it until it is entered again.
 */
interface Entry {
  shapeId?: TLShapeId;
  size?: number;
  flipH?: boolean;
  flipV?: boolean;
  /** Told of everything that is placed. */
  callBack?(event: TLPointerEventInfo, wall: TLShapeId, placed: TLShapeId): void;
  /** Called in place of it when a second finger ends the drag. */
  putBack?(): void;
}

/** Waits for the wall that is to get a door or window. */
abstract class ChoosingWallState extends StateNode {
  static override id = 'idle';

  override onEnter(info: Entry): void {
    this.editor.setCursor({ type: 'cross', rotation: 0 });
    // A caller that already knows the wall skips the choosing. If that wall no longer exists, the
    // state waits for a press like any other time.
    if (info.shapeId && this.editor.getShape(info.shapeId)) this.place(info.shapeId, info);
  }

  private place(wall: TLShapeId, info: object): void {
    this.editor.setHoveredShape(wall);
    this.editor.setHintingShapes([]);
    // The id comes last, so the chosen wall replaces any shapeId in the info. The press that chose
    // it is still down, and its release places the first decoration.
    this.parent.transition('drawing', { ...info, shapeId: wall });
  }

  override onPointerMove(): void {
    const wall = wallAt(this.editor, this.editor.inputs.currentPagePoint);
    this.editor.setHintingShapes(wall ? [wall.id] : []);
  }

  override onPointerDown(event: TLPointerEventInfo): void {
    const wall = wallAt(this.editor, this.editor.inputs.currentPagePoint);
    if (wall) this.place(wall.id, event);
  }
}

/** Every release places one on the wall's nearest segment; a box shows where. */
abstract class PlacingOnWallState extends StateNode {
  static override id = 'drawing';

  protected entry: Entry = {};
  protected size = DECORATION_SIZE;
  /**
   * Set when a second finger comes down and cleared by the next press. Until then moves and
   * releases do nothing, so lifting the fingers places nothing.
   */
  private isInterrupted = false;

  protected abstract readonly undoName: string;
  /** The box's height for its width of 1. */
  protected abstract readonly boxShape: number;
  protected abstract readonly isBoxHiddenAtFirst: boolean;
  /** How far the pointer's place is moved before it is projected on the wall. */
  protected abstract readonly shift: number;

  /** The middle of the box, on the page. */
  protected abstract boxCentre(spot: Spot): Point;

  /** Adds it to the wall and gives the id of its proxy. */
  protected abstract place(spot: Spot, segment: string, key: string): TLShapeId;

  /**
   * Makes one box under a fixed id, which lasts as long as the state: later steps only move it or
   * change its opacity, and onExit deletes it.
   */
  override onEnter(info: Entry): void {
    this.entry = info;
    this.size = info.size ?? DECORATION_SIZE;
    this.isInterrupted = false;
    const { x, y } = this.editor.inputs.currentPagePoint;
    quietly(this.editor, () =>
      this.editor.createShape<TLGeoShape>({
        id: previewBoxId,
        type: 'geo',
        x,
        y,
        opacity: this.isBoxHiddenAtFirst ? 0 : 1,
        props: {
          geo: 'rectangle',
          w: this.size,
          h: this.size * this.boxShape,
          size: 's',
          dash: 'solid',
          scale: legibleScale(this.editor),
        },
      }),
    );
  }

  override onExit(): void {
    quietly(this.editor, () => this.editor.deleteShape(previewBoxId));
  }

  /**
   * Read from the editor at each use, since every placement gives the wall new props and an undo
   * can remove it.
   */
  private get wall(): WallShape | undefined {
    return this.entry.shapeId && wallOnPage(this.editor, this.entry.shapeId);
  }

  private spot(shift = 0): Spot | undefined {
    return this.wall && spotOnWall(this.wall, this.editor.inputs.currentPagePoint, shift);
  }

  /**
   * A shape's x and y are its corner, so half the box is taken off the centre. A window of 64
   * centred at 200, 304 has a box of 64 by 32 that starts at 168, 288.
   */
  private preview(): void {
    const spot = this.spot();
    if (!spot) return;
    const { x, y } = this.boxCentre(spot);
    quietly(this.editor, () =>
      this.editor.updateShape<TLGeoShape>({
        id: previewBoxId,
        type: 'geo',
        opacity: 1,
        x: x - this.size / 2,
        y: y - (this.size * this.boxShape) / 2,
      }),
    );
  }

  override onPointerDown(event: TLPointerEventInfo): void {
    this.isInterrupted = false;
    if (this.wall) {
      this.preview();
      return;
    }
    // The wall has been undone, or people have turned to another page.
    this.parent.transition('idle');
    // After the transition the current state is idle, which gets the same press, so one tap is
    // enough to go on with another wall.
    this.parent.getCurrent()?.onPointerDown?.(event);
  }

  override onPointerMove(): void {
    if (this.editor.inputs.isDragging && !this.isInterrupted) this.preview();
  }

  override onPointerUp(event: TLPointerEventInfo): void {
    if (this.isInterrupted) return;
    const { editor } = this;
    // The box is hidden, not deleted, because the next press shows it again.
    quietly(this.editor, () => editor.updateShape({ id: previewBoxId, type: 'geo', opacity: 0 }));
    const spot = this.spot(this.shift);
    if (!spot) return;
    const key = crypto.randomUUID();
    const segment = segmentKey(spot.first.id, spot.second.id);
    // The mark has to come before the placing, so that one undo takes back this decoration and
    // leaves earlier ones.
    editor.markHistoryStoppingPoint(this.undoName);
    const proxy = this.place(spot, segment, key);
    this.entry.callBack?.(event, spot.wall.id, proxy);
  }

  override onDoubleClick({ phase }: TLClickEventInfo): void {
    // The settle phase comes once the click is over, and by then people may already be placing on
    // another wall.
    if (phase !== 'settle') this.parent.transition('idle');
  }

  /** A second finger is down: people move the page, and place nothing. */
  override onInterrupt(): void {
    this.isInterrupted = true;
    quietly(this.editor, () =>
      this.editor.updateShape({ id: previewBoxId, type: 'geo', opacity: 0 }),
    );
    this.entry.putBack?.();
  }
}

/** Half a size from the place on the wall, towards larger x or y. */
function anchorOf({ place, first, second }: Spot, reach: number): Point {
  const along = directionTo(first, second);
  // On a segment from x 400 to x 0, `along` is -1, 0 and the reach is turned round as well. A
  // place at x 200 with a reach of 32 therefore gives 232, as it would on the same wall drawn the
  // other way.
  const isBack = ['up', 'left'].includes(segmentDirection(first, second));
  const way = isBack ? -reach : reach;
  return { x: place.x + along.x * way, y: place.y + along.y * way };
}

/**
 * lerpOnSegment looks up both ends by the indexBefore and indexAfter of the place, so the points
 * are keyed by id.
 */
const pointsOf = ({ first, second }: Spot): WallPoints => ({
  [first.id]: first,
  [second.id]: second,
});

class DoorIdleState extends ChoosingWallState {}

class DoorPlacingState extends PlacingOnWallState {
  protected readonly undoName = 'place door';
  protected readonly boxShape = 1;
  protected readonly isBoxHiddenAtFirst = true;
  protected readonly shift = 0;

  protected boxCentre({ wall, place }: Spot): Point {
    return { x: wall.x + place.x, y: wall.y + place.y };
  }

  protected place(spot: Spot, segment: string, key: string): TLShapeId {
    const { editor, size, entry } = this;
    const { wall, place } = spot;
    const anchor = anchorOf(spot, size / 2);
    const lerp = lerpOnSegment(pointsOf(spot), place, anchor, wall, size);
    const { flipH, flipV } = entry;
    const door = { wall, segment, key, lerp, size, anchor, flipH, flipV };
    const proxy = placeDoorDecoration(editor, door);
    // Comes after the placing, since the buttons find the door by its segment and key at the time
    // they are pressed.
    openDoorFlipMenu(editor, editor.inputs, wall.id, segment, key);
    return proxy;
  }
}

class WindowIdleState extends ChoosingWallState {}

class WindowPlacingState extends PlacingOnWallState {
  protected readonly undoName = 'place window';
  protected readonly boxShape = 1 / 2;
  protected readonly isBoxHiddenAtFirst = false;
  protected readonly shift = DECORATION_SIZE / 2;

  protected boxCentre({ beside }: Spot): Point {
    return beside;
  }

  protected place(spot: Spot, segment: string, key: string): TLShapeId {
    const { wall, place } = spot;
    const anchor = anchorOf(spot, this.shift);
    // With size 0 nothing is taken off the anchor, unlike for a door, where half the size is.
    const lerp = lerpOnSegment(pointsOf(spot), place, anchor, wall, 0);
    return placeWindowDecoration(this.editor, { wall, segment, key, lerp, size: this.size });
  }
}

export class DoorTool extends StateNode {
  static override id = 'door-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [DoorIdleState, DoorPlacingState];

  /**
   * Idle can be left while the pointer is over a wall, and its hint would otherwise stay on.
   */
  override onExit(): void {
    this.editor.setHintingShapes([]);
  }
}

export class WindowTool extends StateNode {
  static override id = 'window-tool';
  static override initial = 'idle';
  static override children = (): TLStateNodeConstructor[] => [WindowIdleState, WindowPlacingState];

  /**
   * As with doors, a wall that was hinted while choosing must not stay marked under the next tool.
   */
  override onExit(): void {
    this.editor.setHintingShapes([]);
  }
}
