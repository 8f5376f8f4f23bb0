import { Edge2d, type Geometry2d, Group2d, Polyline2d, type TLHandle, Vec } from 'tldraw';
import { chainTour, sortedWallPoints, wallSegments } from './geometry';
import type { WallPoint, WallProps, WallShape } from './wall';

/**
 * One line along all chains and back. It also runs from chain to chain, where there is no wall:
 * only the segments themselves can be hit.
 */
class WallGeometry extends Polyline2d {
  private edges: Edge2d[] | undefined;

  constructor(
    private readonly props: WallProps,
    points: Vec[],
  ) {
    super({ points });
  }

  protected override get segments(): Edge2d[] {
    this.edges ??= wallSegments(this.props).map(
      ({ first, second }) => new Edge2d({ start: Vec.From(first), end: Vec.From(second) }),
    );
    return this.edges;
  }
}

const tourOfAll = ({ startPoints, points }: WallProps): Vec[] =>
  startPoints.flatMap((start) => chainTour(points, start).map((point) => Vec.From(point)));

export function wallPolylineGeometry({ props }: WallShape): Geometry2d {
  const tour = tourOfAll(props);
  const [first = new Vec()] = tour;
  // A line needs two points, a wall may have fewer.
  return new WallGeometry(props, tour.length > 1 ? tour : [first, first]);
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
