/** Small walls for tests. */
import type { IndexKey, TLParentId, TLShapeId } from 'tldraw';
import type { SegmentDecorations, WallDecoration, WallProps, WallShape } from '../walls/wall';

/** A wall from a table of points: key, place, and the keys that follow. */
export function wallOf(
  table: Record<string, (number | string)[]>,
  decorations: WallProps['decorations'] = {},
): WallShape {
  const points: WallProps['points'] = {};
  // Maps a follower to the key before it. The map has to be complete before any point is built,
  // because a row may name followers that stand above or below it in the table. With { a1: [0, 0,
  // 'a2'], a2: [100, 0] } it holds a2 → a1, so a2 gets before 'a1', a1 gets null, and startPoints
  // becomes ['a1']. If two rows name the same follower, the later row wins.
  const followed = new Map<string, string>();
  for (const [key, [, , ...next]] of Object.entries(table)) {
    for (const id of next) followed.set(String(id), key);
  }
  for (const [key, [x, y, ...next]] of Object.entries(table)) {
    const id = key as IndexKey;
    const before = (followed.get(key) ?? null) as IndexKey | null;
    points[key] = { id, index: id, x: Number(x), y: Number(y), before, next: next as IndexKey[] };
  }
  return {
    id: 'shape:wall' as TLShapeId,
    typeName: 'shape',
    type: 'wall',
    x: 0,
    y: 0,
    rotation: 0,
    index: 'a1' as IndexKey,
    parentId: 'page:page' as TLParentId,
    isLocked: false,
    opacity: 1,
    meta: {},
    props: {
      startPoints: Object.keys(table).filter((key) => !followed.has(key)) as IndexKey[],
      points,
      decorations,
    },
  };
}

/** Doors by name and place, each with a proxy of the same name. */
export const doorsAt = (places: Record<string, number>): SegmentDecorations =>
  Object.fromEntries(
    Object.entries(places).map(([name, lerp]): [string, WallDecoration] => [
      name,
      {
        type: 'door',
        lerp,
        size: 64,
        metaShapeId: `shape:${name}` as TLShapeId,
        flipH: false,
        flipV: false,
      },
    ]),
  );

/** What is wrong with a wall's chains, if anything. */
export function faultsOf({ startPoints, points, decorations }: WallProps): string[] {
  const faults: string[] = [];
  const all = Object.entries(points);
  // Keeps repeats, so the list is longer than its set as soon as one key is named as a follower
  // twice.
  const followers = all.flatMap(([, { next }]) => next);
  if (new Set(followers).size !== followers.length) faults.push('a point follows two');
  for (const [key, { id, index, next, before }] of all) {
    if (id !== key || index !== key) faults.push(`${key} is stored as ${id}, ${index}`);
    // Links are stored at both ends, so both directions are checked. A follower that isn't among
    // the points fails here too, since undefined is never equal to the key.
    for (const follower of next) {
      if (points[follower]?.before !== key) faults.push(`${follower} doesn't know ${key}`);
    }
    if (before && !points[before]?.next.includes(id)) faults.push(`${before} has lost ${key}`);
  }
  const roots = all.filter(([, { before }]) => !before).map(([key]) => key);
  // Order doesn't matter, so both sides are sorted before they are compared as text. The start
  // points are copied first because sort works in place and would reorder the wall's own array.
  if (String([...startPoints].sort()) !== String(roots.sort())) {
    faults.push(`start points ${startPoints}, but ${roots} follow none`);
  }
  for (const key of Object.keys(decorations)) {
    // A decoration's key names its segment by both points in the order of the chain: 'a1-a2' needs
    // a2 among the followers of a1, and 'a2-a1' is reported if the chain runs only from a1 to a2.
    const [first = '', second = ''] = key.split('-');
    if (!points[first]?.next.includes(second as IndexKey)) faults.push(`no segment ${key}`);
  }
  return faults;
}
