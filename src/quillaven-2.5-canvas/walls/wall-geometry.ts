import { Edge2d, type Geometry2d, Group2d, type TLHandle, Vec, type VecLike } from 'tldraw';
import { chainTour, type Segment, sortedWallPoints, wallSegments } from './geometry';
import { strokeWidth, type WallPoint, type WallShape } from './wall';

/** A segment as thick as it is drawn: a finger anywhere on it is on the wall. */
class ThickSegment extends Edge2d {
  private readonly halfWidth: number;

  constructor({ first, second }: Segment) {
    super({ start: Vec.From(first), end: Vec.From(second) });
    this.halfWidth = strokeWidth(first.thickness) / 2;
  }

  override distanceToPoint(point: VecLike): number {
    return super.distanceToPoint(point) - this.halfWidth;
  }

  override hitTestPoint(point: VecLike, margin = 0): boolean {
    return this.distanceToPoint(point) <= margin;
  }
}

/**
 * Its line goes along all chains and back, and also from chain to chain, where there is no wall:
 * only the segments themselves can be hit.
 */
class WallGeometry extends Group2d {
  /** Like any line: arrows point at the place on it that people choose, not at its middle. */
  override isClosed = false;

  constructor(
    segments: Segment[],
    private readonly line: Vec[],
  ) {
    super({ children: segments.map((segment) => new ThickSegment(segment)) });
  }

  override getVertices(): Vec[] {
    return this.line;
  }
}

export function wallPolylineGeometry({ props }: WallShape): Geometry2d {
  const tour = props.startPoints.flatMap((start) => chainTour(props.points, start));
  const segments = wallSegments(props);
  const [first = { x: 0, y: 0 } as WallPoint] = tour;
  // A wall that has only been begun is a dot.
  return new WallGeometry(
    segments.length ? segments : [{ first, second: first }],
    (tour.length ? tour : [first]).map(Vec.From),
  );
}

/** Points of a wall that its own handle may snap to: all but itself and its neighbours. */
export function ownSnapPoints(wall: WallShape, { id }: TLHandle): Vec[] {
  const points = sortedWallPoints(wall);
  const dragged = points.findIndex((point) => point.id === id);
  return points.filter((_, at) => Math.abs(at - dragged) > 1).map((point) => Vec.From(point));
}

/** The lines that a wall's own handle may snap to: not those that move with it, or it would stick. */
export function ownSnapOutline({ props }: WallShape, { id }: TLHandle): Geometry2d | null {
  const children = props.startPoints.flatMap((start) => {
    const tour = chainTour(props.points, start);
    return tour.slice(1).flatMap((end, at) => {
      const from = tour[at] as WallPoint;
      const isDragged = from.id === id || end.id === id;
      return isDragged ? [] : [new Edge2d({ start: Vec.From(from), end: Vec.From(end) })];
    });
  });
  return children.length ? new Group2d({ children }) : null;
}
