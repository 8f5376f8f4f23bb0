/*
 * Draws walls point by point. A press adds a point or picks an existing one, moves drag the active
 * point, and lifting ends the drag; the state stays in place for the next press. The active point
 * lives in `activeHandleAtom`, which the handles and the style buttons read too, while `way`
 * remembers the points to fall back on. A reaction on the wall's points keeps the two in step when
 * undo removes some. A press that adds a point sets its history mark before changing anything, so
 * that an interruption can roll it back.
 */
import {
  createShapeId,
  type IndexKey,
  react,
  StateNode,
  type TLClickEventInfo,
  type TLPointerEventInfo,
  type TLShapeId,
  unsafe__withoutCapture,
} from 'tldraw';
import { addPoint, cutLoose } from './forest';
import { type Point, toWallGrid } from './geometry';
import { LengthLabel } from './length-label';
import { type WallPoint, type WallShape, wallOnPage } from './wall';
import { activeHandleAtom, isBendingAtom, takeWallStyle, wallStyleAtom } from './wall-style';

/**
 * The intersect tool passes both, to go on from the point it made. Without a `shapeId` that leads
 * to a shape, a new wall is begun.
 */
export interface DrawingEntry {
  shapeId?: TLShapeId;
  activeHandleId?: IndexKey;
}

/**
 * Every press adds a point after the active one, or begins a chain when there is none. The point
 * follows the finger until it lifts.
 */
export class WallDrawingState extends StateNode {
  static override id = 'drawing';

  private shapeId!: TLShapeId;
  /**
   * Set only for a wall begun here; each later mark of that wall gets the same name.
   */
  private undoName: string | undefined;
  /**
   * The point that a press has just let go. A drag that follows takes it up again.
   */
  private previousActive: IndexKey | null = null;
  /** The active point and those before it, the last one first: undoing goes back along them. */
  private way: IndexKey[] = [];
  /** What the finger that is down has begun: where undoing it stops, and the way before. */
  private press: { mark: string; way: IndexKey[] } | undefined;
  /**
   * Holds from the second finger until the next press, so the rest of the gesture moves no point.
   */
  private isInterrupted = false;
  private readonly label = new LengthLabel(this.editor);
  private stopFollowing: (() => void) | undefined;

  override onEnter({ shapeId, activeHandleId }: DrawingEntry): void {
    const { editor } = this;
    this.previousActive = null;
    this.press = undefined;
    this.isInterrupted = false;
    this.undoName = undefined;
    if (shapeId && editor.getShape(shapeId)) {
      this.shapeId = shapeId;
      editor.select(shapeId);
      this.activate(activeHandleId ?? null);
    } else {
      this.beginWall();
    }
    editor.setHoveredShape(this.shapeId);
    // Runs at once and again whenever the wall's points change, so it has to come after the wall
    // and the active point are set.
    this.stopFollowing = react('active wall point', () => this.followUndo());
  }

  override onExit(): void {
    this.stopFollowing?.();
    this.endDrag();
  }

  /**
   * Also called where no drag is under way; both steps do no harm then.
   */
  private endDrag(): void {
    isBendingAtom.set(false);
    this.label.remove();
  }

  private beginWall(): void {
    const { editor } = this;
    const id = createShapeId();
    this.shapeId = id;
    this.undoName = `creating:${id}`;
    // The mark comes before the shape is created, so going back to it removes the whole wall.
    // There is no way before the first point.
    this.press = { mark: editor.markHistoryStoppingPoint(this.undoName), way: [] };
    const key = 'a1' as IndexKey;
    const start: WallPoint = {
      id: key,
      index: key,
      x: 0,
      y: 0,
      wallType: 'wall',
      before: null,
      next: [],
      ...wallStyleAtom.get(),
    };
    editor.createShape<WallShape>({
      id,
      type: 'wall',
      ...toWallGrid(editor.inputs.originPagePoint),
      props: { points: { [key]: start } },
    });
    editor.select(id);
    this.activate(key);
  }

  private get wall(): WallShape | undefined {
    return wallOnPage(this.editor, this.shapeId);
  }

  private get active(): IndexKey | null {
    return activeHandleAtom.get().handleId;
  }

  /**
   * Walks the `before` links of the stored points, so a new point must be in the wall before it is
   * activated. In a chain a1, a2, a3, activating a3 gives the way a3, a2, a1; null gives an empty
   * one.
   */
  private activate(key: IndexKey | null): void {
    const points = this.wall?.props.points ?? {};
    this.way = [];
    for (let at = key; at; at = points[at]?.before ?? null) this.way.push(at);
    activeHandleAtom.set({ shapeId: this.shapeId, handleId: key });
  }

  /** When the active point has been undone, people go on from the one before it. */
  private followUndo(): void {
    const points = this.wall?.props.points;
    // The first point of the way that still exists: with a3 undone, a2 becomes active. If none is
    // left the next press begins a new chain.
    const handleId = this.way.find((key) => points?.[key]) ?? null;
    // Read without capture, so that the reaction depends on the wall and isn't set off by changes
    // of the active handle, its own included.
    if (handleId === unsafe__withoutCapture(() => this.active)) return;
    activeHandleAtom.set({ shapeId: this.shapeId, handleId });
  }

  override onPointerDown(info: TLPointerEventInfo): void {
    this.isInterrupted = false;
    if (!this.wall) {
      this.beginAnew(info);
    } else if (info.target === 'handle' && info.shape.id === this.shapeId) {
      this.pickHandle(info.handle.id as IndexKey);
    } else {
      this.addWall(this.active);
    }
  }

  /** The wall has been undone, or people have turned to another page. */
  private beginAnew(info: TLPointerEventInfo): void {
    // The same press is handed on to the idle state, so people needn't press twice.
    this.parent.transition('idle');
    this.parent.getCurrent()?.onPointerDown?.(info);
  }

  /**
   * Pressing the active point lets it go, and the next press elsewhere begins a separate chain in
   * the same wall. Pressing another point makes it active and takes over its style for what
   * follows.
   */
  private pickHandle(key: IndexKey): void {
    const point = this.wall?.props.points[key];
    if (key === this.active) {
      this.previousActive = key;
      this.activate(null);
    } else if (point) {
      takeWallStyle(point);
      this.activate(key);
    }
  }

  addWall(from: IndexKey | null): void {
    const { editor, wall } = this;
    if (!wall) return;
    // Kept from before the change: `onInterrupt` needs both the mark and the old way to undo this
    // press.
    this.press = { mark: editor.markHistoryStoppingPoint(this.undoName), way: this.way };
    const { props, key } = addPoint(wall.props, from, this.pointerOnWall(), wallStyleAtom.get());
    editor.updateShape<WallShape>({ id: wall.id, type: 'wall', props });
    if (editor.getOnlySelectedShapeId() !== wall.id) editor.select(wall.id);
    // Only now, as the way is read from the points just stored.
    this.activate(key);
  }

  private pointerOnWall(): Point {
    return toWallGrid(
      this.editor.getPointInShapeSpace(this.shapeId, this.editor.inputs.currentPagePoint),
    );
  }

  override onPointerMove(): void {
    const { editor } = this;
    const { isDragging, isPanning } = editor.inputs;
    if (!isDragging || isPanning || this.isInterrupted || !this.wall) return;
    // The press on the active handle let it go, but a drag shows that people meant to move it.
    if (!this.active) this.activate(this.previousActive);
    if (!this.active) return;
    isBendingAtom.set(true);
    this.showLength();
    this.moveActivePoint();
  }

  private moveActivePoint(): void {
    const { editor, wall, active } = this;
    const point = active && wall?.props.points[active];
    if (!point) return;
    const { x, y } = this.pointerOnWall();
    // Nothing is written while the place stays the same after `toWallGrid`, which spares the wall
    // needless updates.
    if (point.x === x && point.y === y) return;
    // The other points are carried over as they are. No mark is set, so dragging a point that this
    // press added is undone together with adding it.
    const points = { ...wall?.props.points, [active]: { ...point, x, y } };
    editor.updateShape<WallShape>({ id: this.shapeId, type: 'wall', props: { points } });
  }

  /**
   * Points count from the wall's origin and the label needs the page: a point at 60 in a wall at
   * 100 is at 160. The first point of a chain has none before it, so no length is written.
   */
  private showLength(): void {
    const { wall } = this;
    const points = wall?.props.points ?? {};
    const active = points[this.active ?? ''];
    const before = points[active?.before ?? ''];
    const onPage = (point: WallPoint | undefined): Point | undefined =>
      wall && point && { x: point.x + wall.x, y: point.y + wall.y };
    this.label.show(onPage(before), onPage(active));
  }

  override onPointerUp(): void {
    // From here on the point stands, and a later interruption no longer takes it back.
    this.press = undefined;
    this.endDrag();
  }

  override onLongPress({ target }: TLPointerEventInfo): void {
    const { editor, wall, active } = this;
    const cut = target !== 'handle' && wall && active && cutLoose(wall.props, active);
    if (!cut) return;
    // The cut and the removal of the shapes that went with it share this mark, so one undo
    // restores both.
    editor.markHistoryStoppingPoint(this.undoName);
    editor.updateShape<WallShape>({ id: wall.id, type: 'wall', props: cut.props });
    editor.deleteShapes(cut.proxies);
    // The same point stays active, but its way is read anew from the wall as it is after the cut.
    this.activate(active);
  }

  /** The chain is finished: the next press begins another one. */
  override onDoubleClick({ phase }: TLClickEventInfo): void {
    if (phase !== 'settle') this.parent.transition('idle');
  }

  /** A second finger is down: people move the page, and meant no point. */
  override onInterrupt(): void {
    this.isInterrupted = true;
    this.endDrag();
    // Without an added point under the finger there is nothing to roll back.
    if (!this.press) return;
    const { mark, way } = this.press;
    this.press = undefined;
    this.editor.bailToMark(mark);
    // The reaction doesn't watch `way`, so the active point is looked up once more after the old
    // way is restored.
    this.way = way;
    this.followUndo();
    // The interrupted press had begun the wall itself, and going back to its mark removed it.
    if (!this.wall) this.parent.transition('idle');
  }
}
