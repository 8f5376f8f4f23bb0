/*
 * Plays pointer events on a pad and reads back its strokes, its pixels and its calls of
 * `onUpdate`. `beforeEach` makes a new host and empties the record of the shared mock, so that
 * counts start from zero. `draw` plays a whole gesture, while `touch` sends one event, for a
 * finger that stays down.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { find, SignaturePad, type Stroke } from '.';

let host: HTMLElement;
const onUpdate = vi.fn();

beforeEach(() => {
  document.body.innerHTML = '<div style="width: 300px"></div>';
  host = find(document, 'div');
  onUpdate.mockClear();
});

/** A finger on the pad: down at the first point, over the others, and up. */
function draw(pad: SignaturePad, points: [x: number, y: number][], pointerId = 1): void {
  touch(pad, 'pointerdown', points[0], pointerId);
  for (const point of points.slice(1)) touch(pad, 'pointermove', point, pointerId);
  touch(pad, 'pointerup', points.at(-1), pointerId);
}

function touch(pad: SignaturePad, type: string, [x, y] = [0, 0], pointerId = 1): void {
  const { left, top } = pad.canvas.getBoundingClientRect();
  const place = { clientX: left + x, clientY: top + y, pointerId };
  // Moves and lifts are listened for on `window`, so the event has to bubble up from the canvas.
  pad.canvas.dispatchEvent(new PointerEvent(type, { ...place, bubbles: true }));
}

const isDark = ({ canvas }: SignaturePad, x: number, y: number): boolean => {
  const dots = canvas.width / canvas.clientWidth;
  // A canvas is transparent until something is drawn, so opacity, over 100 of 255, tells ink from
  // paper whatever its colour.
  return (canvas.getContext('2d')?.getImageData(x * dots, y * dots, 1, 1).data[3] ?? 0) > 100;
};

test('a finger leaves one unbroken line, which another pad draws again', () => {
  const pad = new SignaturePad(host, { onUpdate });
  const points: [number, number][] = [
    [20, 20],
    [60, 100],
    [100, 20],
    [140, 100],
  ];
  draw(pad, points);
  const { strokes } = pad;
  expect(strokes[0]).toMatchObject({ mx: 20, my: 20 });
  expect(strokes.at(-1)).toMatchObject({ lx: 140, ly: 100 });
  for (const [index, { mx, my }] of strokes.slice(1).entries()) {
    expect(strokes[index]).toMatchObject({ lx: mx, ly: my });
  }
  expect(onUpdate).toHaveBeenCalledExactlyOnceWith(pad, pad.canvas);

  const again = new SignaturePad(host, { strokes: JSON.parse(JSON.stringify(strokes)), onUpdate });
  expect(again.strokes).toEqual(strokes);
  expect([isDark(again, 40, 60), isDark(again, 200, 60)]).toEqual([true, false]);
  expect(onUpdate).toHaveBeenCalledOnce();
});

test('a tap leaves a dot that can be seen, and a resting hand leaves nothing', () => {
  const pad = new SignaturePad(host);
  touch(pad, 'pointerdown', [50, 50]);
  // Finger 2 comes while finger 1 is down, so its press, moves and lift are ignored; lifting
  // finger 1 then gives a dot one pixel long.
  draw(
    pad,
    [
      [200, 100],
      [250, 100],
    ],
    2,
  );
  touch(pad, 'pointerup', [50, 50]);
  expect(pad.strokes).toEqual([{ mx: 50, my: 50, lx: 51, ly: 50 }]);
});

test('what goes beyond the paper is cut off', () => {
  const pad = new SignaturePad(host);
  draw(pad, [
    [270, 60],
    [320, 60],
    [500, 60],
    [600, 60],
  ]);
  // A piece that starts on the paper is kept whole, so starts are compared: the first curve, from
  // 270 to 295 in 7 pieces, keeps the one from 278.2 to 282.8 and drops the next.
  const ends = pad.strokes.map(({ mx }: Stroke) => mx);
  expect(ends.length).toBeGreaterThan(0);
  expect(Math.max(...ends)).toBeLessThanOrEqual(280);
});

test('a pad that is shown smaller stores the pixels of its full size', () => {
  const pad = new SignaturePad(host, { width: 400 });
  expect(pad.canvas.clientWidth).toBeLessThan(300);
  const scale = 400 / pad.canvas.clientWidth;
  draw(pad, [[100, 50]]);
  expect(pad.strokes[0]?.mx).toBeCloseTo(100 * scale, 0);
  expect(pad.strokes[0]?.my).toBeCloseTo(50 * scale, 0);
});

test('it can be cleared, unless it only shows', () => {
  const strokes = [{ mx: 10, my: 60, lx: 90, ly: 60 }, null];
  const pad = new SignaturePad(host, { strokes, onUpdate });
  find(host, '.clearButton a').click();
  expect([pad.strokes, isDark(pad, 50, 60)]).toEqual([[], false]);
  expect(onUpdate).toHaveBeenCalledOnce();

  // Spreading the list makes a record with the keys 0 and 1; the null under 1 is dropped, which
  // leaves one stroke.
  const shown = new SignaturePad(host, { strokes: { ...strokes }, readOnly: true });
  draw(shown, [[100, 50]]);
  expect(shown.strokes).toHaveLength(1);
  expect(host.querySelector('.clearButton')).toBeNull();
});
