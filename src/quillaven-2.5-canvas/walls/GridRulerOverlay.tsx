/*
 * Draws an SVG over the window whose top and left bands show ticks and numbers for the units of
 * the sheet. The zoom, the visible page bounds and the sheet's own props are read as live values,
 * and scaleOf turns them into one Scale for each direction. Both bands pass their scale to marksOf
 * and labelsOf, which walk the same positions from unitsInView, so a number stays with its tick. A
 * band itself decides only how a place along the window becomes a line or a text.
 */
import { type ReactElement, type ReactNode, useEffect, useState } from 'react';
import { useEditor, useValue } from 'tldraw';
import { sheetOf } from '../sheet/grid-shape';
import { toSketchUnits } from '../sheet/units';

const BAND = 32;

/** The ticks inside a unit: from which zoom each shows and from which it is long, and where. */
const ticks = [
  { min: 1.5, mid: 4, step: 1 },
  { min: 1.5, mid: 4, step: 3 },
  { min: 0.7, mid: 4, step: 2 },
  { min: 0, mid: 1, step: 0 },
];

/** One direction of the ruler, in pixels of the screen. */
interface Scale {
  /** Which unit comes first, and where it begins. */
  firstUnit: number;
  start: number;
  /** Pixels in a unit, and how many units are drawn after the first. */
  unit: number;
  count: number;
  zoom: number;
  name: string;
}

/**
 * With 64 pixels to a unit, zoom 2 and the view's edge at 100, a unit is 128 wide, the first one
 * is number 1 and it starts at -200 % 128 = -72, partly out of view. With the edge at -50 the
 * sheet begins inside the window, so number 0 starts at 100.
 */
function scaleOf(
  { zoom, name, pixels }: { zoom: number; name: string; pixels: number },
  edge: number,
  length: number,
): Scale {
  const unit = pixels * zoom;
  const sheetEdge = -edge * zoom;
  const all = Math.ceil(length / unit);
  return {
    firstUnit: Math.max(0, Math.floor(edge / pixels)),
    start: Math.max(sheetEdge, 0) + (edge < 0 ? 0 : sheetEdge % unit),
    unit,
    count: zoom < all ? Math.ceil(length / pixels) : all,
    zoom,
    name,
  };
}

/** Two bands along the window that measure the sheet. */
export function GridRulerOverlay(): ReactElement | null {
  const editor = useEditor();
  const sheet = useValue('sheet', () => sheetOf(editor), [editor]);
  const zoom = useValue('zoom', () => editor.getZoomLevel(), [editor]);
  const view = useValue('view', () => editor.getViewportPageBounds(), [editor]);
  const padding = useValue('padding', () => editor.getCameraOptions().constraints?.padding, [
    editor,
  ]);
  const { width, height } = useWindowSize();
  // This return has to stay below the hooks, which React needs to run in the same order at every
  // render. A sheet without the prop shows its ruler: only an explicit false hides it.
  if (!sheet || sheet.props.showRuler === false) return null;

  const { w, h, pixelToUnit = 64, rulerUnit: name = 'm' } = sheet.props;
  const pixels = toSketchUnits(pixelToUnit, name);
  const room = width - (padding?.x ?? 0) / 2;
  const across = width < w ? Math.max(w, room) : Math.min(w, room);
  const down = height < h ? Math.max(h, height - (padding?.y ?? 0) / 2) : Math.min(h, height);
  const units = { zoom, name, pixels };
  // SVG paints in order, so the white strip along the top covers marks of the left band that run
  // up into the corner.
  return (
    <svg className="sketch-ruler" width={width} height={height} aria-hidden="true">
      <rect width={BAND} height={height} fill="white" />
      <LeftBand scale={scaleOf(units, view.y, down)} end={height} />
      <rect width={BAND} height={BAND} fill="white" />
      <rect width={width} height={BAND} fill="white" />
      <TopBand scale={scaleOf(units, view.x, across)} end={width} />
    </svg>
  );
}

function useWindowSize(): { width: number; height: number } {
  const measure = () => ({ width: innerWidth, height: innerHeight });
  const [size, setSize] = useState(measure);
  useEffect(() => {
    // The effect measures once more on mounting, since the window may have changed size between
    // the first render and the listener.
    const follow = (): void => setSize(measure());
    follow();
    addEventListener('resize', follow);
    return () => removeEventListener('resize', follow);
  }, []);
  return size;
}

interface BandProps {
  scale: Scale;
  /** Where the window ends. */
  end: number;
}

function TopBand({ scale, end }: BandProps): ReactElement {
  const { zoom } = scale;
  return (
    <>
      {marksOf(scale, end, ({ min, mid }, place) => {
        const width = zoom >= min * mid ? zoom : 1;
        // A stroke is centred on its line, so half its width is added to make the tick begin
        // exactly at its place.
        const x = place + width / 2;
        return <line x1={x} x2={x} y1={0} y2={zoom >= mid ? 10 : 8} strokeWidth={width} />;
      })}
      {labelsOf(scale, end, (place) => ({ x: place, y: 24 }))}
    </>
  );
}

function LeftBand({ scale, end }: BandProps): ReactElement {
  const { zoom } = scale;
  return (
    <>
      {marksOf(scale, end, ({ mid }, place) => {
        const width = zoom >= mid ? zoom : 1;
        const y = place + width / 2;
        return <line x1={0} x2={zoom >= mid ? 16 : 8} y1={y} y2={y} strokeWidth={width} />;
      })}
      {labelsOf(scale, end, (place) => ({ x: 5, y: place }))}
    </>
  );
}

/** The positions in the run whose units can be seen. */
function* unitsInView({ start, unit, count }: Scale, end: number): Generator<number> {
  const first = Math.max(0, Math.floor(-start / unit) - 1);
  // The last position is included, which gives the final unit its closing tick. A start of -72,
  // units of 128 and an end of 1000 give 9, or fewer if the count is lower.
  const last = Math.min(count, Math.ceil((end - start) / unit));
  for (let position = first; position <= last; position++) yield position;
}

function marksOf(
  scale: Scale,
  end: number,
  draw: (tick: (typeof ticks)[number], place: number) => ReactNode,
): ReactNode[] {
  const shown = ticks.filter(({ min }) => scale.zoom >= min);
  return [...unitsInView(scale, end)].map((position) => (
    <g key={position} stroke="black">
      {shown.map((tick) => {
        // For a unit of 128 pixels the steps 1, 2 and 3 of 4 fall at 32, 64 and 96, and the whole
        // unit's own tick at 0.
        const inside = (scale.unit / tick.mid) * tick.step;
        const place = scale.start + position * scale.unit + inside;
        return <g key={tick.step}>{draw(tick, place)}</g>;
      })}
    </g>
  ));
}

function labelsOf(
  scale: Scale,
  end: number,
  at: (place: number) => { x: number; y: number },
): ReactNode[] {
  const { firstUnit, start, unit, zoom, name } = scale;
  const label = (number: number, place: number): ReactElement => (
    <text key={number} {...at(place)}>
      {number}
      {name}
    </text>
  );
  return [...unitsInView(scale, end)].flatMap((position) => {
    const number = firstUnit + position;
    const place = start + position * unit;
    // At zoom 0.5 and below only every fourth position of the run is numbered, and from zoom 20 on
    // none is.
    const hasWhole = zoom > 0.5 ? zoom < 20 : position % 4 === 0;
    const hasHalf = zoom > 1.5 && zoom < 20;
    return [
      ...(hasWhole ? [label(number, place)] : []),
      ...(hasHalf ? [label(number + 0.5, place + unit / 2)] : []),
    ];
  });
}
