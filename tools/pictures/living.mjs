// Living rooms and bedrooms, seen from above.

import { cloth, cushion, linen, row, seat, sofa } from './furniture.mjs';
import { box, circle, dots, INK, paint, path, picture, turn } from './strokes.mjs';

/**
 * Upholstery colours are imported from furniture.mjs instead, and two of the pictures recolour
 * furniture by searching its markup for cushion. The Chesterfield uses replaceAll, for its several
 * cushions; the study chair uses replace, which changes the first match alone. Neither call
 * reports a missing match, so if the markup no longer held that exact text the old colour would
 * simply remain.
 */
const { white, grey, steel, wood, bark, red, yellow, amber, rose } = paint;

/** A bed with its head on the left. @param {number} w @param {number} h @param {number} pillows @param {string} blanket */
function bed(w, h, pillows, blanket) {
  // One pillow's share of the height, including the gap of 4 after it. The first starts at 6 and
  // the last ends at h - 6, so the margins are equal: 81 with two pillows gives 36.5 each, and
  // pillows from 6 to 38.5 and from 42.5 to 75. The height must exceed 8 + 4 * pillows, or a
  // pillow would have no height or a negative one.
  const each = (h - 8) / pillows;
  return (
    box(1, 1, 7, h - 2, wood, 2) +
    box(8, 3, w - 9, h - 6, white, 4) +
    row(pillows, (at) => box(12, 6 + at * each, 19, each - 4, linen, 5)) +
    path(`M38 3H${w - 5}q4 0 4 4v${h - 14}q0 4-4 4H38z`, blanket) +
    path(`M38 3v${h - 6}M48 3v${h - 6}`)
  );
}
/**
 * The wall unit depends on its length alone; its depth is fixed and ends at x = 9.8, inside the
 * pictures 11 wide. The stand starts at h / 2 - h / 6, which is h / 3, and is a third long, so it
 * stays centred: for 66 it runs from 22 to 44. Give picture the same length as this call.
 */
const tv = (/** @type {number} */ h) =>
  box(1, 1, 4.6, h - 2, INK, 1.6) + box(5.6, h / 2 - h / 6, 4.2, h / 3, steel, 1.6);
/**
 * The pale centre has to follow the yellow shade, which would otherwise cover it, and the whole
 * lamp has to follow the table top for the same reason. Its size scales from one radius: 10 gives
 * a centre of 4. On the square table of 31, a lamp at 15.5 then spans 5.5 to 25.5, within the top
 * that runs from 1 to 30.
 */
const lamp = (/** @type {number} */ x, /** @type {number} */ y, /** @type {number} */ r) =>
  circle(x, y, r, yellow) + circle(x, y, r * 0.4, white);

/** @type {Record<string, string>} */
export const living = {
  'Coffee Table Large Square': picture(
    66,
    66,
    box(1, 1, 64, 64, amber, 3) +
      box(7, 7, 52, 52, '#eaf4f9', 2) +
      path('M14 30 30 14M20 38 38 20'),
  ),
  'Coffee Table Modern': picture(
    78,
    55,
    path('M20 4q34-8 48 10 14 20-6 32-26 12-46 2Q-4 40 3 22 8 8 20 4z', amber) +
      turn(box(19, 17, 14, 19, white, 1) + path('M22 21.6h8M22 25h8'), -14, 26, 26) +
      circle(53, 24, 5.4, white) +
      circle(53, 24, 3, bark),
  ),
  'Coffe Table Round Small': picture(
    34,
    34,
    circle(17, 17, 15.8, amber) + circle(17, 17, 11.4) + circle(20, 15, 3.4, white),
  ),
  'Entertainment Unit with TV': picture(
    35,
    137,
    box(1, 1, 24, 135, wood, 2) +
      path('M1 46h24M1 91h24') +
      box(9, 24, 5, 89, INK, 1.6) +
      path('M29 44q5 24.5 0 49', undefined, `stroke="${grey}" stroke-width="2"`),
  ),
  'Lounge - Armchair': picture(42, 55, sofa(42, 55, 1)),
  'Lounge 3 Seat Left Ches Longe': picture(
    82,
    126,
    path('M5 1h42q4 0 4 4v79h26q4 0 4 4v33q0 4-4 4H5q-4 0-4-4V5q0-4 4-4z', cloth) +
      box(13, 11, 37, 36, cushion, 4) +
      box(13, 47, 37, 37, cushion, 4) +
      box(13, 84, 66, 31, cushion, 4),
  ),
  'Lounge 3 Seat Right Ches Longe': picture(
    81,
    126,
    path('M5 1h71q4 0 4 4v33q0 4-4 4H51v79q0 4-4 4H5q-4 0-4-4V5q0-4 4-4z', cloth) +
      box(13, 11, 65, 31, cushion, 4) +
      box(13, 42, 37, 36, cushion, 4) +
      box(13, 78, 37, 37, cushion, 4),
  ),
  'Lounge 3 Seat': picture(52, 134, sofa(52, 134, 3)),
  'Lounge 3 Seater Modern Chesterfield': picture(
    43,
    110,
    sofa(43, 110, 3, { arm: 9, back: 11, corner: 9, fill: '#c98f6b' }).replaceAll(
      cushion,
      '#e0b294',
    ) + row(9, (at) => dots(1.1, INK, [6, 14 + at * 10.2])),
  ),
  'Lounge 3 Seater Modern with Throw': picture(
    53,
    131,
    sofa(53, 131, 3) +
      path('M4 74h36v26H4z', rose) +
      path('M40 76h6M40 81h6M40 86h6M40 91h6M40 96h6M4 80h36M4 94h36'),
  ),
  'Lounge 3 Seater': picture(43, 111, sofa(43, 111, 3, { arm: 8, back: 10, corner: 3 })),
  'Lounge Curved Modern': picture(
    41,
    102,
    path('M38 3Q1 12 1 51t37 48q3-1 2-5l-3-16q-12-8-12-27t12-27l3-16q1-4-2-5z', cloth) +
      path('M30 6q3 7 1 14M35 97q-8-6-6-15M12 22q10 4 15 12M11 79q10-3 16-11'),
  ),
  'Lounge Large Small 2 Seater': picture(43, 88, sofa(43, 88, 2)),
  'Rug Large Square': picture(
    113,
    113,
    path(row(19, (at) => `M${5.5 + at * 5.7} 1v111`)) +
      box(1, 6, 111, 101, rose, 1) +
      box(9, 14, 95, 85, linen) +
      path('M56.5 22 92 56.5 56.5 91 21 56.5z', '#a9c8d8') +
      path('M56.5 38 75 56.5 56.5 75 38 56.5z', red),
  ),
  'Tub Cahir': picture(
    49,
    44,
    path('M8 43Q1 40 1 26 1 1 24.5 1T48 26q0 14-7 17z', cloth) +
      path('M12 43V27q0-13 12.5-13T37 27v16z', cushion),
  ),
  'Tub Chair 2': picture(
    39,
    36,
    circle(19.5, 18, 16.8, amber) + path('M7 29.4Q6 12 19.5 11T32 29.4Q20 40 7 29.4z', linen),
  ),
  'TV Large': picture(11, 107, tv(107)),
  'TV Medium': picture(11, 83, tv(83)),
  'TV Small': picture(11, 66, tv(66)),
  'Double Bed': picture(119, 81, bed(119, 81, 2, cloth)),
  'Single Bed': picture(119, 65, bed(119, 65, 1, '#bfe0c0')),
  'King Size Bed': picture(122, 104, bed(122, 104, 2, rose)),
  'Side Table - Rectangle': picture(
    31,
    39,
    box(1, 1, 29, 37, amber, 2) +
      lamp(15.5, 15, 9) +
      path('M8 31h15', undefined, 'stroke-width="2"'),
  ),
  'Side Table - Square-1': picture(31, 31, box(1, 1, 29, 29, amber, 2) + lamp(15.5, 15.5, 10)),
  'Side Table - Square': picture(
    30,
    30,
    box(1, 1, 28, 28, amber, 2) + box(5, 5, 20, 20, white, 1) + circle(20, 10, 2.4, rose),
  ),
  'Study Nook Desk and Chair': picture(
    91,
    70,
    seat(45.5, 56, 180).replace(cushion, '#a9c8d8') +
      box(1, 1, 89, 42, amber, 3) +
      box(31, 21, 29, 14, grey, 2) +
      path('M29 8h33l-2 11H31z', INK) +
      box(70, 12, 13, 18, white) +
      path('M73 17h7M73 21h7') +
      lamp(14, 15, 8),
  ),
};
