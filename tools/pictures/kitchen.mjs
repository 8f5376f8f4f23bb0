// Kitchens and dining rooms, seen from above.

import { chair, cushion, row, seat, sofa } from './furniture.mjs';
import { box, circle, dots, INK, paint, path, picture, put, text } from './strokes.mjs';

/**
 * Besides being fills, these strings go into stroke attributes, as for the rings of Electric
 * Cooktop 2, and stone is also search text: the vintage refrigerator is an ordinary fridge whose
 * markup has every stone replaced by another colour. That works while stone differs from the white
 * of the doors and the blue of the snow sign; a shared value would recolour those parts too.
 */
const { white, grey, stone, wood, blue, red, orange, amber } = paint;

/** @param {number} x @param {number} y @param {number} r */
const coil = (x, y, r) =>
  circle(x, y, r, white) + circle(x, y, r * 0.66) + circle(x, y, r * 0.3, red);
/** @param {number} x @param {number} y @param {number} r */
const burner = (x, y, r) =>
  circle(x, y, r, white) +
  path(`M${x - r - 1.4} ${y}h${2 * r + 2.8}M${x} ${y - r - 1.4}v${2 * r + 2.8}`) +
  circle(x, y, r * 0.4, INK);
/**
 * The ring argument is a drawing function taking x, y and radius, so coil and burner fit the same
 * layout. Large rings of 8 stand on one diagonal and small ones of 6.4 on the other. The lower
 * pair is placed 17 from the bottom, not 14, to leave room for the knobs, which are 6 apart and
 * centred on w / 2. For 51 by 49 the rings lie at x = 14 and 37, y = 14 and 32, and the knobs at y
 * = 44. Heights of 45.4 or less would make coils above one another touch.
 */
const hob = (
  /** @type {number} */ w,
  /** @type {number} */ h,
  /** @type {typeof coil} */ ring,
  /** @type {string} */ top,
) =>
  box(1, 1, w - 2, h - 2, top, 4) +
  ring(14, 14, 8) +
  ring(w - 14, 14, 6.4) +
  ring(14, h - 17, 6.4) +
  ring(w - 14, h - 17, 8) +
  dots(1.3, INK, [w / 2 - 9, h - 5], [w / 2 - 3, h - 5], [w / 2 + 3, h - 5], [w / 2 + 9, h - 5]);
/**
 * Drawn around the point (0, 0), with negative coordinates, so it can't be used like a motif from
 * the 24 square: fridge wraps it in a translate that carries the origin into the cabinet, to
 * (28.5, 25.5) for 57 by 61. The ends at 5.2 and 3 are 6 from the centre, as are those of the
 * upright stroke, which gives six equal arms 60 degrees apart.
 */
const snow = path('M0-6V6M-5.2-3 5.2 3M-5.2 3 5.2-3', undefined, `stroke="${blue}"`);
/** @param {number} w @param {number} h @param {number} doors */
const fridge = (w, h, doors, corner = 3) =>
  box(1, 1, w - 2, h - 13, stone, corner) +
  row(doors, (at) => box(1 + (at * (w - 2)) / doors, h - 12, (w - 2) / doors, 7, white, 1.6)) +
  path(
    doors > 1 ? `M${w / 2 - 9} ${h - 2}h6M${w / 2 + 3} ${h - 2}h6` : `M${w - 16} ${h - 2}h8`,
    undefined,
    'stroke-width="2.4"',
  ) +
  `<g transform="translate(${w / 2} ${(h - 12) / 2 + 1})">${snow}</g>`;
/** An appliance as plans mark it. @param {number} w @param {number} h @param {string} letters @param {string} inner */
const appliance = (w, h, letters, inner) =>
  box(1, 1, w - 2, h - 2, white, 2) + inner + text(letters, w / 2, h / 2 + 5.4, 15);

/** @type {Record<string, string>} */
export const kitchen = {
  Banquette: picture(38, 101, sofa(38, 101, 3, { arm: 2, back: 11, corner: 3, fill: wood })),
  'Dining Room Table - 2 Seats and Banquette': picture(
    94,
    111,
    sofa(30, 111, 3, { arm: 2, back: 9, corner: 3, fill: wood }) +
      seat(80, 34, 90) +
      seat(80, 77, 90) +
      box(34, 10, 38, 91, amber, 4),
  ),
  'Dining Room Table - 4 Seats': picture(
    84,
    119,
    seat(14, 38, 270) +
      seat(14, 81, 270) +
      seat(70, 38, 90) +
      seat(70, 81, 90) +
      box(20, 6, 44, 107, amber, 4),
  ),
  'Dining Room Table - 6 Seats - Rounded': picture(
    183,
    105,
    seat(66, 14, 0) +
      seat(117, 14, 0) +
      seat(66, 91, 180) +
      seat(117, 91, 180) +
      seat(14, 52.5, 270) +
      seat(169, 52.5, 90) +
      box(20, 20, 143, 65, amber, 32),
  ),
  'Dining Room Table - 6 Seats': picture(
    85,
    143,
    row(3, (at) => seat(14, 32 + at * 39.5, 270) + seat(71, 32 + at * 39.5, 90)) +
      box(20, 6, 45, 131, amber, 4),
  ),
  'Corner Banquette': picture(
    138,
    137,
    path('M1 1h136v38H39v97H1z', wood) +
      box(39, 13, 32, 25, cushion, 4) +
      box(71, 13, 32, 25, cushion, 4) +
      box(103, 13, 32, 25, cushion, 4) +
      box(13, 39, 25, 32, cushion, 4) +
      box(13, 71, 25, 32, cushion, 4) +
      box(13, 103, 25, 31, cushion, 4) +
      box(13, 13, 26, 26, cushion, 4),
  ),
  'Dining Room Chair': picture(37, 34, put(chair, 0.2, 0, 1.52)),
  'Dishwasher Symbol': picture(49, 49, appliance(49, 49, 'DW', path('M1 41h47M20 45h9'))),
  'Dryer Symbol': picture(
    49,
    49,
    appliance(49, 49, 'D', circle(24.5, 24.5, 17, stone) + dots(1.6, INK, [6, 6], [43, 6])),
  ),
  'Electric Cooktop 1': picture(51, 49, hob(51, 49, coil, stone)),
  'Electric Cooktop 2': picture(
    49,
    48,
    box(1, 1, 47, 46, '#455a64', 4) +
      [
        [14, 13, 8],
        [35, 13, 6],
        [14, 33, 6],
        [35, 33, 8],
      ]
        .map(
          ([x = 0, y = 0, r = 0]) =>
            circle(x, y, r, undefined, `stroke="${white}"`) +
            circle(x, y, r * 0.55, undefined, `stroke="${orange}"`),
        )
        .join(''),
  ),
  'Gas Cooktop 1': picture(50, 50, hob(50, 50, burner, grey)),
  'Refrigerator - Fridge - Double': picture(85, 61, fridge(85, 61, 2)),
  'Refrigerator - Fridge - Single': picture(57, 61, fridge(57, 61, 1)),
  'Refrigerator - Single - Vintage': picture(
    58,
    68,
    fridge(58, 68, 1, 14).replaceAll(stone, '#a9dcd3'),
  ),
  'Refrigerator Symbol': picture(
    49,
    49,
    appliance(49, 49, 'REF', path('M1 1l47 47M48 1 1 48', undefined, `stroke="${grey}"`)),
  ),
  'Washer Symbol': picture(
    50,
    49,
    appliance(50, 49, 'W', circle(25, 24.5, 17, '#d7ecfa') + dots(1.6, INK, [6, 6], [44, 6])),
  ),
  'Water Heater Symbol': picture(
    50,
    50,
    circle(25, 25, 23.6, white) + circle(25, 25, 19.4) + text('WH', 25, 30.6, 15),
  ),
};
