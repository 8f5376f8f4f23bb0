/*
 * Checks on plain props, without an editor, that adding, cutting, splitting and merging keep a
 * wall's points, starts and doors in step. Many cases share one chain, a1 to a4 in steps of 100
 * with a door halfway along a2-a3, so a step that changed its input would spoil the cases after
 * it. Where `faultsOf` is called, it must return an empty list.
 */
import { describe, expect, it } from 'vitest';
import { doorsAt, faultsOf, wallOf } from '../testing/small-walls';
import { addPoint, cutLoose, cutSegments, mergeWalls, splitSegment } from './forest';
import type { WallProps } from './wall';

const style = { thickness: 'internal', color: 'red' } as const;

const chain = wallOf(
  { a1: [0, 0, 'a2'], a2: [100, 0, 'a3'], a3: [200, 0, 'a4'], a4: [300, 0] },
  { 'a2-a3': doorsAt({ front: 0.5 }) },
).props;

/**
 * Reads the links from the points themselves, not by walking from `startPoints`, so a link still
 * shows if its chain has lost its start.
 */
const segments = ({ points }: WallProps): string[] =>
  Object.values(points).flatMap(({ id, next }) => next.map((key) => `${id}-${key}`));

describe('adding a point', () => {
  it.each([
    ['to the end of a chain', 'a4', ['a1']],
    ['to a middle point, which branches', 'a2', ['a1']],
    ['to nothing: a new chain', null, ['a1', 'new']],
    ['to a point that is gone: a new chain', 'a9', ['a1', 'new']],
  ])('%s', (_, from, starts) => {
    const { props, key } = addPoint(chain, from, { x: 5, y: 6 }, style);
    expect(faultsOf(props)).toEqual([]);
    // The new key sorts after the greatest one in the wall, even when the point follows a2.
    expect(key > 'a4').toBe(true);
    // The table can't know the new key beforehand, so `new` is swapped for the one returned.
    expect(props.startPoints).toEqual(starts.map((start) => (start === 'new' ? key : start)));
    expect(props.points[key]).toMatchObject({ x: 5, y: 6, ...style, next: [] });
  });

  it('leaves the wall before it as it was', () => {
    const before = structuredClone(chain);
    addPoint(chain, 'a4', { x: 0, y: 0 }, style);
    splitSegment(chain, ['a2', 'a3'], { x: 150, y: 0 }, style);
    cutSegments(chain, [{ beforeIndex: 'a2', afterIndex: 'a3' }]);
    expect(chain).toEqual(before);
  });
});

describe('cutting', () => {
  // Each row gives the cuts, then the starts, links and proxies expected. For the neighbours,
  // cutting a2-a3 makes a3 a start; cutting a1-a2 then leaves a1 and a2 without links, so both go
  // and only a3 starts a chain.
  it.each([
    ['the middle', ['a2-a3'], ['a1', 'a3'], ['a1-a2', 'a3-a4'], ['shape:front']],
    ['the first segment', ['a1-a2'], ['a2'], ['a2-a3', 'a3-a4'], []],
    ['the last segment', ['a3-a4'], ['a1'], ['a1-a2', 'a2-a3'], []],
    ['neighbours', ['a2-a3', 'a1-a2'], ['a3'], ['a3-a4'], ['shape:front']],
    ['all', ['a3-a4', 'a1-a2', 'a2-a3'], [], [], ['shape:front']],
    ['what is no segment', ['a1-a3', 'a7-a8'], ['a1'], ['a1-a2', 'a2-a3', 'a3-a4'], []],
  ])('%s', (_, cuts, starts, left, proxies) => {
    const marks = cuts.map((cut) => {
      const [beforeIndex = '', afterIndex = ''] = cut.split('-');
      return { beforeIndex, afterIndex };
    });
    const result = cutSegments(chain, marks);
    expect(faultsOf(result.props)).toEqual([]);
    expect(result.props.startPoints).toEqual(starts);
    expect(segments(result.props)).toEqual(left);
    expect(result.proxies).toEqual(proxies);
  });

  it('loose keeps the point as the start of its own chain', () => {
    const cut = cutLoose(chain, 'a3');
    expect(faultsOf(cut?.props as WallProps)).toEqual([]);
    expect(cut?.props.startPoints).toEqual(['a1', 'a3']);
    expect(cut?.proxies).toEqual(['shape:front']);
    // Nothing comes before a1, so there is no link to take away.
    expect(cutLoose(chain, 'a1')).toBeUndefined();
  });
});

describe('splitting a segment', () => {
  const long = wallOf(
    { a1: [0, 0, 'a2', 'a3'], a2: [400, 0], a3: [0, 400] },
    { 'a1-a2': doorsAt({ near: 0.25, far: 0.75 }) },
  ).props;

  it('links the new point last and shares out what sits there', () => {
    const split = splitSegment(long, ['a1', 'a2'], { x: 200, y: 0 }, style);
    const { props, key, moved } = split as NonNullable<typeof split>;
    expect(faultsOf(props)).toEqual([]);
    expect(props.points.a1?.next).toEqual(['a3', key]);
    // The split at 200 leaves two halves of 200. The door at 100 is halfway along the first, and
    // the one at 300 is 100 into the second, so both get 0.5.
    expect(props.decorations).toMatchObject({
      [`a1-${key}`]: { near: { lerp: 0.5 } },
      [`${key}-a2`]: { far: { lerp: 0.5 } },
    });
    expect([...moved.values()]).toEqual([`a1-${key}`, `${key}-a2`]);
  });

  // With the split at 240, the door at 300 is 60 into the remaining 160, which is 0.375. With the
  // split at 0, the second half is the whole length and 0.75 stays.
  it.each([
    ['before a door at 0.75', 240, 0.375],
    ['at its first point', 0, 0.75],
  ])('%s leaves it on the second half', (_, x, lerp) => {
    const split = splitSegment(long, ['a1', 'a2'], { x, y: 0 }, style);
    const half = split?.props.decorations[`${split.key}-a2`];
    expect(half?.far?.lerp).toBeCloseTo(lerp);
  });

  // Here the second half has no length to divide by, so each door goes to the first with its
  // `lerp` unchanged.
  it('at its second point keeps all on the first half', () => {
    const split = splitSegment(long, ['a1', 'a2'], { x: 400, y: 0 }, style);
    expect(split?.props.decorations[`a1-${split.key}`]).toMatchObject({
      near: { lerp: 0.25 },
      far: { lerp: 0.75 },
    });
  });
});

it('merges a wall under new keys, with its doors', () => {
  const { props, rekeySegment } = mergeWalls(chain, chain, { x: 10, y: 20 });
  expect(faultsOf(props)).toEqual([]);
  expect(Object.keys(props.points)).toHaveLength(8);
  // The target's start comes first; the second is the added a1, moved from 0, 0 by the offset.
  const [, start = ''] = props.startPoints;
  expect(start > 'a4').toBe(true);
  expect(props.points[start]).toMatchObject({ x: 10, y: 20 });
  expect(Object.keys(props.decorations)).toEqual(['a2-a3', rekeySegment('a2-a3')]);
});
