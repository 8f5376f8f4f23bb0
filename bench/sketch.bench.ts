/*
 * Measures a frame of drawing while a finger moves, with the processor slowed four times: once
 * through the sketch with its five layers, once with plain canvas lines. Both follow the spiral of
 * place and go through frames, which draws a step, waits for the next frame and divides the whole
 * time by 120.
 */
import { Canvas } from '../src/classic-sketch';
import { nextFrame } from '../src/classic-sketch/pictures';
import { onSlowPhone } from './on-slow-phone';
import { row, time } from './row';

const FRAMES = 120;

const area = document.body.appendChild(document.createElement('div'));
const sketch = new Canvas(area, { width: 1024, height: 1024 });
for (const title of ['background', 'grid', 'content', 'text', 'legends']) sketch.newLayer(title);
sketch.setThickness(4);
sketch.setTool('pencil');

/** Round and round, ever wider. */
const place = (frame: number): { clientX: number; clientY: number } => ({
  clientX: 200 + frame * Math.sin(frame / 5),
  clientY: 200 + frame * Math.cos(frame / 5),
});

const press = (type: string, frame: number): boolean =>
  sketch.renderCanvas.dispatchEvent(new MouseEvent(type, place(frame)));

/** How long a frame takes while the finger moves on. */
async function frames(draw: (frame: number) => void): Promise<number> {
  const taken = await onSlowPhone(async () => {
    // Waits for a frame first, so that the clock doesn't start somewhere in the middle of one.
    await nextFrame();
    return time(async () => {
      for (let frame = 1; frame <= FRAMES; frame++) {
        draw(frame);
        await nextFrame();
      }
    });
  });
  return taken / FRAMES;
}

async function stroke(): Promise<number> {
  // Frame 0 has radius 0, so the stroke begins at 200, 200. Pressing and letting go stay outside
  // the clock.
  press('mousedown', 0);
  const taken = await frames((frame) => press('mousemove', frame));
  press('mouseup', FRAMES);
  return taken;
}

async function bareStroke(): Promise<number> {
  const canvas = document.body.appendChild(document.createElement('canvas'));
  Object.assign(canvas, { width: 1024, height: 1024 });
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  const taken = await frames((frame) => {
    // Frames count from 1, so the first line starts at place(0), where the sketch is pressed too.
    const [from, to] = [place(frame - 1), place(frame)];
    context.beginPath();
    context.moveTo(from.clientX, from.clientY);
    context.lineTo(to.clientX, to.clientY);
    context.stroke();
  });
  canvas.remove();
  return taken;
}

row({
  name: 'A frame while a finger draws, on a phone four times slower',
  unit: 'ms',
  measure: stroke,
  floor: { name: 'the same stroke on a bare canvas', measure: bareStroke },
});
