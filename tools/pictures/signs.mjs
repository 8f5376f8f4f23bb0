// Arrows, marks, letters and numbers.

import {
  BLUE,
  box,
  circle,
  dots,
  INK,
  paint,
  path,
  picture,
  plain,
  RED,
  text,
  turn,
} from './strokes.mjs';

/**
 * These are colours, used as fills. BLUE and RED from the strokes module are finished stroke
 * attributes instead, which is why they go in the third argument of path with a width written
 * after them.
 */
const { white, water, red, yellow } = paint;

/**
 * This is path data and not markup, so 'Damage - Black' and 'Damage - Red' can fill the same
 * outline differently.
 */
const burst =
  'M12 1.6l2.4 5.2 5-2.8-1.6 5.4 5 1.8-4.6 3 2.8 5-5.8-1-1.8 4.6-3.2-4.6-4.8 2.4 1-5.4L1.4 12.4l5-2.4L4.6 4.6l5.2 1.8z';
/**
 * The shaft stops at 19.6, short of the tips at 21.8 and 21.4, so it does not poke through any of
 * the heads. A head is joined after it, and the up arrows turn shaft and head together by 180
 * degrees.
 */
const downArrow = path('M12 2.6v17', undefined, 'stroke-width="2.2"');
const headClosed = path('M12 21.8l-5.4-7.4h10.8z', INK);
/**
 * The white fill hides the shaft from 14.4 down, which makes the head look hollow; drawn before
 * the shaft it would show a line through it.
 */
const headHollow = path('M12 21.8l-5.4-7.4h10.8z', white, 'stroke-width="1.8"');
const headOpen = path('M5.6 14l6.4 7.4 6.4-7.4', undefined, 'stroke-width="2.4"');
/**
 * The whole pointer is filled white, then its left half is covered in ink along the axis from 12
 * 1.8 to 12 16.8.
 */
const arrowTo =
  path('M12 1.8l5.6 18.8L12 16.8l-5.6 3.8z', white) + path('M12 1.8v15l-5.6 3.8z', INK);
const north =
  path('M12 9.4V2M8.8 5 12 1.8 15.2 5', undefined, 'stroke-width="1.9"') + text('N', 12, 22, 15);
const tv = path('M8 2l4 4 4-4') + box(1.8, 6, 20.4, 13, white, 2) + path('M7 21.8h10');
const triangle = (/** @type {string} */ fill, /** @type {string} */ ink) =>
  path('M12 2.4 22.6 21H1.4z', fill, 'stroke-width="2"') +
  path('M12 9v5.6M12 17.8v.1', undefined, `stroke="${ink}" stroke-width="2.4"`);
/**
 * The arrows are turned before the disc and letter are added, so the letter stays upright. The
 * angle runs clockwise from north: 90 goes with E, 180 with S and 270 with W.
 */
const wind = (/** @type {number} */ by, /** @type {string} */ letter) =>
  turn(
    path('M6.4 21V9M12 21V3.6M17.6 21V9M9 7l3-4 3 4', undefined, `${BLUE} stroke-width="1.9"`),
    by,
  ) +
  circle(12, 13, 4.8, white) +
  text(letter, 12, 16, 8.4);
const lowBar =
  path('M1.6 2h20.8v4H1.6z', yellow) +
  path('M4 6l3-4M9.4 6l3-4M14.8 6l3-4') +
  path('M12 9v12.6M9 12l3-3.2 3 3.2M9 18.6l3 3.2 3-3.2', undefined, 'stroke-width="1.9"');
const noEntry = circle(12, 12, 10, red) + box(5.4, 9.8, 13.2, 4.4, white);
const stopHand =
  path('M8 2h8l6 6v8l-6 6H8l-6-6V8z', red) +
  path(
    'M8.6 13V8.4q1-1.4 1.8 0V7q1-1.4 2 0v1q1-1.2 1.8 0v4l1.2-1.4q1.4-.6 1.4.8l-2.4 4.6q-.8 1.6-2.8 1.6-2.8 0-3-3.2z',
    white,
    'stroke-width=".9"',
  );
/**
 * The two needle halves share the base from 9.6 to 14.4 at y 12, so they meet without a gap.
 */
const dial =
  circle(12, 12, 10, white) +
  path('M12 3.6l2.4 8.4H9.6z', red) +
  path('M12 20.4 9.6 12h4.8z', white) +
  dots(0.9, INK, [4.4, 12], [19.6, 12]);
/**
 * Each of the four ink triangles covers one half of a point, on the same side going round, which
 * gives the star its folded look.
 */
const star =
  path('M12 1.4l2.6 8 8 2.6-8 2.6-2.6 8-2.6-8-8-2.6 8-2.6z', white) +
  path('M12 1.4V12l2.6-2.6zM22.6 12H12l2.6 2.6zM12 22.6V12l-2.6 2.6zM1.4 12H12L9.4 9.4z', INK);
/**
 * Unlike the table entries, which are bare markup, this is wrapped in picture with its own
 * 100-unit size. The red half shares the axis of the white needle, from 50 24 to the notch at 50
 * 71, and the N stands above the ring, whose top is at 57 - 38 = 19.
 */
export const compass = picture(
  100,
  100,
  circle(50, 57, 38, white, 'stroke-width="2.6"') +
    path('M50 24l15 58-15-11-15 11z', white, 'stroke-width="2.6"') +
    path('M50 24v47L35 82z', red, 'stroke-width="2.6"') +
    text('N', 50, 16.4, 21),
);
/**
 * The order matters, because the table below prints the position plus one beside each name. 'Nine'
 * is at 8 and gets a 9 of size 14.4; 'Ten' is at 9 and gets 10 in size 12.4, with the baseline
 * raised from 17.2 to 16.4 so that two digits fit the disc.
 */
const NUMBERS = [
  'One',
  'Two',
  'Three',
  'Four',
  'Five',
  'Six',
  'Seven',
  'Eight',
  'Nine',
  'Ten',
  'Eleven',
  'Twelve',
  'Thirteen',
  'Fourteen',
  'Fifteen',
  'Sixteen',
  'Seventeen',
  'Eighteen',
  'Nineteen',
  'Twenty',
];
/** @type {Record<string, string>} */
export const general = Object.fromEntries([
  ...[...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].map((letter) => [letter, text(letter, 12, 19.6, 21)]),
  ['Dot', circle(12, 12, 5.4, INK)],
  ...NUMBERS.map((name, at) => [
    name,
    circle(12, 12, 10.6, white, 'stroke-width="1.8"') +
      text(`${at + 1}`, 12, at < 9 ? 17.2 : 16.4, at < 9 ? 14.4 : 12.4),
  ]),
]);

/** @type {Record<string, string>} */
export const pest = {
  'Arrows 2 way': path('M3 12h18M7.4 7 2.4 12l5 5M16.6 7l5 5-5 5', undefined, 'stroke-width="2.4"'),
  'Breakout X - Circle':
    circle(12, 12, 10, white, 'stroke-width="1.8"') +
    path('M5 5l14 14M19 5 5 19', undefined, 'stroke-width="2.2"'),
  'Circle - Line':
    circle(12, 12, 8, white, 'stroke-width="2"') +
    path('M1.4 12h21.2', undefined, 'stroke-width="2"'),
  'Circle Line and Filled':
    path('M1.4 12h21.2', undefined, 'stroke-width="2"') + circle(12, 12, 7.4, INK),
  'Damage - Black': path(burst, INK),
  'Damage - Red': path(burst, red),
  'Double Circle':
    circle(12, 12, 10, white, 'stroke-width="1.8"') +
    circle(12, 12, 5.6, white, 'stroke-width="1.8"'),
  'Down Arrow 1 Closed': downArrow + headClosed,
  'Down Arrow 1 Open': downArrow + headHollow,
  'Down Arrow Open 1': downArrow + headOpen,
  'Down Arrow Open 2': path(
    'M5.6 4 12 11.4 18.4 4M5.6 12.4l6.4 7.4 6.4-7.4',
    undefined,
    'stroke-width="2.4"',
  ),
  'Down Arrow': path('M8.4 2.4h7.2v9.2h5L12 21.8l-8.6-10.2h5z', INK),
  East:
    text('E', 7.6, 17.6, 15) +
    path('M15 12h7.2M19 8.6l3.4 3.4L19 15.4', undefined, 'stroke-width="1.9"'),
  'EXT Icon': box(1.4, 5, 21.2, 14, white, 2) + text('EXT', 12, 15.6, 10),
  'North Direction': arrowTo,
  North: north,
  'Tild ~': path('M2.4 14.4q2.6-7 7.6-3.4 5 5 10 1 1-1 1.6-2.6', undefined, 'stroke-width="2.8"'),
  'TV Text': tv + text('TV', 12, 16, 9.6),
  'Up Arrow 1 Closed': turn(downArrow + headClosed, 180),
  'Up Arrow 1 Open': turn(downArrow + headHollow, 180),
  'Up Arrow Closed': turn(path('M8.4 2.4h7.2v9.2h5L12 21.8l-8.6-10.2h5z', INK), 180),
  'Up Arrow Open': turn(downArrow + headOpen, 180),
};

/** @type {Record<string, string>} */
export const shared = {
  'Compass 2': star,
  Compass: dial,
  Cross: path('M4 4l16 16M20 4 4 20', undefined, `${RED} stroke-width="3.4"`),
  'Do Not Enter-1': stopHand,
  'Do Not Enter': noEntry,
  'Height Restricted - Color': lowBar,
  'Height Restricted': plain(lowBar),
  'Warning - Blue': triangle(water, INK),
  'Warning - Yellow-1':
    circle(12, 12, 10, yellow, 'stroke-width="1.8"') +
    path('M12 6.4v7M12 17.4v.1', undefined, 'stroke-width="2.6"'),
  'Warning - Yellow': triangle(yellow, INK),
  'Warning-1':
    circle(12, 12, 10, white, 'stroke-width="1.8"') +
    path('M12 6.4v7M12 17.4v.1', undefined, 'stroke-width="2.6"'),
  Warning: triangle(white, INK),
  'Wind Direction East': wind(90, 'E'),
  'Wind Direction North': wind(0, 'N'),
  'Wind Direction South': wind(180, 'S'),
  'Wind Direction West': wind(270, 'W'),
};
