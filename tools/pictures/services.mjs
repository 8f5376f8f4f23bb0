// Water, gas, power and what belongs to them.

import { drops } from './motifs.mjs';
import {
  BLUE,
  box,
  circle,
  dots,
  GREEN,
  INK,
  oval,
  paint,
  path,
  plain,
  put,
  RED,
  text,
  thin,
  turn,
} from './strokes.mjs';

/**
 * Lower-case blue and red are colours for a fill, as in the solar panel and the dot of the smoke
 * alarm. The imported BLUE and RED are complete stroke attributes for the third argument of path,
 * so the two kinds cannot be swapped.
 */
const { white, stone, steel, bark, soil, water, blue, red, orange, yellow } = paint;

/**
 * The wire is drawn first, from x 15, and the sheath, which ends at 16, hides its first unit, so
 * the wire seems to come out of the pipe. y is the top of the sheath, 4 high, hence the wire at y
 * + 2.
 */
const conduit = (/** @type {number} */ y, /** @type {string} */ wire) =>
  path(`M15 ${y + 2}h7.4`, undefined, `${wire} stroke-width="1.8"`) +
  box(1.4, y, 14.6, 4, orange) +
  path(`M5 ${y}v4M8 ${y}v4`);
/**
 * A step of 7.4 leaves 3.4 between the pipes. The last ends at 21.4, which gives the same margin
 * of 2.6 below as above.
 */
const conduits = conduit(2.6, RED) + conduit(10, BLUE) + conduit(17.4, GREEN);
/**
 * One blade, rooted at 12 12, is repeated at four quarter turns. The hub comes last to cover the
 * point where they meet, and join('') keeps commas out of the markup.
 */
const fan =
  circle(12, 12, 10, white) +
  [0, 90, 180, 270]
    .map((by) => turn(path('M12 12q-4.6-2.6-3-7.6 4.6-.8 3 7.6z', steel), by))
    .join('') +
  circle(12, 12, 1.6, INK);
/**
 * The lid follows the body because it has to hide the body's straight top edge at y 6. Its
 * half-width of 9 matches the 18-wide box.
 */
const tank =
  box(3, 6, 18, 15.4, water, 1) +
  oval(12, 6, 9, 3.2, white) +
  path('M3 11.4q9 4 18 0M3 16q9 4 18 0') +
  path('M21 19h1.8');
const tap =
  path('M2 9h9q6.4 0 6.4 7h-4.6q0-2.8-2.4-2.8H2z', steel) +
  path('M8 9V5.4M4 4.4h8', undefined, 'stroke-width="2.2"') +
  path('M2 7v8');
const manhole = (/** @type {string} */ fill, /** @type {string} */ letter) =>
  circle(12, 12, 10, fill) + circle(12, 12, 7.8, white) + text(letter, 12, 16.2, 11.5);
/**
 * At scale 0.3 the flame's axis lands on 8.4 + 12 * 0.3 = 12, the middle of the tank, and its foot
 * on 4.8 + 22 * 0.3 = 11.4, clear of the line at 14.4.
 */
const heater =
  box(6, 2, 12, 17, white, 3) +
  path('M9 19v3.4M15 19v3.4M6 14.4h12') +
  put(
    path(
      'M12 2q1 5 4.6 8 3 3 2.2 6.6Q17.6 22 12 22t-6.8-5.4Q4.6 12 8 9q.8 2 2 2.4Q9.4 6 12 2z',
      orange,
    ),
    8.4,
    4.8,
    0.3,
    0.9,
  );
const phone = path(
  'M6.4 2.4l4 4.4-2 2.6q1.8 4 5.8 6l2.6-2 4.6 3.8q-.6 4.4-4.2 4.4Q7 20.4 2.4 7.4q0-4 4-5z',
  white,
);
const box3d =
  path('M3 7.4 12 3l9 4.4v10L12 21.8l-9-4.4z', stone) + path('M3 7.4l9 4.4 9-4.4M12 11.8v10');
const bolt = path('M13.4 4.4l-5.8 8.8h4l-1 6.4 6-9h-4z', yellow);
const leak =
  path('M1.6 8h7.4V5.4h6V8h7.4v6h-7.4v2H9v-2H1.6z', steel) +
  path('M12 5.4V16', undefined, `${RED}`) +
  drops([8, 20], [12.4, 20.6], [16.6, 19.6]);
/**
 * The disc must follow the band and its two flanges, and the letter must follow the disc, or it
 * would be painted over.
 */
const mains = (/** @type {string} */ fill, /** @type {string} */ letter) =>
  box(1.6, 7.4, 20.8, 9.2, fill) +
  path('M5 5.4v13.2M19 5.4v13.2', undefined, 'stroke-width="2.4"') +
  circle(12, 12, 5.8, white) +
  text(letter, 12, 15.4, 9.4);
/**
 * The same route is stroked twice, 6 wide and then 3.6 wide in the given colour, which leaves a
 * rim of 1.2 on either side. Both routes have to be edited together.
 */
const gasPipe = (/** @type {string} */ fill) =>
  path('M1.6 15h7v-5h13.8', undefined, 'stroke-width="6"') +
  path('M1.6 15h7v-5h13.8', undefined, `stroke="${fill}" stroke-width="3.6"`) +
  path('M15 10V5M12 4.6h6', undefined, 'stroke-width="2.2"') +
  text('GAS', 15.4, 21.6, 7);
const grate =
  box(3, 3, 18, 18, stone, 1.6) +
  path('M7 6.4v11.2M10.4 6.4v11.2M13.6 6.4v11.2M17 6.4v11.2', undefined, 'stroke-width="2"');
const conducive = tap + drops([15.4, 19.4]) + path('M2 21.8h9q2-3 5 0h6');

/** @type {Record<string, string>} */
export const pest = {
  'Air Condiitoner':
    box(1.6, 4, 20.8, 9, white, 2) +
    path('M4.6 10h14.8M18.4 7h.8') +
    path('M6 16q1.6 2 0 5M12 16q1.6 2 0 5M18 16q1.6 2 0 5', undefined, BLUE),
  'Conduits Thin': thin(conduits),
  Conduits: conduits,
  'Fan Vent _': fan,
  'Garden Tap': tap + path('M15.2 16v3.4q0 2.4-3 2.4H4', undefined, `${GREEN} stroke-width="2.2"`),
  'Gully Trap':
    box(3, 3, 18, 18, stone, 1) +
    circle(12, 12, 6.4, white) +
    path('M8.6 9h6.8M7 12h10M8.6 15h6.8'),
  'Meter Box':
    box(3, 2, 18, 20, stone, 1.6) +
    circle(12, 9, 4.8, white) +
    path('M12 9l2.4-2.4') +
    path('M7 17.4h10', undefined, 'stroke-width="2"'),
  'Power Pole':
    path('M12 22.4V1.8', undefined, `stroke="${bark}" stroke-width="2.8"`) +
    path('M4 6h16M6.4 11h11.2', undefined, 'stroke-width="2.2"') +
    path('M5 6V3M19 6V3M7.6 11V8.4M16.4 11V8.4'),
  'Smoke Alarm':
    circle(12, 12, 6.8, white) +
    circle(12, 12, 3) +
    dots(1.1, red, [12, 12]) +
    path(
      'M3.4 6.4a10.4 10.4 0 0 0 0 11.2M20.6 6.4a10.4 10.4 0 0 1 0 11.2',
      undefined,
      `${RED} stroke-width="1.9"`,
    ),
  'Solar Panel':
    path('M5.4 4h13.2l3.8 13H1.6z', blue) +
    path('M9.8 4 8.6 17M14.2 4l1.2 13M4.2 8.4h15.6M2.8 12.8h18.4', undefined, 'stroke="#fff"') +
    path('M12 17v4.6M8 21.6h8'),
  'Water Tank Blue': tank,
};

/** @type {Record<string, string>} */
export const shared = {
  'Condusive Conditions': conducive,
  Drain: grate,
  'Gas Mains - Yellow 1': mains(yellow, 'G'),
  'Gas Mains - Yellow 2': gasPipe(yellow),
  'Gas Mains': plain(mains(yellow, 'G')),
  'Hot Water Service': heater,
  'Leaking Tap': put(tap, 0, -2, 1) + drops([15.2, 17.6], [15.2, 21.8]),
  'Phone Line': phone,
  'Sewer Mains - Color': manhole(soil, 'S'),
  'Sewer Mains': plain(manhole(soil, 'S')),
  Tap: tap,
  'Utility Box-1': box3d + put(bolt, 9, 8.4, 0.54, 0.9),
  'Utility Box': box(4, 2, 16, 20, stone, 1.6) + bolt,
  'Water Leak - Color': leak,
  'Water Leak': plain(leak),
  'Water Mains - Color': mains(water, 'W'),
  'Water Mains': plain(mains(water, 'W')),
};
