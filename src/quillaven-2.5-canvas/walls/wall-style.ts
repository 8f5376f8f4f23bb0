/** What the wall tools and their buttons share. It outlives one editor. */
import { atom, type IndexKey, type TLShapeId } from 'tldraw';
import { editorAtom } from '../state';
import { isWall, segmentKey, type WallPoint, type WallShape, type WallStyle } from './wall';

/** The style of the next points. */
export const wallStyleAtom = atom<WallStyle>('floor planner - wall properties', {
  thickness: 'external',
  color: 'black',
});

export const setWallThickness = (thickness: WallStyle['thickness']): void => {
  wallStyleAtom.update((style) => ({ ...style, thickness }));
};

export const setWallColor = (color: WallStyle['color']): void => {
  wallStyleAtom.update((style) => ({ ...style, color }));
};

/** Goes on in the style of a point that people have picked. */
export const takeWallStyle = ({ thickness = 'external', color = 'black' }: WallPoint): void => {
  wallStyleAtom.set({ thickness, color });
};

/** The point that people work on. */
export interface ActiveHandle {
  shapeId: TLShapeId | null;
  handleId: IndexKey | null;
}

export const activeHandleAtom = atom<ActiveHandle>('active handle', {
  shapeId: null,
  handleId: null,
});

/** While a point follows the finger, the others' handles aren't drawn: a plan has hundreds. */
export const isBendingAtom = atom('wall is being bent', false);

export function applyWallStyleToActiveHandle(): void {
  const editor = editorAtom.get();
  const { shapeId, handleId } = activeHandleAtom.get();
  const wall = shapeId && editor?.getShape(shapeId);
  if (!editor || !wall || !isWall(wall) || !handleId) return;
  const point = wall.props.points[handleId];
  if (!point) return;
  editor.updateShape<WallShape>({
    id: wall.id,
    type: 'wall',
    props: { points: { ...wall.props.points, [handleId]: { ...point, ...wallStyleAtom.get() } } },
  });
}

/** A segment that the eraser has reached and will cut on release. */
export interface FloorPlannerMark {
  beforeIndex: IndexKey;
  afterIndex: IndexKey;
  shapeId: TLShapeId;
}

export type FloorPlannerMarks = Record<string, FloorPlannerMark>;

export const floorPlannerAtom = atom<FloorPlannerMarks>('floor planner atom', {});

export const markKey = (wall: TLShapeId, first: string, second: string): string =>
  `${wall}-${segmentKey(first, second)}`;

export const getFloorPlannerMarks = (): FloorPlannerMarks => floorPlannerAtom.get();

export function setFloorPlannerMarks(marks: FloorPlannerMarks): void {
  const current = floorPlannerAtom.get();
  const keys = Object.keys(marks);
  const isSame =
    keys.length === Object.keys(current).length && keys.every((key) => marks[key] === current[key]);
  if (!isSame) floorPlannerAtom.set(marks);
}
