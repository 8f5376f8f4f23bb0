/*
 * Checks how walls are walked through, rounded to the grid, projected on and searched for the
 * nearest place, with figures small enough to follow by hand. `house` has a branch and a second
 * chain, so the order of the walk shows. Missing ends, ties, segments without length and very long
 * chains are covered too.
 */
import type { IndexKey } from 'tldraw';
import { describe, expect, it } from 'vitest';
import { wallOf } from '../testing/small-walls';
import {
  chainTour,
  nearestWallSegment,
  projectPointOnSegment,
  projectPointOnSegmentSided,
  segmentDirection,
  snapPointToWall,
  toWallGrid,
  wallSegments,
} from './geometry';

/** a1 → a2, which branches to a3 → a4 and to a5; and b1 → b2 beside it. */
const house = wallOf({
  a1: [0, 0, 'a2'],
  a2: [400, 0, 'a3', 'a5'],
  a3: [400, 300, 'a4'],
  a4: [0, 300],
  a5: [600, 0],
  b1: [0, 100, 'b2'],
  b2: [100, 100],
});

describe('the way through a wall', () => {
  it('passes every segment once, branch by branch', () => {
    const names = [...wallSegments(house.props)].map(({ first, second }) => first.id + second.id);
    expect(names).toEqual(['a1a2', 'a2a3', 'a3a4', 'a2a5', 'b1b2']);
  });

  it('tours a chain there and back', () => {
    const tour = chainTour(house.props.points, 'a1').map(({ id }) => id);
    // Four segments passed twice, plus the start, make nine stops; a2 comes up again after each of
    // its branches.
    expect(tour).toEqual(['a1', 'a2', 'a3', 'a4', 'a3', 'a2', 'a5', 'a2', 'a1']);
    expect(chainTour(house.props.points, 'gone')).toEqual([]);
  });

  // A walk that called itself for each point could run out of stack here. The tour has 2 × 19,999
  // + 1 stops.
  it('takes a chain of thousands of points', () => {
    const keys = Array.from({ length: 20_000 }, (_, i) => `a${String(i).padStart(6, '0')}`);
    const long = wallOf(
      Object.fromEntries(keys.map((key, i) => [key, [i, 0, ...keys.slice(i + 1, i + 2)]])),
    );
    expect([...wallSegments(long.props)]).toHaveLength(19_999);
    expect(chainTour(long.props.points, keys[0] as string)).toHaveLength(39_999);
  });
});

it('rounds to the wall grid, halves upwards', () => {
  expect(toWallGrid({ x: 21, y: 9 })).toEqual({ x: 16, y: 16 });
  // A half goes up, so 0.5 becomes 1 and -0.5 becomes -0, which `toEqual` tells apart from 0.
  expect(toWallGrid({ x: 8, y: -8 })).toEqual({ x: 16, y: -0 });
});

it('holds a projection on its segment', () => {
  const [a, b] = [
    { x: 0, y: 0 },
    { x: 100, y: 0 },
  ];
  expect(projectPointOnSegment(a, b, { x: 30, y: 50 })).toEqual({ x: 30, y: 0 });
  // The share along the segment is -0.3 here and 1.3 in the next case; both are held to the range
  // from 0 to 1.
  expect(projectPointOnSegment(a, b, { x: -30, y: 50 })).toEqual({ x: 0, y: 0 });
  expect(projectPointOnSegment(a, b, { x: 130, y: 50 })).toEqual({ x: 100, y: 0 });
  expect(projectPointOnSegment(a, undefined, b)).toBeUndefined();
  expect(projectPointOnSegmentSided(a, b, { x: 30, y: 50 }, 1)).toEqual({ x: 30, y: 1, angle: 0 });
  expect(projectPointOnSegmentSided(a, b, { x: 30, y: -5 }, 1)).toMatchObject({ x: 30, y: -1 });
  // On the line itself the side has sign 0, so the point isn't moved.
  expect(projectPointOnSegmentSided(a, b, { x: 30, y: 0 }, 1)).toMatchObject({ x: 30, y: 0 });
});

// The vertical wins a tie, as 10, 10 shows, and a positive y runs down.
it.each([
  [10, 1, 'right'],
  [-10, 1, 'left'],
  [1, 10, 'down'],
  [1, -10, 'up'],
  [10, 10, 'down'],
  [10, -10, 'up'],
] as const)('a segment that goes by %i, %i runs %s', (x, y, direction) => {
  expect(segmentDirection({ x: 5, y: 5 }, { x: 5 + x, y: 5 + y })).toBe(direction);
});

describe('the nearest place on a wall', () => {
  // Moved off the origin, so that page and wall coordinates differ: 1200, 55 on the page is 200, 5
  // on the wall.
  const moved = { ...house, x: 1000, y: 50 };

  it('is told in the wall’s own space', () => {
    expect(snapPointToWall(moved, { x: 1200, y: 55 })).toEqual({
      x: 200,
      y: 0,
      indexBefore: 'a1',
      indexAfter: 'a2',
    });
  });

  it('must be nearer than the limit', () => {
    // The distance is exactly 8, the default limit, and only a smaller one counts.
    expect(snapPointToWall(moved, { x: 1200, y: 58 })).toBeUndefined();
    expect(snapPointToWall(moved, { x: 1200, y: 58 }, 9)).toMatchObject({ x: 200, y: 0 });
  });

  it('is on the first segment of several that are as near', () => {
    // Three segments meet at this point with distance 0; a later one replaces the first only if it
    // is nearer.
    const corner = nearestWallSegment(house.props.startPoints, house.props.points, {
      x: 400,
      y: 0,
    });
    expect([corner.pointA?.id, corner.pointB?.id]).toEqual(['a1', 'a2']);
  });

  it('is never on a segment without length', () => {
    // Projecting here divides 0 by 0, and no comparison with NaN holds, so even an endless limit
    // finds nothing.
    const dot = wallOf({ a1: [0, 0, 'a2'], a2: [0, 0] });
    expect(snapPointToWall(dot, { x: 0, y: 0 })).toBeUndefined();
    expect(nearestWallSegment(['a1' as IndexKey], dot.props.points, { x: 0, y: 0 })).toEqual({
      pointA: null,
      pointB: null,
    });
  });
});
