// Things that several symbols show, each drawn on a square of 24 by 24.

import { both, box, circle, dots, INK, oval, paint, path, put } from './strokes.mjs';

/**
 * The colour text stays readable in the finished motifs, and other modules use that: the wood rot
 * picture swaps wood for soil throughout eatenTimber. A new colour in that motif should therefore
 * differ from wood unless it is to change as well.
 */
const {
  white,
  grey,
  stone,
  steel,
  wood,
  bark,
  soil,
  leaf,
  water,
  red,
  orange,
  yellow,
  amber,
  brick,
} = paint;

/**
 * Legs and feelers are given for the left side and passed through both, while the body sits on the
 * axis x = 12. The limbs come first so the body covers their inner ends, such as (10, 9) under the
 * circle at (12, 10).
 */
export const termite =
  both(path('M10 9 5.5 6.2M9.8 11.2l-5.3.6M10 13l-4 4.6M11.2 4Q9.4 2.8 10.8 1.2')) +
  oval(12, 16.8, 3.4, 5.7, amber) +
  path('M9 14.6h6M8.7 17.2h6.6M9.4 19.8h5.2') +
  circle(12, 10, 2.3, amber) +
  circle(12, 5.9, 2.5, orange);

export const cockroach =
  both(path('M11.3 5Q9 1.6 4 2.4M8.8 9.6 4.6 7.4M8 13.6l-4.8.8M8.8 17.4l-4 4')) +
  oval(12, 14.4, 4.6, 7.4, bark) +
  path('M12 10v11.6M9 12q2 1 3-1.6M15 12q-2 1-3-1.6') +
  oval(12, 7.4, 3.5, 2.6, wood);

/**
 * Two calls of both are needed because the paired parts lie in different layers: legs and wings go
 * beneath the body, the red eyes on top of the head.
 */
export const fly =
  both(
    path('M10.3 10.4 6.6 7.6M10.2 15.8l-3.4 4') +
      path('M10.6 10.6Q3 11 2.2 18.2q5.4 1.4 9-5z', stone),
  ) +
  oval(12, 14.6, 2.5, 5.6, steel) +
  path('M9.8 13.6h4.4M9.8 16.4h4.4') +
  oval(12, 7.2, 2.4, 2, steel) +
  both(circle(9.7, 6.2, 1.7, red));

export const mouse =
  path('M4 17.4Q.8 16 1.6 11.6') +
  path('M4 17.6Q3.4 10 10 9.6q5-.4 8.4 3.6l4 3.4q-.8 2.2-4.6 2.2H6q-1.8 0-2-1.2z', grey) +
  circle(14.6, 9.6, 2.8, paint.rose) +
  path('M8 18.8v1.4h2.4M15 18.8v1.4h2.4') +
  dots(1, INK, [18.2, 14.4]);

export const rat =
  path('M3.6 17Q-.4 12.6 3.4 8.6t1.4-5') +
  path('M3.6 17q-.4-6.4 6-7 5.6-.4 9 3l4.4 4.4q-.6 1.8-4 1.8H6q-2 0-2.4-2.2z', steel) +
  circle(15.6, 10.6, 1.9, paint.rose) +
  path('M7 19.2v1.6h3M15 19.2v1.6h3M21 17.4l2 1.6') +
  dots(0.9, INK, [18.8, 14.6]);

export const rodent =
  both(circle(5.8, 6.6, 4, grey) + circle(5.8, 6.6, 1.8, paint.rose)) +
  path('M12 6q7.4 0 7.4 6.4T12 21.6q-7.4-2.8-7.4-9.2T12 6z', grey) +
  dots(1.2, INK, [9, 12], [15, 12]) +
  both(path('M9.4 17 3.4 15.8M9.4 18.2 4 19.6')) +
  circle(12, 18, 1.3, paint.rose);

export const mound =
  path('M1.6 21.4Q4.4 19.6 5.6 13 7 4 11.4 3q5 .4 6.6 8.6 1.2 7.4 4.4 9.8z', soil) +
  path('M1.4 21.4h21.2M8.4 9.4q1.2 1.4 3 .6M14 14.4q1.4 1.2 3 .2M7.4 16.4q1.8 1.4 3.8.2') +
  dots(1.2, INK, [12.8, 7.2], [8.6, 13], [14.4, 18.6]);

/** A heap of earth or litter in which something lives. @param {string} creature */
export const nest = (creature) =>
  path('M1.4 21.6Q3 13.6 8 13.4q2-2.4 5-1.6 5.6-.4 7 4.4 2 1.8 2.6 5.4z', soil) +
  path('M5 18.6l3-1.6M10 20l3.4-1.2M16.4 19.6l2.6-1') +
  put(creature, 5.4, 0.4, 0.55, 1);

/** A piece of timber, eaten hollow. */
export const eatenTimber =
  path('M1.6 6.4h11l1.4 2.6 2.2-1.4 1.4-1.2h4.8v11.4h-6.2l-1.8-2.4-2 2.4H1.6z', wood) +
  path('M4.4 9.8q3 1.6 5.6 0M4 14q2.6-1.6 5 0t4.4-.6M17 11.6q1.6-1 3 .4') +
  dots(1.1, INK, [12.6, 11.4], [17.8, 15]);

/** What has been seen, under a lens. @param {string} thing */
export const seen = (thing) =>
  path('M16.6 16.6l5.4 5.4', undefined, 'stroke-width="3"') +
  circle(10, 10, 8.6, white) +
  put(thing, 3, 3, 0.59, 0.9);

/** Eaten timber and who did it. @param {string} creature */
export const eatenBy = (creature) =>
  put(eatenTimber, 0, 6.8, 0.76) + put(creature, 12, 0, 0.5, 0.9);

export const slab =
  box(1.4, 13, 21.2, 6.4, stone) +
  dots(0.6, steel, [4.4, 15], [8, 17.4], [12.6, 15.2], [16.4, 17.2], [20, 15]);
export const ground = path(
  'M1.4 20.4h21.2M4 20.4l-1.4 2M9 20.4l-1.4 2M14 20.4l-1.4 2M19 20.4l-1.4 2',
);
export const house = path('M3 11.4 12 3.6l9 7.8M5.4 9.6V20h13.2V9.6') + box(10, 13.6, 4, 6.4, wood);

/**
 * The motif's middle is (12, 12), and drops relies on it: at a scale of 0.2 that point lies 2.4
 * in, so subtracting 2.4 from x and y centres a small drop on the place asked for.
 */
export const drop = path(
  'M12 2.6q6.6 8 6.6 12.2A6.5 6.5 0 0 1 12 21.4a6.5 6.5 0 0 1-6.6-6.6Q5.4 10.6 12 2.6z',
  water,
);
/** @param {...[number, number]} places */
export const drops = (...places) =>
  places.map(([x, y]) => put(drop, x - 2.4, y - 2.4, 0.2, 0.8)).join('');

export const flame =
  path(
    'M12 2q1 4.4 4.4 7.4 3 3 2.4 6.6-1 5.6-6.8 5.6T5.2 16Q4.8 12 8 9q.6 2 2 2.4Q9.4 6 12 2z',
    orange,
  ) + path('M12 13.4q3 2.6 2.4 5-.6 2.4-2.4 2.6-2-.2-2.4-2.6-.2-2.4 2.4-5z', yellow);

/** A mark in the lower right corner. @param {string} fill @param {string} sign */
const mark = (fill, sign) =>
  circle(18, 18, 5.4, fill, 'stroke="#fff" stroke-width="1"') +
  `<g stroke="#fff" stroke-width="1.7">${sign}</g>`;
export const treated = mark('#2e9e5b', path('M15.4 18.2l1.9 1.9 3.4-3.9'));
export const alarming = mark('#d32f2f', path('M18 14.9v3.5M18 21v.1'));
/**
 * The sign must stay within 5.4 of (18, 18), the disc that mark puts under it. The final v.1 is a
 * stroke almost without length that forms the dot.
 */
export const doubtful = mark(
  '#e08a00',
  path('M16.3 16.5q.2-1.7 1.8-1.7 1.7.1 1.6 1.7 0 1.1-1.6 2.1v.4M18.1 21.2v.1'),
);
/**
 * Its outline is a shield, so it can't go through mark, which draws a disc and sets the white
 * stroke for its sign; both paths here carry their own stroke attributes instead.
 */
export const protectedMark =
  path('M18 12.2l5 1.7q.4 6.4-5 9.2-5.4-2.8-5-9.2z', '#2e9e5b', 'stroke="#fff" stroke-width="1"') +
  path('M15.7 17.4l1.8 1.9 3-3.4', undefined, 'stroke="#fff" stroke-width="1.6"');

/** The crown of a tree or bush, seen from above. @param {number} x @param {number} y @param {number} r @param {number} lobes @param {string} fill @param {number} [depth] */
export function crown(x, y, r, lobes, fill, depth = 0.16) {
  // Places a point on the outline. k counts lobes and may be a half, for the middle of one; by
  // scales the radius.
  const point = (/** @type {number} */ k, /** @type {number} */ by) => {
    // A whole turn is k = lobes, starting at the right and going clockwise, as y grows downwards.
    // At least one lobe is needed: zero would give 0 / 0 and put NaN in the path.
    const angle = (Math.PI * 2 * k) / lobes;
    return `${+(x + Math.cos(angle) * r * by).toFixed(1)} ${+(y + Math.sin(angle) * r * by).toFixed(1)}`;
  };
  // The outline starts in a valley between lobes, inside the radius: with centre 12, radius 10 and
  // depth 0.16 this is M20.4 12.
  let d = `M${point(0, 1 - depth)}`;
  // One curve per lobe, from valley to valley, pulled outwards by a control point beyond the
  // radius that the curve itself doesn't reach. With 9 lobes and the values above, the first is
  // Q23.5 16.2 18.4 17.4. The last ends where the first began, so closing the path adds no visible
  // edge.
  for (let k = 0; k < lobes; k++)
    d += `Q${point(k + 0.5, 1 + depth * 1.4)} ${point(k + 1, 1 - depth)}`;
  return path(`${d}z`, fill);
}

export const bush =
  path('M2.6 20.6Q-.4 16 3.6 13.4 3 8 8.4 7.8q2.6-4.6 7-1.6 5.2.2 5 5.6 3.6 3.4 1 8.8z', leaf) +
  path('M7 12.4q1.8-1.6 3.4-.2M13.4 10q2-1 3.2.8M11 17q1.8-1.6 3.6 0M5.8 17.2q1-1 2.2-.4');

export const door =
  box(6, 1.8, 12, 18.6, wood) +
  box(8.4, 4.4, 7.2, 5.4, white) +
  dots(1, INK, [15.6, 12.8]) +
  path('M2 20.4h20');

/**
 * Courses are 4.5 high, and the upright joints alternate between x = 8.6, 15.4 and x = 5, 12, 19,
 * so no joint continues into the next course.
 */
export const brickWall =
  box(1.8, 3, 20.4, 18, brick) +
  path(
    'M1.8 7.5h20.4M1.8 12h20.4M1.8 16.5h20.4M8.6 3v4.5M15.4 3v4.5M5 7.5V12M12 7.5V12M19 7.5V12M8.6 12v4.5M15.4 12v4.5M5 16.5V21M12 16.5V21M19 16.5V21',
  );

export const foam =
  circle(6.4, 17.4, 4.4, white) +
  circle(12.4, 16, 5, white) +
  circle(18, 18, 3.8, white) +
  circle(9.4, 12.4, 2.6, white) +
  circle(16, 12, 2, white);

export const duster =
  path('M2 15.6a6 6 0 1 0 10.6-4.8L20 4.6l-1.4-1.6-7.6 6A6 6 0 0 0 2 15.6z', red) +
  path('M5 15q0-3 3-3.4');

/**
 * The specks have fixed places instead of random ones, so each run yields the same markup.
 */
export const concrete =
  box(2, 2, 20, 20, stone, 1) +
  dots(0.8, steel, [6, 6], [10, 16], [17, 5], [19, 14], [5, 18], [13.4, 10.4]) +
  path('M12 5l1.6 2.4h-3zM6 11.6l1.6 2.2H4.8zM16.6 17l1.6 2.2h-3z', steel);
