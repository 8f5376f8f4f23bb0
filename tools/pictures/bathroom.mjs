// Bathrooms, seen from above.

import { rays, row } from './furniture.mjs';
import { box, circle, dots, INK, oval, paint, path, picture, turn } from './strokes.mjs';

/**
 * Shapes are strings of SVG joined with `+`, and later ones cover earlier ones: a bowl has to come
 * before its drain and mixer. Coordinates count from the top left, in the units of the width and
 * height given to `picture`. `basin(46, 48, …)` thus puts the drain at 23, 27 and the mixer at 23,
 * 4.6. Sinks 5 and 6 are drawn lying down and turned by 270 degrees around 22, 22, half their
 * length of 44, so that 44 by 29 lands exactly in 29 by 44. Changing the length means moving that
 * centre too.
 */
const { white, stone, steel, water, blue, amber, rose } = paint;

/** @param {number} w @param {number} h @param {string} inner @param {[number, number]} drain */
const tub = (w, h, inner, drain) =>
  box(1, 1, w - 2, h - 2, white, 5) + inner + circle(...drain, 2.4, steel);
/** @param {number} x @param {number} y @param {number} facing */
const mixer = (x, y, facing = 0) =>
  turn(
    box(x - 1.6, y - 1, 3.2, 9, steel, 1.6) + dots(1.6, INK, [x - 5, y + 1], [x + 5, y + 1]),
    facing,
    x,
    y,
  );
/** @param {number} w @param {number} h @param {string} bowl */
const basin = (w, h, bowl) => bowl + circle(w / 2, h / 2 + 3, 1.8, steel) + mixer(w / 2, 4.6);

/** @type {Record<string, string>} */
export const bathroom = {
  'Bath - Spa 1': picture(
    100,
    100,
    tub(
      100,
      100,
      path('M10 10h52q28 4 28 28v52H38Q10 86 10 62z', '#d7ecfa') +
        dots(2, blue, [24, 24], [50, 18], [18, 50], [82, 50], [50, 82], [78, 78]) +
        circle(50, 50, 14, white, `stroke="${water}"`),
      [50, 50],
    ),
  ),
  'Bath - Spa 2': picture(
    105,
    109,
    circle(52.5, 54.5, 51, white) +
      circle(52.5, 54.5, 41, '#d7ecfa') +
      rays(8, 52.5, 54.5, circle(52.5, 21, 2.4, blue)) +
      circle(52.5, 54.5, 18, undefined, `stroke="${water}"`) +
      circle(52.5, 54.5, 2.8, steel),
  ),
  'Bath 1': picture(
    50,
    100,
    tub(50, 100, box(7, 14, 36, 79, '#d7ecfa', 17), [25, 24]) + mixer(25, 4),
  ),
  'Bath 2': picture(
    49,
    101,
    tub(49, 101, box(6, 14, 37, 80, '#d7ecfa', 5), [24.5, 24]) + mixer(24.5, 4),
  ),
  'Bath 3': picture(
    47,
    100,
    box(1, 1, 45, 98, white, 22) + box(6, 6, 35, 88, '#d7ecfa', 17) + circle(23.5, 50, 2.4, steel),
  ),
  'Bath 4-1': picture(
    134,
    65,
    box(1, 1, 132, 63, stone, 2) +
      path('M1 14h132M1 51h132M18 1v63M116 1v63', undefined, `stroke="${steel}"`) +
      box(19, 9, 96, 47, white, 23) +
      box(24, 14, 86, 37, '#d7ecfa', 18) +
      circle(98, 32.5, 2.4, steel) +
      mixer(127, 32.5, 90),
  ),
  'Bath 4': picture(
    48,
    100,
    tub(48, 100, path('M8 16h32v50q0 27-16 27T8 66z', '#d7ecfa'), [24, 25]) + mixer(24, 5),
  ),
  'Bathroom Sink 1': picture(
    46,
    48,
    basin(46, 48, box(1, 1, 44, 46, white, 4) + oval(23, 28, 17, 14, '#d7ecfa')),
  ),
  'Bathroom Sink 2': picture(
    48,
    40,
    basin(48, 40, box(1, 1, 46, 38, white, 12) + box(7, 12, 34, 22, '#d7ecfa', 9)),
  ),
  'Bathroom Sink 3': picture(
    45,
    39,
    basin(
      45,
      39,
      path('M1 5q0-4 4-4h35q4 0 4 4v10q-2 23-21.5 23T1 15z', white) +
        path('M7 13h31q-2 19-15.5 19T7 13z', '#d7ecfa'),
    ),
  ),
  'Bathroom Sink 4': picture(
    43,
    35,
    basin(43, 35, oval(21.5, 17.5, 20.4, 16.4, white) + oval(21.5, 20, 14.4, 10.4, '#d7ecfa')),
  ),
  'Bathroom Sink 5': picture(
    29,
    44,
    turn(
      basin(44, 29, box(1, 1, 42, 27, white, 2) + box(5, 11, 34, 13.4, '#d7ecfa', 3)),
      270,
      22,
      22,
    ),
  ),
  'Bathroom Sink 6': picture(
    30,
    44,
    turn(basin(44, 30, box(1, 1, 42, 28, white, 13) + oval(22, 18, 15, 8, '#d7ecfa')), 270, 22, 22),
  ),
  'Bathroom Sink 7': picture(
    30,
    28,
    basin(30, 28, path('M1 1h28v8Q27 27 15 27T1 9z', white) + oval(15, 16, 9, 6.6, '#d7ecfa')),
  ),
  'Bathroom Vanity 1': picture(
    42,
    114,
    box(1, 1, 40, 112, amber, 2) +
      box(8, 12, 30, 36, white, 8) +
      box(12, 16, 22, 28, '#d7ecfa', 7) +
      box(8, 66, 30, 36, white, 8) +
      box(12, 70, 22, 28, '#d7ecfa', 7) +
      mixer(5, 30, 270) +
      mixer(5, 84, 270) +
      dots(1.6, steel, [24, 30], [24, 84]),
  ),
  'Bathroom Vanity 2': picture(
    102,
    32,
    box(1, 1, 100, 30, amber, 2) +
      box(32, 4, 38, 24, white, 10) +
      box(36, 9, 30, 15, '#d7ecfa', 7) +
      mixer(51, 3) +
      circle(15, 15, 5, white) +
      box(82, 8, 10, 14, rose, 2),
  ),
  'Toilet 1': picture(
    34,
    40,
    box(3, 1, 28, 11, white, 3) +
      path('M5 13h24q4 8 1 16-4 10-13 10T4 29q-3-8 1-16z', white) +
      oval(17, 26, 8.4, 9, '#d7ecfa') +
      circle(17, 6, 1.8, steel),
  ),
  'Toilet 2': picture(
    33,
    53,
    box(1, 1, 31, 13, white, 3) +
      path('M9 14h15v5q7 6 7 15 0 18-14.5 18T2 34q0-9 7-15z', white) +
      oval(16.5, 35, 9.4, 12, '#d7ecfa') +
      box(12.5, 5.4, 8, 4, steel, 2),
  ),
  'Toilet 3': picture(
    31,
    31,
    path('M3 1h25v13q0 16-12.5 16T3 14z', white) +
      oval(15.5, 17, 7.8, 8.4, '#d7ecfa') +
      path('M3 6h25'),
  ),
  'Shower Curved Corner': picture(
    69,
    67,
    path('M1 1h67v27Q66 66 28 66H1z', white) +
      path('M6 6h57v22Q60 61 28 61H6z', '#d7ecfa') +
      circle(16, 16, 7, steel) +
      dots(1, white, [13, 14], [18, 13], [16, 18], [20, 17]) +
      circle(34, 34, 2.8, steel),
  ),
  'Shower Square 1': picture(
    67,
    67,
    box(1, 1, 65, 65, white, 2) +
      path('M1 1l65 65M66 1 1 66', undefined, `stroke="${water}"`) +
      circle(33.5, 33.5, 5, white) +
      circle(33.5, 33.5, 2, INK) +
      circle(12, 33.5, 6, steel),
  ),
  'Shower Square 2': picture(
    67,
    67,
    box(1, 1, 65, 65, white, 2) +
      box(6, 6, 55, 55, '#d7ecfa', 3) +
      row(5, (at) =>
        path(`M${14 + at * 9.8} 50v8`, undefined, `stroke="${steel}" stroke-width="2"`),
      ) +
      box(25.5, 8, 16, 16, steel, 3) +
      dots(1.1, white, [30, 13], [37, 13], [30, 19], [37, 19]),
  ),
};
