/**
 * What can be done to the chains of a wall. Each step gives new props and leaves these true:
 * a point stands under its own key and follows at most one other; `startPoints` are just those
 * that follow none; and doors and windows sit only on segments that are there.
 */
import { getIndexAbove, type IndexKey, type TLShapeId, type VecLike } from 'tldraw';
import { between, distance, sortedWallPoints } from './geometry';
import {
  type SegmentDecorations,
  segmentKey,
  type WallPoint,
  type WallPoints,
  type WallProps,
  type WallStyle,
} from './wall';

/** The key for a new point: above the given one, so that keys tell the order of making. */
export const calculateIndex = (key: IndexKey | undefined): IndexKey => getIndexAbove(key);

const greatestKey = (props: WallProps): IndexKey | undefined =>
  sortedWallPoints({ props }).at(-1)?.index;

const without = <T>(record: Record<string, T>, key: string): Record<string, T> => {
  const { [key]: _, ...rest } = record;
  return rest;
};

/** Adds a point that follows `from`, or begins a new chain when there is no such point. */
export function addPoint(
  props: WallProps,
  from: string | null,
  { x, y }: VecLike,
  { thickness, color }: WallStyle,
): { props: WallProps; key: IndexKey } {
  const key = calculateIndex(greatestKey(props));
  const previous = from === null ? undefined : props.points[from];
  const point: WallPoint = {
    id: key,
    index: key,
    before: previous?.id ?? null,
    next: [],
    color,
    thickness,
    x,
    y,
  };
  const points: WallPoints = { ...props.points, [key]: point };
  if (previous) points[previous.id] = { ...previous, next: [...previous.next, key] };
  const startPoints = previous ? props.startPoints : [...props.startPoints, key];
  return { props: { ...props, startPoints, points }, key };
}

/** Takes the link between two points away: the second one begins a chain of its own. */
function unlink(
  props: WallProps,
  first: WallPoint,
  second: WallPoint,
): { props: WallProps; proxies: TLShapeId[] } {
  const key = segmentKey(first.id, second.id);
  return {
    props: {
      ...props,
      startPoints: [...props.startPoints, second.id],
      points: {
        ...props.points,
        [first.id]: { ...first, next: first.next.filter((id) => id !== second.id) },
        [second.id]: { ...second, before: null },
      },
      decorations: without(props.decorations, key),
    },
    proxies: Object.values(props.decorations[key] ?? {}).map(({ metaShapeId }) => metaShapeId),
  };
}

/** Cuts a point loose from the chain before it. `proxies` belong to doors that went with the link. */
export function cutLoose(
  props: WallProps,
  key: string,
): { props: WallProps; proxies: TLShapeId[] } | undefined {
  const point = props.points[key];
  const before = point?.before && props.points[point.before];
  return point && before ? unlink(props, before, point) : undefined;
}

/** Cuts segments out. Points that are left without any segment go too. */
export function cutSegments(
  props: WallProps,
  segments: { beforeIndex: string; afterIndex: string }[],
): { props: WallProps; proxies: TLShapeId[] } {
  let next = props;
  const proxies: TLShapeId[] = [];
  for (const { beforeIndex, afterIndex } of segments) {
    const first = next.points[beforeIndex];
    const second = next.points[afterIndex];
    if (!first || !second || !first.next.includes(second.id)) continue;
    const cut = unlink(next, first, second);
    proxies.push(...cut.proxies);
    next = [first.id, second.id].reduce(dropLonePoint, cut.props);
  }
  return { props: next, proxies };
}

function dropLonePoint(props: WallProps, key: string): WallProps {
  const point = props.points[key];
  if (!point || point.before || point.next.length) return props;
  return {
    ...props,
    startPoints: props.startPoints.filter((start) => start !== key),
    points: without(props.points, key),
  };
}

/**
 * Puts a new point between two. What sits on the segment stays in its place; `moved` tells for
 * each proxy on which half.
 */
export function splitSegment(
  props: WallProps,
  [a, b]: [string, string],
  { x, y }: VecLike,
  { thickness, color }: WallStyle,
): { props: WallProps; key: IndexKey; moved: Map<TLShapeId, string> } | undefined {
  const first = props.points[a];
  const second = props.points[b];
  if (!first || !second || !first.next.includes(second.id)) return undefined;
  const key = calculateIndex(greatestKey(props));
  const point: WallPoint = {
    id: key,
    index: key,
    x,
    y,
    thickness,
    color,
    before: first.id,
    next: [second.id],
  };
  const { decorations, moved } = recalculateDecorations(props, first, second, point);
  return {
    key,
    moved,
    props: {
      ...props,
      decorations,
      points: {
        ...props.points,
        [a]: { ...first, next: [...first.next.filter((next) => next !== b), key] },
        [key]: point,
        [b]: { ...second, before: key },
      },
    },
  };
}

/** Shares the doors and windows of a segment out between its halves. */
export function recalculateDecorations(
  { decorations }: WallProps,
  first: WallPoint,
  second: WallPoint,
  middle: WallPoint,
): { decorations: WallProps['decorations']; moved: Map<TLShapeId, string> } {
  const moved = new Map<TLShapeId, string>();
  const whole = segmentKey(first.id, second.id);
  const group = decorations[whole];
  if (!group) return { decorations, moved };

  const halves = {
    [segmentKey(first.id, middle.id)]: {} as SegmentDecorations,
    [segmentKey(middle.id, second.id)]: {} as SegmentDecorations,
  };
  const [before, after] = Object.keys(halves) as [string, string];
  const toMiddle = distance(first, middle);
  const toSecond = distance(middle, second);
  for (const [key, decoration] of Object.entries(group)) {
    const centre = between(first, second, decoration.lerp);
    const along = distance(first, centre);
    const isBefore = along <= toMiddle || toSecond === 0;
    const half = isBefore ? before : after;
    // A half without length has room for what sits on its only point.
    const lerp = isBefore ? along / (toMiddle || 1) : distance(middle, centre) / toSecond;
    (halves[half] as SegmentDecorations)[key] = { ...decoration, lerp };
    moved.set(decoration.metaShapeId, half);
  }
  return { decorations: { ...without(decorations, whole), ...halves }, moved };
}

/** Adds the chains of another wall, moved by `offset` and under new keys. */
export function mergeWalls(
  target: WallProps,
  added: WallProps,
  offset: VecLike,
): { props: WallProps; rekeySegment: (key: string) => string } {
  const keys = new Map<string, IndexKey>();
  let last = greatestKey(target);
  const addedPoints = sortedWallPoints({ props: added });
  for (const { id } of addedPoints) {
    last = calculateIndex(last);
    keys.set(id, last);
  }
  const rekey = (key: string): IndexKey => keys.get(key) ?? (key as IndexKey);
  const rekeySegment = (key: string): string => key.split('-').map(rekey).join('-');

  const points: WallPoints = { ...target.points };
  for (const point of addedPoints) {
    const key = rekey(point.id);
    points[key] = {
      ...point,
      id: key,
      index: key,
      x: point.x + offset.x,
      y: point.y + offset.y,
      before: point.before ? rekey(point.before) : null,
      next: point.next.map(rekey),
    };
  }
  return {
    rekeySegment,
    props: {
      ...target,
      points,
      startPoints: [...target.startPoints, ...added.startPoints.map(rekey)],
      decorations: {
        ...target.decorations,
        ...Object.fromEntries(
          Object.entries(added.decorations).map(([key, group]) => [rekeySegment(key), group]),
        ),
      },
    },
  };
}

/** Stretches or mirrors a wall. Its doors keep their size and their side of the wall. */
export function scaleWall({ points, decorations }: WallProps, scale: VecLike): Partial<WallProps> {
  const isMirrored = scale.x * scale.y < 0;
  return {
    points: mapValues(points, (point) => ({
      ...point,
      x: point.x * scale.x,
      y: point.y * scale.y,
    })),
    decorations: isMirrored
      ? mapValues(decorations, (group) =>
          mapValues(group, (one) =>
            one.type === 'door' ? { ...one, flipH: !one.flipH, flipV: !one.flipV } : one,
          ),
        )
      : decorations,
  };
}

const mapValues = <T>(record: Record<string, T>, change: (value: T) => T): Record<string, T> =>
  Object.fromEntries(Object.entries(record).map(([key, value]) => [key, change(value)]));
