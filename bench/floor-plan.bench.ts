/*
 * Measures how long the page is busy with one step of dragging a corner in a plan of 500 walls,
 * against a line of the drawing kit through the same points. Walls and line are built from the
 * same corners and keys, and one open plan serves all runs. Each run puts its shape in, drags the
 * middle corner through 60 frames and removes the shape again.
 */
import { createShapeId, type TLLineShape, type TLShapeId } from 'tldraw';
import { cdp } from 'vitest/browser';
import { openPlan, type Plan } from '../src/quillaven-2.5-canvas/testing/open-plan';
import { wallOf } from '../src/quillaven-2.5-canvas/testing/small-walls';
import { row } from './row';

const WALLS = 500;
const IN_A_ROW = 25;
const STEPS = 60;

/** Corners from left to right and back, row by row, until all walls are drawn. */
const corners = Array.from({ length: WALLS + 1 }, (_none, index) => {
  const line = Math.floor(index / IN_A_ROW);
  const place = index % IN_A_ROW;
  // Even rows run from x 64 to 1600 and odd ones back. Corner 24 is at 1600, 48 and corner 25
  // right below it at 1600, 96, so the walls form one unbroken path.
  return { x: 64 * (line % 2 ? IN_A_ROW - place : place + 1), y: 48 * (line + 1) };
});
/**
 * Padded with zeros, so that the keys sort as text in the order of the corners: a0099 comes before
 * a0100.
 */
const keys = corners.map((_corner, index) => `a${String(index).padStart(4, '0')}`);
/**
 * Each corner names the next one as its neighbour. The slice is empty for the last corner, which
 * has none.
 */
const { props } = wallOf(
  Object.fromEntries(
    corners.map(({ x, y }, index) => [keys[index], [x, y, ...keys.slice(index + 1, index + 2)]]),
  ),
);

let plan: Plan | undefined;

/** The time that the page is busy with one step of a drag, in milliseconds. */
async function dragHandle(type: string, shapeProps: object, tool: string): Promise<number> {
  plan ??= await openPlan();
  const { editor, finger, sketch } = plan;
  const id: TLShapeId = createShapeId();
  sketch.updateCamera();
  editor.createShape({ id, type, x: 0, y: 0, props: shapeProps });
  editor.select(id);
  editor.setCurrentTool(tool);
  const session = cdp();
  // Whatever else this machine does at the time isn't counted.
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  // Corner 250, the first of the eleventh row, at 64, 528.
  const { x, y } = corners[WALLS / 2] as { x: number; y: number };
  finger.onHandle(keys[WALLS / 2] as string);
  const busy = async (): Promise<number> => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN;
  };
  // The first move starts the drag before the clock is read, so that only steps of a running drag
  // count.
  finger.move([x + 50, y]);
  await frame();
  const before = await busy();
  for (let step = 0; step < STEPS; step++) {
    // The finger goes from 50 to 373 to the right of the corner and jumps back after 20 steps. No
    // two steps in a row have the same place, so each one changes the shape.
    finger.move([x + 50 + 17 * (step % 20), y + 17]);
    await frame();
  }
  const after = await busy();
  finger.up([x, y]);
  editor.deleteShape(id);
  // The browser counts in seconds: 0.6 seconds over 60 steps make 10 ms each.
  return ((after - before) * 1000) / STEPS;
}

const frame = (): Promise<unknown> => new Promise(requestAnimationFrame);

const linePoints: TLLineShape['props']['points'] = Object.fromEntries(
  corners.map(({ x, y }, index) => {
    const id = keys[index] as string;
    return [id, { id, index: id as TLLineShape['index'], x, y }];
  }),
);

row({
  name: `One step of a corner dragged in a plan of ${WALLS} walls`,
  unit: 'ms',
  measure: () => dragHandle('wall', props, 'floor-planner'),
  floor: {
    name: `the kit's own line through ${WALLS} points`,
    measure: () => dragHandle('line', { points: linePoints }, 'select'),
  },
});
