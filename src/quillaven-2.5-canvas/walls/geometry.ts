/** Where things lie on walls. Lengths are in page units. */
import type { IndexKey, VecLike } from 'tldraw';
import type { WallPoint, WallPoints, WallProps, WallShape } from './wall';

export interface Point {
  x: number;
  y: number;
}

export interface Segment {
  first: WallPoint;
  second: WallPoint;
}

const WALL_GRID = 16;

export const toWallGrid = ({ x, y }: VecLike): Point => ({
  x: WALL_GRID * Math.round(x / WALL_GRID),
  y: WALL_GRID * Math.round(y / WALL_GRID),
});

const byIndex = (a: WallPoint, b: WallPoint): number =>
  a.index < b.index ? -1 : a.index > b.index ? 1 : 0;

export const sortedWallPoints = ({ props }: Pick<WallShape, 'props'>): WallPoint[] =>
  Object.values(props.points).sort(byIndex);

export function wallPointsInPageSpace({ x, y, props }: WallShape): WallPoints {
  const points = structuredClone(props.points);
  for (const point of Object.values(points)) {
    point.x += x;
    point.y += y;
  }
  return points;
}

/** Every segment, chain by chain, each branch to its end before the next one. */
export function wallSegments({
  startPoints,
  points,
}: Pick<WallProps, 'startPoints' | 'points'>): Segment[] {
  const segments: Segment[] = [];
  const open: Segment[] = [];
  /** The last one first, as they are taken from the end. */
  const followFrom = (first: WallPoint | undefined): void => {
    for (let at = (first?.next.length ?? 0) - 1; first && at >= 0; at--) {
      const second = points[first.next[at] as string];
      if (second) open.push({ first, second });
    }
  };
  for (const start of startPoints) {
    followFrom(points[start]);
    for (let segment = open.pop(); segment; segment = open.pop()) {
      segments.push(segment);
      followFrom(segment.second);
    }
  }
  return segments;
}

/** The way along a chain and back that passes every segment twice and ends where it began. */
export function chainTour(points: WallPoints, start: string): WallPoint[] {
  const root = points[start];
  if (!root) return [];
  const tour = [root];
  const way = [{ point: root, taken: 0 }];
  for (let at = way.at(-1); at; at = way.at(-1)) {
    const key = at.point.next[at.taken++];
    if (key === undefined) {
      way.pop();
      const back = way.at(-1);
      if (back) tour.push(back.point);
      continue;
    }
    const next = points[key];
    if (!next) continue;
    tour.push(next);
    way.push({ point: next, taken: 0 });
  }
  return tour;
}

/** The point of the segment from `a` to `b` that lies nearest to `p`. */
export function projectPointOnSegment(
  a: VecLike | null | undefined,
  b: VecLike | null | undefined,
  p: VecLike,
): Point | undefined {
  if (!a || !b) return undefined;
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const along = ((p.x - a.x) * dx + (p.y - a.y) * dy) / (dx * dx + dy * dy);
  const t = Math.min(1, Math.max(0, along));
  return { x: a.x + t * dx, y: a.y + t * dy };
}

/** The projection, moved up or down a little towards the side on which `p` lies. */
export function projectPointOnSegmentSided(
  a: VecLike | null | undefined,
  b: VecLike | null | undefined,
  p: VecLike,
  side: number,
): (Point & { angle: number }) | undefined {
  const projection = projectPointOnSegment(a, b, p);
  if (!a || !b || !projection) return undefined;
  const cross = (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x);
  return {
    x: projection.x,
    y: projection.y + side * Math.sign(cross),
    angle: (Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI,
  };
}

export type Direction = 'right' | 'left' | 'down' | 'up';

export function segmentDirection(a: VecLike, b: VecLike): Direction {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'right' : 'left';
  return dy > 0 ? 'down' : 'up';
}

export const distance = (a: VecLike, b: VecLike): number => Math.hypot(b.x - a.x, b.y - a.y);

/** The unit vector from `a` towards `b`; from a point to itself there is no way to go. */
export function directionTo(a: VecLike, b: VecLike): Point {
  const length = distance(a, b) || 1;
  return { x: (b.x - a.x) / length, y: (b.y - a.y) / length };
}

export const between = (a: VecLike, b: VecLike, t: number): Point => ({
  x: a.x + (b.x - a.x) * t,
  y: a.y + (b.y - a.y) * t,
});

/** The segment nearest to `p` and the point of it that is, if any is nearer than the limit. */
function nearest(
  wall: Pick<WallProps, 'startPoints' | 'points'>,
  p: VecLike,
  limit: number,
): (Segment & { projection: Point }) | undefined {
  let found: (Segment & { projection: Point }) | undefined;
  let least = limit;
  for (const { first, second } of wallSegments(wall)) {
    const projection = projectPointOnSegment(first, second, p);
    // A segment without length has no such point, and no comparison holds for it.
    if (!projection || !(distance(projection, p) < least)) continue;
    least = distance(projection, p);
    found = { first, second, projection };
  }
  return found;
}

export function nearestWallSegment(
  startPoints: IndexKey[],
  points: WallPoints,
  p: VecLike,
): { pointA: WallPoint | null; pointB: WallPoint | null } {
  const found = nearest({ startPoints, points }, p, Number.POSITIVE_INFINITY);
  return { pointA: found?.first ?? null, pointB: found?.second ?? null };
}

/** A place on a wall, in the wall's own space, with the keys of its segment's points. */
export interface PlaceOnWall extends Point {
  indexBefore: IndexKey;
  indexAfter: IndexKey;
}

export function snapPointToWall(wall: WallShape, p: VecLike, limit = 8): PlaceOnWall | undefined {
  const found = nearest(wall.props, { x: p.x - wall.x, y: p.y - wall.y }, limit);
  return found && { ...found.projection, indexBefore: found.first.id, indexAfter: found.second.id };
}

/** A place on a wall with all that tells where a thing goes there. */
export interface Spot {
  wall: WallShape;
  /** The ends of the segment as they lie on the page. */
  first: WallPoint;
  second: WallPoint;
  place: PlaceOnWall;
  /** The same place on the page, a little to the side of the pointer. */
  beside: Point;
}

/** The place on the segment nearest to the pointer, whose own place is moved by `shift` first. */
export function spotOnWall(wall: WallShape, pointer: VecLike, shift = 0): Spot | undefined {
  const grid = toWallGrid(pointer);
  const points = wallPointsInPageSpace(wall);
  const { pointA, pointB } = nearestWallSegment(wall.props.startPoints, points, grid);
  const moved = { x: grid.x - shift, y: grid.y - shift };
  const beside = projectPointOnSegmentSided(pointA, pointB, moved, 1);
  const onPage = beside && projectPointOnSegment(pointA, pointB, beside);
  if (!pointA || !pointB || !onPage) return undefined;
  const place = {
    x: onPage.x - wall.x,
    y: onPage.y - wall.y,
    indexBefore: pointA.id,
    indexAfter: pointB.id,
  };
  return { wall, first: pointA, second: pointB, place, beside };
}
