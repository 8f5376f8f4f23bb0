/*
 * Draws a wall as SVG: pieces of line with gaps, and a door or window symbol in each gap. The
 * wall's props become segments, which are rendered in memoized stretches; a stretch picks out the
 * decorations and opacity of each segment, and the segment walks from its first point to its
 * second, laying down wall and symbols in turn. Both memo layers compare by identity, so points
 * and decorations must be replaced when they change, never altered in place. Faintness comes from
 * two sources: marks on segments, and the editor's list of shapes being erased.
 */
import { memo, type ReactElement, type ReactNode } from 'react';
import {
  type TLDefaultColorTheme,
  type TLShapeId,
  useDefaultColorTheme,
  useEditor,
  useValue,
  type VecLike,
} from 'tldraw';
import {
  between,
  directionTo,
  distance,
  type Segment,
  segmentDirection,
  wallSegments,
} from './geometry';
import {
  DECORATION_SIZE,
  type SegmentDecorations,
  segmentKey,
  strokeWidth,
  type WallDecoration,
  type WallPoint,
  type WallProps,
  type WallShape,
  type WallThickness,
} from './wall';
import { type FloorPlannerMarks, floorPlannerAtom, markKey } from './wall-style';

const FAINT = 0.45;

/** How many segments are rendered together. A plan has hundreds, and a drag changes only one stretch. */
const STRETCH = 25;

/** The wall's segments with their doors and windows. What is about to be erased is faint. */
export function WallDrawing({ wall }: { wall: WallShape }): ReactElement {
  const editor = useEditor();
  const theme = useDefaultColorTheme();
  const marks = useValue(floorPlannerAtom);
  const erasing = useValue('erasing shapes', () => editor.getErasingShapeIds(), [editor]);
  const segments = wallSegments(wall.props);
  const { decorations } = wall.props;
  const stretches: ReactNode[] = [];
  for (let at = 0; at < segments.length; at += STRETCH) {
    const stretch = segments.slice(at, at + STRETCH);
    const look = { wallId: wall.id, decorations, marks, erasing, theme };
    // The key is the second point's id, because a point can lead on to several segments and its id
    // as a first point could repeat.
    stretches.push(<WallStretch key={stretch[0]?.second.id} segments={stretch} {...look} />);
  }
  return <>{stretches}</>;
}

interface StretchProps {
  segments: Segment[];
  wallId: TLShapeId;
  decorations: WallProps['decorations'];
  marks: FloorPlannerMarks;
  erasing: TLShapeId[];
  theme: TLDefaultColorTheme;
}

/**
 * Any new decorations object or set of marks renders the stretch again. WallSegment then receives
 * only its own decorations and opacity, so segments that did not change are skipped there.
 */
const WallStretch = memo(function WallStretch({
  segments,
  wallId,
  decorations,
  marks,
  ...look
}: StretchProps): ReactElement {
  return (
    <>
      {segments.map(({ first, second }) => {
        const key = segmentKey(first.id, second.id);
        const opacity = markKey(wallId, first.id, second.id) in marks ? FAINT : 1;
        const segment = { first, second, decorations: decorations[key], opacity, ...look };
        return <WallSegment key={key} {...segment} />;
      })}
    </>
  );
}, isSameStretch);

/**
 * The segments array is sliced afresh on each render, so memo's own shallow comparison would never
 * find it equal. The points are compared instead, and everything else by identity.
 */
function isSameStretch(
  { segments: before, ...lookBefore }: StretchProps,
  { segments, ...look }: StretchProps,
): boolean {
  const isSameSegment = ({ first, second }: Segment, at: number): boolean =>
    before[at]?.first === first && before[at].second === second;
  return (
    before.length === segments.length &&
    segments.every(isSameSegment) &&
    Object.entries(look).every(([name, value]) => lookBefore[name as keyof typeof look] === value)
  );
}

interface SegmentProps {
  first: WallPoint;
  second: WallPoint;
  decorations: SegmentDecorations | undefined;
  opacity: number;
  erasing: TLShapeId[];
  theme: TLDefaultColorTheme;
}

const WallSegment = memo(function WallSegment({
  first,
  second,
  decorations = {},
  opacity,
  erasing,
  theme,
}: SegmentProps): ReactElement {
  // A segment takes its thickness and colour from its first point; the second point's belong to
  // whatever follows it.
  const { thickness = 'external' } = first;
  const color = theme[first.color ?? 'black'].solid;
  const look = { color, thickness, opacity };
  const length = distance(first, second);
  const parts: ReactNode[] = [];
  // How far along the segment everything has been drawn.
  let done = 0;
  // Draws wall from done to the given distance and leaves done as it is; the loop moves it past
  // the symbol. When symbols overlap or stick out before the start, Math.max yields an empty piece
  // instead of one running backwards. A segment of no length divides by 1, not 0.
  const wallUpTo = (end: number): void => {
    const [from, to] = [done, Math.max(done, end)].map((at) =>
      between(first, second, at / (length || 1)),
    ) as [VecLike, VecLike];
    parts.push(<WallSegmentPath key={parts.length} from={from} to={to} {...look} />);
  };

  // The gaps are cut in one pass from start to end, so the symbols have to come by lerp and not by
  // key. On a length of 400 with size 64, a lerp of 0.25 draws wall from 0 to 68 and goes on from
  // 132.
  const inOrder = Object.entries(decorations).sort(([, a], [, b]) => a.lerp - b.lerp);
  for (const [key, decoration] of inOrder) {
    const { lerp, size = DECORATION_SIZE, metaShapeId, type } = decoration;
    wallUpTo(lerp * length - size / 2);
    // This point only gives the symbol its direction towards the end. Once done has reached the
    // end, as with a lerp of 1, it would lie on or past the second point and the direction would
    // vanish or turn round, so the first point is used.
    const from = done < length ? between(first, second, done / length) : first;
    // The spread order matters: the position worked out from the lerp replaces the x and y stored
    // in the decoration.
    const centre = { ...decoration, ...between(first, second, lerp) };
    const Drawing = type === 'door' ? DoorSymbol : WindowSymbol;
    // The opacity comes after the spread look and overrides it, so a symbol turns faint with its
    // own square or with its segment.
    parts.push(
      <Drawing
        key={key}
        points={[from, second, centre]}
        size={size}
        {...look}
        opacity={erasing.includes(metaShapeId) ? FAINT : opacity}
      />,
    );
    done = lerp * length + size / 2;
  }
  wallUpTo(length);
  return <>{parts}</>;
});

interface Look {
  color: string;
  thickness: WallThickness;
  opacity: number;
}

/**
 * The butt cap ends the line exactly at the gap. Another cap would reach half the stroke width
 * into it, 8 for a width of 16.
 */
export function WallSegmentPath({
  from,
  to,
  color,
  thickness,
  opacity,
}: Look & { from: VecLike; to: VecLike }): ReactElement {
  return (
    <path
      d={`M ${from.x} ${from.y} L ${to.x} ${to.y}`}
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth(thickness)}
      strokeLinecap="butt"
      opacity={opacity}
    />
  );
}

interface SymbolProps extends Look {
  /** Where the wall before the gap began, the segment's end, and the symbol's centre. */
  points: [VecLike, VecLike, WallDecoration & VecLike];
  size: number;
}

/** Puts a symbol's own space at the start of its gap, along the wall. */
function gapTransform([from, end, centre]: SymbolProps['points'], size: number): string {
  const along = directionTo(from, end);
  // SVG's rotate takes degrees. It acts before the translate, so the symbol turns about its own
  // origin, which then lands at the start of the gap.
  const angle = (Math.atan2(along.y, along.x) * 180) / Math.PI;
  const nudge = centre.type === 'window' ? windowNudge[segmentDirection(from, end)] : [0, 0];
  // Steps back half the size from the centre: at x = 100 on a wall running right, a size of 64
  // starts at 68.
  const x = centre.x - (along.x * size) / 2 + (nudge[0] ?? 0);
  const y = centre.y - (along.y * size) / 2 + (nudge[1] ?? 0);
  return `translate(${x}, ${y}) rotate(${angle})`;
}

/** Half the width of a window's bar, so that the bar lies on the middle of the wall. */
const windowNudge = { up: [-2, 0], down: [2, 0], left: [0, 2], right: [0, -2] };

/** A leaf across the wall, and the way it swings. */
export function DoorSymbol({ points, size, color, opacity }: SymbolProps): ReactElement {
  // In the symbol's own space x runs along the gap from 0 to size and y = 0 is the wall. flipH
  // moves the leaf to the far end. flipV is a half turn about the middle of the gap, which changes
  // the side and the end: a leaf at 0 to 4 in a gap of 64 goes to 60 to 64.
  const { flipH, flipV } = points[2];
  return (
    <g opacity={opacity} transform={gapTransform(points, size)}>
      <g transform={flipV ? `rotate(180, ${size / 2}, 0)` : undefined}>
        <rect x={flipH ? size : 0} y={0} width={4} height={size} fill={color} />
        <path
          d={
            flipH
              ? `M ${size} ${size} A ${size} ${size} 0 0 1 0 2`
              : `M ${size + 4} 2 A ${size} ${size} 0 0 1 0 ${size - 2}`
          }
          fill="none"
          stroke={color}
          strokeWidth={2}
          strokeDasharray="5,5"
        />
      </g>
    </g>
  );
}

/**
 * The bar is 4 high and starts at y = 0, hence the nudge of 2 in gapTransform that centres it on
 * the wall.
 */
export function WindowSymbol({ points, size, color, opacity }: SymbolProps): ReactElement {
  return (
    <g opacity={opacity} transform={gapTransform(points, size)} fill={color}>
      <rect x={0} y={0} width={size} height={4} />
      <circle cx={0} cy={2} r={4} />
      <circle cx={size} cy={2} r={4} />
    </g>
  );
}
