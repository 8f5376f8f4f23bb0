/** Doors and windows: where they go on a wall, and the shape by which people take hold of each. */
import {
  createShapeId,
  type Editor,
  type TLBaseShape,
  type TLParentId,
  type TLShape,
  type TLShapeId,
  type VecLike,
} from 'tldraw';
import { contextMenuAtom } from './context-menu';
import { between, distance, type Point } from './geometry';
import {
  isWall,
  type SegmentDecorations,
  type WallDecoration,
  type WallPoint,
  type WallPoints,
  type WallShape,
} from './wall';

/** It draws nothing: its square is where its door or window can be tapped, dragged and resized. */
export type ProxyShape = TLBaseShape<
  'floor-planner-meta',
  {
    targetShapeId: string;
    /** The key of the segment. */
    targetIndex: string;
    targetDecorationIndex: string;
  }
>;

export const isProxy = (shape: TLShape | undefined): shape is ProxyShape =>
  shape?.type === 'floor-planner-meta';

/** The two ends of a segment, in the wall's own space. */
export function segmentEnds(
  { props }: WallShape,
  segment: string,
): [WallPoint, WallPoint] | undefined {
  const [first = '', second = ''] = segment.split('-');
  const [a, b] = [props.points[first], props.points[second]];
  return a && b && [a, b];
}

/** Puts a door or window into its wall, in place of the one under the same key. */
export function setDecoration(
  editor: Editor,
  wallId: TLShapeId,
  segment: string,
  key: string,
  decoration: WallDecoration,
): void {
  const wall = editor.getShape(wallId);
  if (!isWall(wall)) return;
  const group = { ...wall.props.decorations[segment], [key]: decoration };
  setGroup(editor, wall, segment, group);
}

/** Takes a door or window out of its wall and closes the gap. */
export function removeDecoration(
  editor: Editor,
  wall: WallShape,
  segment: string,
  key: string,
): void {
  const { [key]: _, ...group } = wall.props.decorations[segment] ?? {};
  setGroup(editor, wall, segment, group);
}

function setGroup(
  editor: Editor,
  wall: WallShape,
  segment: string,
  group: SegmentDecorations,
): void {
  const decorations = { ...wall.props.decorations, [segment]: group };
  editor.updateShape<WallShape>({ id: wall.id, type: 'wall', props: { decorations } });
}

/** How far along its segment a thing of this size stands whose far corner is at `place`. */
export function lerpOnSegment(
  points: WallPoints,
  { indexBefore, indexAfter }: { indexBefore: string; indexAfter: string },
  place: VecLike,
  wall: VecLike,
  size: number,
): number {
  const first = points[indexBefore] as WallPoint;
  const second = points[indexAfter] as WallPoint;
  const corner = { x: place.x + wall.x - size / 2, y: place.y + wall.y - size / 2 };
  return distance(first, corner) / distance(first, second);
}

interface Placement {
  wall: WallShape;
  /** The keys of the segment and, on it, of the door or window. */
  segment: string;
  key: string;
  lerp: number;
  size: number;
}

interface DoorPlacement extends Placement {
  anchor: Point;
  flipH?: boolean;
  flipV?: boolean;
}

/** Adds a door to a wall, and gives the id of its proxy. */
export const placeDoorDecoration = (
  editor: Editor,
  { anchor: { x, y }, flipH = false, flipV = false, ...placement }: DoorPlacement,
): TLShapeId => place(editor, placement, { type: 'door', x, y, flipH, flipV });

/** Adds a window to a wall, and gives the id of its proxy. */
export const placeWindowDecoration = (editor: Editor, placement: Placement): TLShapeId =>
  place(editor, placement, { type: 'window', flipH: false, flipV: false });

function place(
  editor: Editor,
  { wall, segment, key, lerp, size }: Placement,
  kind: Omit<WallDecoration, 'lerp' | 'size' | 'metaShapeId'>,
): TLShapeId {
  const id = createShapeId();
  const [first, second] = segmentEnds(wall, segment) as [WallPoint, WallPoint];
  setDecoration(editor, wall.id, segment, key, { ...kind, lerp, size, metaShapeId: id });
  editor.createShape<ProxyShape>({
    id,
    type: 'floor-planner-meta',
    parentId: wall.id as TLParentId,
    ...between(first, second, lerp),
    props: { targetShapeId: wall.id, targetIndex: segment, targetDecorationIndex: key },
  });
  return id;
}

export function toggleDecorationFlag(
  editor: Editor,
  wallId: TLShapeId,
  segment: string,
  key: string,
  flag: 'flipH' | 'flipV',
): void {
  const wall = editor.getShape(wallId);
  const decoration = isWall(wall) ? wall.props.decorations[segment]?.[key] : undefined;
  if (!decoration) return;
  setDecoration(editor, wallId, segment, key, { ...decoration, [flag]: !decoration[flag] });
}

export function openDoorFlipMenu(
  editor: Editor,
  { currentScreenPoint }: Pick<Editor['inputs'], 'currentScreenPoint'>,
  wallId: TLShapeId,
  segment: string,
  key: string,
): void {
  const flip = (flag: 'flipH' | 'flipV') => () =>
    toggleDecorationFlag(editor, wallId, segment, key, flag);
  contextMenuAtom.set({
    canvasX: currentScreenPoint.x,
    canvasY: currentScreenPoint.y,
    isOpen: true,
    menuItems: [
      { label: 'Flip H', onClick: flip('flipH') },
      { label: 'Flip V', onClick: flip('flipV') },
    ],
  });
}

/** Gives the copy of a proxy a door or window of its own, where the copy lies on the segment. */
export function addCopyOfDecoration(editor: Editor, { id }: ProxyShape): void {
  const copy = editor.getShape(id);
  if (!isProxy(copy)) return;
  const wall = editor.getShape(copy.parentId as TLShapeId);
  const { targetIndex, targetDecorationIndex } = copy.props;
  const ends = isWall(wall) && segmentEnds(wall, targetIndex);
  const original = isWall(wall) && wall.props.decorations[targetIndex]?.[targetDecorationIndex];
  if (!ends || !original) return;

  const [first, second] = ends;
  // A proxy may lie off its door, since it doesn't follow a wall that is bent.
  const proxy = editor.getShape(original.metaShapeId) ?? copy;
  const centre = between(first, second, original.lerp);
  const place = { x: copy.x - proxy.x + centre.x, y: copy.y - proxy.y + centre.y };
  const lerp = distance(first, place) / (distance(first, second) || 1);
  const key = crypto.randomUUID();
  setDecoration(editor, wall.id, targetIndex, key, { ...original, lerp, metaShapeId: id });
  editor.updateShape<ProxyShape>({
    id,
    type: copy.type,
    ...between(first, second, lerp),
    props: { targetDecorationIndex: key },
  });
}
