// What several rooms have, seen from above.

import { box, paint, path, put, turn } from './strokes.mjs';

const { wood } = paint;

export const linen = '#f3efe6';

export const cloth = '#cfdbe3';

export const cushion = '#e6edf1';

/** @param {number} count @param {(at: number) => string} draw */
export const row = (count, draw) => Array.from({ length: count }, (_, at) => draw(at)).join('');

/** @param {number} count @param {number} x @param {number} y @param {string} ray drawn from the middle upwards */
export const rays = (count, x, y, ray, from = 0) =>
  row(count, (at) => turn(ray, +(from + (at * 360) / count).toFixed(1), x, y));

/** A chair of 24 by 22 with its back at the top. */
export const chair = box(2, 4, 20, 17, cushion, 4) + box(1, 1, 22, 5, wood, 2.4);

/** @param {number} x @param {number} y the chair's middle @param {number} facing */
export const seat = (x, y, facing) => turn(put(chair, x - 12, y - 11, 1), facing, x, y);

/** A sofa with its back on the left. @param {number} w @param {number} h @param {number} seats */
export function sofa(w, h, seats, { arm = 10, back = 12, corner = 5, fill = cloth } = {}) {
  const each = (h - 2 - arm * 2) / seats;
  return (
    box(1, 1, w - 2, h - 2, fill, corner) +
    row(seats, (at) => box(back, 1 + arm + at * each, w - back - 2.4, each, cushion, 4)) +
    path(`M${back} ${1 + arm}H${w - 1}M${back} ${h - 1 - arm}H${w - 1}`)
  );
}
