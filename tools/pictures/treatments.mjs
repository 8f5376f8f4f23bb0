// What is done about pests, and where.

import {
  brickWall,
  concrete,
  door,
  drop,
  drops,
  duster,
  foam,
  house,
  seen,
  slab,
} from './motifs.mjs';
import { BLUE, box, circle, dots, INK, paint, path, plain, put, RED } from './strokes.mjs';

/**
 * These serve as fills. Where a shape below passes undefined in their place, it only holds that
 * position, so that the stroke attributes can come third.
 */
const { white, stone, steel, soil, water, blue, orange, yellow } = paint;

/**
 * What is added later is painted on top. The needle, down to 17, goes in ahead of the slab, and
 * the blue line from 13 to 17.6 after it, so that the slab can't cover the blue.
 */
const injector =
  path('M9 2.4h6v3.4H9zM10.4 5.8h3.2v4h-3.2z', steel) +
  path('M5.6 2.4h12.8M12 9.8V17') +
  slab +
  path('M12 13v4.6', undefined, `${BLUE} stroke-width="2"`);
/**
 * The strokes stand at x 5, 12 and 19. The dashes of `Evidence of Previous Treatment-1` run above
 * them at the same three places, so move both together.
 */
const plugs = slab + path('M5 13v4M12 13v4M19 13v4', undefined, `${BLUE} stroke-width="2.6"`);
/**
 * The four dots sit on the ring itself: its radius is 9.6 around 12, 12, which gives 12 - 9.6 =
 * 2.4 and 12 + 9.6 = 21.6. A new radius needs new dots.
 */
const loop =
  circle(12, 12, 9.6, undefined, `${BLUE} stroke-width="2"`) +
  put(house, 5.2, 4.8, 0.57, 1.1) +
  dots(1.5, blue, [12, 2.4], [2.4, 12], [21.6, 12], [12, 21.6]);
const can =
  path('M8.4 8h7.2v13.6H8.4z', orange) +
  path('M8.4 8q0-3 3.6-3t3.6 3') +
  box(10.4, 2, 3.2, 3, white) +
  path('M8.4 13h7.2');
/**
 * They reach to x 9.8 at most (8 + 1.8), which leaves room for the can once `Foaming` has moved it
 * 4 to the right.
 */
const bubbles =
  circle(5, 6, 2.6, white) +
  circle(3.6, 11, 1.8, white) +
  circle(8, 3.6, 1.8, white) +
  circle(6.6, 10, 1.7, white);
const puff = dots(0.9, INK, [21.4, 2], [22.4, 5], [19.6, 7.4], [22.6, 8.4]);
const moisture = drop + path('M9 15.6q.4 2.4 3 2.8', undefined, 'stroke="#fff" stroke-width="1.6"');
/**
 * Goes from back to front. The needle starts at 12, 13.2, inside the white screen that ends at
 * 13.6, and would vanish under it if it came first.
 */
const meter =
  box(6.4, 6.4, 11.2, 15.8, yellow, 2) +
  path('M9.4 6.4V1.8M14.6 6.4V1.8') +
  box(8.6, 9, 6.8, 4.6, white) +
  path('M12 13.2l2-3');
/**
 * The handle starts at 17, 19, about 4.5 from the middle of the lens. The lens has a radius of
 * 4.4, so the two meet at the rim.
 */
const inspect =
  path('M3 4h11l5 5v13H3z', white) +
  path('M6 9h6M6 12.6h4') +
  path('M17 19l4.4 4', undefined, 'stroke-width="2.4"') +
  circle(14, 15.6, 4.4, water);
/**
 * The smaller disc leaves a dark ring 2.8 wide (5.8 - 3). It has no stroke, as an outline would
 * eat into that difference.
 */
const invasive =
  brickWall + circle(12, 12, 5.8, INK) + circle(12, 12, 3, '#546e7a', 'stroke="none"');
const fillPoint =
  circle(12, 12, 10, blue) +
  circle(12, 12, 7, white) +
  path('M12 6.8v8M8.6 11.6l3.4 3.6 3.4-3.6', undefined, `${BLUE} stroke-width="2.2"`);
/**
 * The upright pipe goes up to 6, past the foot of the funnel at 7.4 (2.4 + 5). The funnel is drawn
 * after it and hides the overlap, so no gap shows between them.
 */
const fillPipe =
  box(3, 12.6, 18, 9, soil) +
  path('M3 18h18', undefined, `${BLUE} stroke-width="2.4"`) +
  path('M12 18V6', undefined, `${BLUE} stroke-width="2.4"`) +
  path('M7.6 2.4h8.8l-2.6 5h-3.6z', water) +
  drops([6, 21], [18, 21]);
/**
 * Draws one nozzle for each x. For 4, the stem goes from 4, 19.6 up to 4, 14, and the V above it
 * from 2, 10.6 through 4, 12.6 to 6, 10.6. Without the join, the array would put commas between
 * the paths when it becomes text.
 */
const sprayPoint =
  path('M2 19.6h20', undefined, `${BLUE} stroke-width="2.6"`) +
  [4, 12, 20].map((x) => path(`M${x} 19.6V14M${x - 2} 10.6l2 2 2-2`, undefined, BLUE)).join('') +
  drops([4, 6], [12, 6], [20, 6]);
const rod =
  path('M4 21.6 17 6.4', undefined, `stroke="${steel}" stroke-width="3"`) +
  path('M15 4.4 19.4 8.4 22 2z', yellow) +
  drops([4, 15]);
const rodInSoil =
  box(2, 10, 20, 12, soil) +
  path('M12 1.8V18', undefined, 'stroke-width="2.2"') +
  path('M8.4 2h7.2', undefined, 'stroke-width="2.6"') +
  drops([8, 17], [16, 17], [12, 20.4]);
const sprayer =
  path('M8 9.4h8v12.4H8z', yellow) +
  path('M10 9.4V6h5v3.4M15 4.4h-6L7 7.4M17 2.6v4M15 4.6h2') +
  dots(0.8, blue, [4.4, 3], [3, 5.6], [4.6, 8], [1.6, 3.4], [1.4, 8]);
const drill =
  path('M3 3h11.4v6H10l-1 8.4H4.4L5.6 9H3z', yellow) +
  path('M14.4 4.4h3v3.2h-3zM17.4 6H23') +
  path('M4 17.4h5.4v3H4z', steel);
/**
 * The arrow's tip is at 12, 10.2 (7.2 + 3), which keeps it 2.8 above the mouth of the hole at 13.
 */
const hole =
  slab + box(10, 13, 4, 6.4, INK) + path('M12 2v8M9 7.2l3 3 3-3', undefined, 'stroke-width="1.8"');

/** @type {Record<string, string>} */
export const pest = {
  'Chemical Drill & Inject-1': injector + drops([7, 21.8], [12, 22], [17, 21.8]),
  'Chemical Drill & Inject':
    put(drill, 5, -0.6, 0.64) +
    slab +
    drops([8, 21.8], [12, 22], [16, 21.8]) +
    path('M19.6 6v11', undefined, `${BLUE} stroke-width="2"`),
  'Chemical Treated Zone':
    box(2, 2, 20, 20, '#d7ecfa', 0, `${BLUE} stroke-width="1.8" stroke-dasharray="3 2.6"`) +
    put(drop, 5, 4.6, 0.6),
  'Chemical Trenching':
    path('M1.6 7h6l1.8 12h5.2l1.8-12h6v15H1.6z', soil) +
    path('M9 15.4h6l-.5 3.6h-5z', water) +
    drops([12, 4], [12, 10]),
  'Concrete Cut & Treated Areas':
    concrete +
    path('M2 12h20', undefined, `${RED} stroke-width="2.2" stroke-dasharray="3 2.4"`) +
    put(drop, 12.6, 12.4, 0.46),
  'Door Seal Treatment-1':
    door +
    path('M4 2v18M20 2v18', undefined, `${BLUE} stroke-width="2" stroke-dasharray="2.4 2.6"`),
  'Door Seal Treatment': door + path('M4 20V1.4h16V20', undefined, `${BLUE} stroke-width="2"`),
  'Door Sill Treatment':
    put(door, 2.4, -1, 0.8) +
    path('M3 17.6h18', undefined, `${BLUE} stroke-width="2.6"`) +
    drops([6, 21], [12, 21.4], [18, 21]),
  'Evidence of Previous Treatment-1':
    plugs + path('M5 2.4v8M12 2.4v8M19 2.4v8', undefined, 'stroke-dasharray="1.6 2.4"'),
  'Evidence of Previous Treatment': seen(plugs),
  Novithor: loop,
  'Termguard Termination Point':
    path('M1.6 14h10', undefined, `${BLUE} stroke-width="2.8"`) +
    box(11, 5, 11, 15, stone, 1.6) +
    circle(16.5, 12.5, 3.4, blue) +
    path('M16.5 10.4v4.2', undefined, 'stroke="#fff"'),
};

/** @type {Record<string, string>} */
export const pestAtHand = {
  'Reticulation Fill Point-1': fillPipe,
  'Reticulation Fill Point': fillPoint,
};

/** @type {Record<string, string>} */
export const pestLater = {
  'Reticulation Point': sprayPoint,
};

/** @type {Record<string, string>} */
export const shared = {
  'Bulb Duster': duster + puff,
  'Drill Hole': hole,
  'Foaming-1': foam,
  Foaming: put(can, 4, 0, 1) + bubbles,
  'High Moisture Reading - Color': put(meter, -2.4, 0, 1) + put(drop, 14.4, 8, 0.4),
  'High Moisture Reading': plain(put(meter, -2.4, 0, 1) + put(drop, 14.4, 8, 0.4)),
  'Invasive Inspection-1': invasive,
  'Invasive Inspection': inspect,
  'Moisture Detected': moisture,
  'Rod-1': rodInSoil,
  Rod: rod,
  Spray: sprayer,
};
