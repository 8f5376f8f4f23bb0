import { memo, type ReactElement, type ReactNode } from 'react';
import {
  type TLDefaultColorTheme,
  type TLShapeId,
  useDefaultColorTheme,
  useEditor,
  useValue,
  type VecLike,
} from 'tldraw';
import { between, directionTo, distance, segmentDirection, wallSegments } from './geometry';
import {
  DECORATION_SIZE,
  type SegmentDecorations,
  segmentKey,
  type WallDecoration,
  type WallPoint,
  type WallShape,
  type WallThickness,
} from './wall';
import { floorPlannerAtom, markKey } from './wall-style';

const FAINT = 0.45;

const strokeWidth = (thickness: WallThickness): number =>
  ({ external: 16, internal: 8, partition: 2 })[thickness] ?? 2;

/** The wall's segments with their doors and windows. What is about to be erased is faint. */
export function WallDrawing({ wall }: { wall: WallShape }): ReactElement {
  const editor = useEditor();
  const theme = useDefaultColorTheme();
  const marks = useValue(floorPlannerAtom);
  const erasing = useValue('erasing shapes', () => editor.getErasingShapeIds(), [editor]);
  const { props } = wall;
  const hasMarks = Object.keys(marks).length > 0;
  const segments = wallSegments(props).map(({ first, second }) => ({
    first,
    second,
    decorations: props.decorations[segmentKey(first.id, second.id)],
    opacity: hasMarks && markKey(wall.id, first.id, second.id) in marks ? FAINT : 1,
    erasing,
    theme,
  }));
  const stretches = Array.from({ length: Math.ceil(segments.length / STRETCH) }, (_none, index) =>
    segments.slice(index * STRETCH, (index + 1) * STRETCH),
  );
  return (
    <>
      {stretches.map((stretch) => (
        <WallStretch key={stretch[0]?.second.id} segments={stretch} />
      ))}
    </>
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

/** A plan has hundreds of segments, and one is dragged: only those near it are looked at again. */
const STRETCH = 25;

const WallStretch = memo(
  ({ segments }: { segments: SegmentProps[] }): ReactElement => (
    <>
      {segments.map((segment) => (
        <WallSegment key={segmentKey(segment.first.id, segment.second.id)} {...segment} />
      ))}
    </>
  ),
  ({ segments: before }, { segments: after }) =>
    before.length === after.length && after.every((segment, at) => isSame(before[at], segment)),
);

const isSame = (before: SegmentProps | undefined, after: SegmentProps): boolean =>
  before?.first === after.first &&
  before.second === after.second &&
  before.decorations === after.decorations &&
  before.opacity === after.opacity &&
  before.erasing === after.erasing &&
  before.theme === after.theme;

const WallSegment = memo(function WallSegment({
  first,
  second,
  decorations = {},
  opacity,
  erasing,
  theme,
}: SegmentProps): ReactElement {
  const { thickness = 'external' } = first;
  const color = theme[first.color ?? 'black'].solid;
  const look = { color, thickness, opacity };
  const length = distance(first, second);
  const parts: ReactNode[] = [];
  // How far along the segment everything has been drawn.
  let done = 0;
  const wallUpTo = (end: number): void => {
    const [from, to] = [done, Math.max(done, end)].map((at) =>
      between(first, second, at / (length || 1)),
    ) as [VecLike, VecLike];
    parts.push(<WallSegmentPath key={parts.length} from={from} to={to} {...look} />);
  };

  const inOrder = Object.entries(decorations).sort(([, a], [, b]) => a.lerp - b.lerp);
  for (const [key, decoration] of inOrder) {
    const { lerp, size = DECORATION_SIZE, metaShapeId, type } = decoration;
    wallUpTo(lerp * length - size / 2);
    const from = done < length ? between(first, second, done / length) : first;
    const centre = { ...decoration, ...between(first, second, lerp) };
    const Drawing = type === 'door' ? DoorSymbol : WindowSymbol;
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
  const angle = (Math.atan2(along.y, along.x) * 180) / Math.PI;
  const nudge = centre.type === 'window' ? windowNudge[segmentDirection(from, end)] : [0, 0];
  const x = centre.x - (along.x * size) / 2 + (nudge[0] ?? 0);
  const y = centre.y - (along.y * size) / 2 + (nudge[1] ?? 0);
  return `translate(${x}, ${y}) rotate(${angle})`;
}

/** Half the width of a window's bar, so that the bar lies on the middle of the wall. */
const windowNudge = { up: [-2, 0], down: [2, 0], left: [0, 2], right: [0, -2] };

/** A leaf across the wall, and the way it swings. */
export function DoorSymbol({ points, size, color, opacity }: SymbolProps): ReactElement {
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

export function WindowSymbol({ points, size, color, opacity }: SymbolProps): ReactElement {
  return (
    <g opacity={opacity} transform={gapTransform(points, size)} fill={color}>
      <rect x={0} y={0} width={size} height={4} />
      <circle cx={0} cy={2} r={4} />
      <circle cx={size} cy={2} r={4} />
    </g>
  );
}
