// What stands in and around a house, seen from above, at the size it is first placed.

import { crown, flame } from './motifs.mjs';
import { box, circle, dots, INK, oval, paint, path, picture, put, text, turn } from './strokes.mjs';

/**
 * These are colour texts, used as fills and also set straight into stroke attributes. The vintage
 * refrigerator gets its colour by searching the finished drawing for stone and replacing every
 * match. Stone therefore has to differ from the white of the door and the blue of the snowflake,
 * or those would change along with the body.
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
  pine,
  lawn,
  water,
  blue,
  red,
  orange,
  yellow,
  amber,
  brick,
  rose,
} = paint;
/**
 * The pale ground for pillows, the inside of the rug, the seat of the second tub chair and the
 * square paving tiles.
 */
const linen = '#f3efe6';
/**
 * The fill a sofa gets when its caller names none. The lounges with odd outlines, which are drawn
 * by hand rather than by sofa, name it themselves, so a new shade here keeps the whole set alike.
 */
const cloth = '#cfdbe3';
/**
 * Also serves as a search key: the Chesterfield replaces every match in a finished sofa, and the
 * study nook replaces the first match in its chair, which has just one. It must stay different
 * from the other colours in those drawings. If it equalled wood, for example, the replacement in
 * the study nook would miss the seat or recolour the back, depending on which came first.
 */
const cushion = '#e6edf1';

/** @param {number} count @param {(at: number) => string} draw */
const row = (count, draw) => Array.from({ length: count }, (_, at) => draw(at)).join('');
/** @param {number} count @param {number} x @param {number} y @param {string} ray drawn from the middle upwards */
const rays = (count, x, y, ray, from = 0) =>
  row(count, (at) => turn(ray, +(from + (at * 360) / count).toFixed(1), x, y));

/** @param {number} size @param {number} points @param {string} fill @param {number} inner */
function spikes(size, points, fill, inner) {
  // Half the side serves as both the x and the y of the centre, so the shape suits a square
  // picture. At size 140 it is 70, which is where the pine trees put their trunk circle.
  const mid = size / 2;
  // Every point of the star needs two corners, its tip and the notch after it, so 20 points give
  // 40 corners with k from 0 to 39. An even k is a tip and an odd k is a notch.
  const corners = Array.from({ length: points * 2 }, (_, k) => {
    // Tips stop 2 short of the picture's edge, which leaves room for the outline. Notches come in
    // to the share given by inner. At size 140 with inner 0.72, tips reach 68 from the centre and
    // notches 48.96. An inner of 1 would put all corners at one distance and the spikes would be
    // gone.
    const reach = (mid - 2) * (k % 2 ? inner : 1);
    // Half a turn divided by the number of points is the step from a tip to its notch, so the
    // doubled list of corners goes round exactly once. With 20 points the step is 9 degrees. The
    // first tip lies to the right of the centre, and since y grows downwards in SVG the corners
    // follow clockwise.
    const angle = (Math.PI * k) / points;
    // One decimal keeps the files short and is fine enough at this scale. With size 140, 20 points
    // and inner 0.72, the first corner becomes 138.0 70.0 and the second 118.4 77.7.
    return `${(mid + Math.cos(angle) * reach).toFixed(1)} ${(mid + Math.sin(angle) * reach).toFixed(1)}`;
  });
  // The corners are joined by straight lines and z closes the last notch back to the first tip. A
  // fill of 'none' leaves the outline alone. The first pine tree uses that for its inner star and
  // makes it fainter by replacing the first '<path' in the returned text, so the star should stay
  // a single path for the whole of it to fade.
  return path(`M${corners.join('L')}z`, fill);
}

/** @param {number} w @param {number} h @param {number} lobes @param {string} fill */
const shrub = (w, h, lobes, fill) => {
  // The shorter side decides, so a shrub that isn't square still fits, with 4 to spare. For 78 by
  // 77 this is 38.5 - 4 = 34.5. Sides of 8 or less would leave no radius at all.
  const r = Math.min(w, h) / 2 - 4;
  // The smaller ring of lobes has no fill, so the colour of the large one shows through, and it
  // must come second or it would be covered. It has three lobes fewer, but at least five: 11
  // becomes 8, 9 becomes 6 and 8 becomes 5. All three parts share one centre, which lets the bunch
  // move and shrink a shrub as a whole.
  return (
    crown(w / 2, h / 2, r, lobes, fill) +
    crown(w / 2, h / 2, r * 0.62, Math.max(5, lobes - 3), 'none') +
    circle(w / 2, h / 2, 2.4, INK)
  );
};

/** A chair of 24 by 22 with its back at the top. */
const chair = box(2, 4, 20, 17, cushion, 4) + box(1, 1, 22, 5, wood, 2.4);
/** @param {number} x @param {number} y the chair's middle @param {number} facing */
const seat = (x, y, facing) => turn(put(chair, x - 12, y - 11, 1), facing, x, y);

/** A sofa with its back on the left. @param {number} w @param {number} h @param {number} seats */
function sofa(w, h, seats, { arm = 10, back = 12, corner = 5, fill = cloth } = {}) {
  // A sofa runs down the picture, so its seats share the height that is left after the 1 at either
  // end and the two arms. For a height of 134 with three seats and arms of 10 that is 112 / 3,
  // about 37.3. The height has to be more than 2 plus both arms, or the seats get no size.
  const each = (h - 2 - arm * 2) / seats;
  // The body is drawn first, then the cushions on it, then the two lines that set off the arms.
  // With the measures of the 52 by 134 lounge, the cushions fill y 11 to 123, and the arm lines
  // lie at exactly those two heights. Across, they run from x 12 to 49.6, which leaves a narrow
  // strip of the body showing in front. A thicker back makes the cushions shallower and leaves the
  // outside unchanged.
  return (
    box(1, 1, w - 2, h - 2, fill, corner) +
    row(seats, (at) => box(back, 1 + arm + at * each, w - back - 2.4, each, cushion, 4)) +
    path(`M${back} ${1 + arm}H${w - 1}M${back} ${h - 1 - arm}H${w - 1}`)
  );
}

/** A bed with its head on the left. @param {number} w @param {number} h @param {number} pillows @param {string} blanket */
function bed(w, h, pillows, blanket) {
  // Taking 8 off the height, together with the 4 taken off each pillow below, leaves 6 free at
  // both ends and 4 between pillows. For the double bed, 81 high, it gives 36.5, so the pillows
  // cover y 6 to 38.5 and 42.5 to 75.
  const each = (h - 8) / pillows;
  // The headboard has the full height, while the mattress is set in by 2 more at top and bottom.
  // The blanket starts at x 38, clear of the pillows that end at 31, and follows the mattress to
  // its foot with the same rounding of 4. The line at x 48 marks the part that is folded back.
  // These x values are fixed, so a longer bed gets a longer blanket, and a very short one would
  // not work.
  return (
    box(1, 1, 7, h - 2, wood, 2) +
    box(8, 3, w - 9, h - 6, white, 4) +
    row(pillows, (at) => box(12, 6 + at * each, 19, each - 4, linen, 5)) +
    path(`M38 3H${w - 5}q4 0 4 4v${h - 14}q0 4-4 4H38z`, blanket) +
    path(`M38 3v${h - 6}M48 3v${h - 6}`)
  );
}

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

/** @param {number} x @param {number} y @param {number} r */
const coil = (x, y, r) =>
  circle(x, y, r, white) + circle(x, y, r * 0.66) + circle(x, y, r * 0.3, red);
/** @param {number} x @param {number} y @param {number} r */
const burner = (x, y, r) =>
  circle(x, y, r, white) +
  path(`M${x - r - 1.4} ${y}h${2 * r + 2.8}M${x} ${y - r - 1.4}v${2 * r + 2.8}`) +
  circle(x, y, r * 0.4, INK);
/**
 * The caller passes coil or burner as ring, and any function that draws from a middle and a radius
 * will do. Inside here that name hides the ring of stones used for fire pits. Large and small
 * rings sit crosswise. The front pair stays 17 from the edge, against 14 at the back, to make room
 * for the knobs: at height 49 a large front coil ends at y 40 and the knobs begin at 42.7. A much
 * narrower top would make neighbouring rings touch.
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
 * Drawn around 0 0 so that fridge can move it into place with a plain translate; in the 57 by 61
 * one it lands at 28.5 25.5. The three strokes make six arms of equal length, since 5.2 across and
 * 3 down come to 6, the same as the upright arm. In the path text a minus sign also parts two
 * numbers, and a second pair after M draws a line.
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

/** A leafy plant in its pot. @param {number} w @param {number} h @param {string} pot @param {number} leaves @param {string} fill @param {number} [reach] */
const potted = (w, h, pot, leaves, fill, reach = Math.min(w, h) / 2 - 4) =>
  pot +
  rays(
    leaves,
    w / 2,
    h / 2,
    path(
      `M${w / 2} ${h / 2}q${-reach * 0.42} ${-reach * 0.5} 0 ${-reach}q${reach * 0.42} ${reach * 0.5} 0 ${reach}z`,
      fill,
    ),
  );

/** @param {number} w @param {number} h @param {string} edge @param {number} size */
const fire = (w, h, edge, size) =>
  edge + put(flame, w / 2 - 12 * size, h / 2 - 12 * size, size, 1.2);
/** @param {number} x @param {number} y @param {number} r @param {number} stones */
const ring = (x, y, r, stones) =>
  rays(
    stones,
    x,
    y,
    box(x - (Math.PI * r) / stones + 0.7, y - r - 5, (2 * Math.PI * r) / stones - 1.4, 9, grey, 3),
  );

/**
 * The ground has square corners and no outline, because an outline would show as a grid when
 * copies are laid side by side. The lines have to carry on from one copy to the next. In the first
 * grey paving the joint at x 16 runs from y 48 to 64 and goes on from 0 to 16 in the copy below,
 * which makes 32, as long as the joint at x 48.
 */
const tile = (
  /** @type {string} */ fill,
  /** @type {string} */ lines,
  /** @type {string} */ colour,
) =>
  box(0, 0, 64, 64, fill, 0, 'stroke="none"') +
  path(lines, undefined, `stroke="${colour}" stroke-width="1"`);

/**
 * Just the height varies, as the callers keep the picture 11 wide. The foot joins the back of the
 * screen at x 5.6 and takes the middle third: for a height of 66 it runs from y 22 to 44.
 */
const tv = (/** @type {number} */ h) =>
  box(1, 1, 4.6, h - 2, INK, 1.6) + box(5.6, h / 2 - h / 6, 4.2, h / 3, steel, 1.6);
/**
 * Placed by its middle, with a white centre of 0.4 times the radius. It has to be added after the
 * table or desk it stands on, which would otherwise cover it.
 */
const lamp = (/** @type {number} */ x, /** @type {number} */ y, /** @type {number} */ r) =>
  circle(x, y, r, yellow) + circle(x, y, r * 0.4, white);
/**
 * One leaf, pointing up from 70 70, the middle of a 140 by 140 picture. The palm tree turns nine
 * copies about that point, 40 degrees apart, so the foot of the leaf must stay there or the copies
 * would not meet. The tip stays about 4 below the top edge, which keeps the leaf inside the
 * picture at every angle. The second path adds the midrib and three pairs of veins, and follows
 * the green so that it stays visible.
 */
const palmLeaf =
  path('M70 70Q52 46 58 8 70 0 78 10 86 44 70 70z', leaf) +
  path('M70 68Q70 40 68 10M63 22l5 4M73 22l-4.4 4M62 36l7 5M78 36l-8 5M64 50l5 4M77 50l-6 4');

/** By the pictures' names. @type {Record<string, string>} */
export const gallery = {
  'Tree 1': picture(
    140,
    140,
    crown(70, 70, 60, 13, leaf) +
      crown(70, 70, 42, 10, '#93d077') +
      crown(70, 70, 23, 7, lawn) +
      circle(70, 70, 5, bark),
  ),
  'Tree 2': picture(
    140,
    140,
    crown(70, 70, 62, 18, pine, 0.1) +
      rays(
        8,
        70,
        70,
        path(
          'M70 70V18M70 44l-9-12M70 44l9-12M70 30l-6-7M70 30l6-7',
          undefined,
          'stroke="#1f5c33" stroke-width="2"',
        ),
      ) +
      circle(70, 70, 6, bark),
  ),
  'Bush Shrub 1': picture(78, 77, shrub(78, 77, 9, leaf)),
  'Bush Shrub 2': picture(
    79,
    77,
    crown(39.5, 38.5, 33, 12, pine) + rays(12, 39.5, 38.5, path('M39.5 34V12')),
  ),
  'Bush Shrub 3': picture(
    63,
    62,
    crown(31.5, 31, 25, 7, '#a9d77f', 0.22) +
      dots(2.6, rose, [22, 20], [40, 18], [46, 34], [33, 30], [20, 38], [34, 46]),
  ),
  'Bush Shrub Bunch': picture(
    116,
    107,
    put(shrub(78, 77, 9, leaf), 0, 32, 0.92) +
      put(shrub(78, 77, 11, pine), 44, 22, 0.9) +
      put(shrub(78, 77, 8, '#a9d77f'), 18, -4, 0.86),
  ),
  'Palm Tree 1': picture(140, 140, rays(9, 70, 70, palmLeaf) + circle(70, 70, 7, bark)),
  'Pine Tree 1': picture(
    140,
    140,
    spikes(140, 20, pine, 0.72) +
      spikes(140, 20, 'none', 0.3).replace('<path', '<path opacity=".6"') +
      circle(70, 70, 5, bark),
  ),
  'Pine Tree 2': picture(
    140,
    140,
    spikes(140, 12, '#5aa567', 0.6) +
      put(spikes(140, 12, pine, 0.6), 21, 21, 0.7) +
      put(spikes(140, 12, '#5aa567', 0.6), 42, 42, 0.4) +
      circle(70, 70, 4, bark),
  ),
  'Pine Tree 3': picture(
    140,
    140,
    rays(
      16,
      70,
      70,
      path(
        'M70 70V6M70 20l-7-8M70 20l7-8M70 34l-8-9M70 34l8-9M70 48l-6-8M70 48l6-8',
        undefined,
        `stroke="${pine}" stroke-width="2.4"`,
      ),
    ) + circle(70, 70, 6, bark),
  ),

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
      path('M16 20q20-8 42 0M14 30q24 8 46-2'),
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

  'Indoor Plant - Round 1': picture(
    27,
    27,
    potted(27, 27, circle(13.5, 13.5, 12.4, white), 8, leaf, 11),
  ),
  'Indoor Plant - Round 2': picture(
    26,
    27,
    potted(26, 27, circle(13, 13.5, 11.8, brick), 5, '#a9d77f', 11),
  ),
  'Indoor Plant - Round 3': picture(
    29,
    27,
    circle(14.5, 13.5, 12.4, wood) + crown(14.5, 13.5, 9, 7, pine) + circle(14.5, 13.5, 1.6, INK),
  ),
  'Indoor Plant - Square 1': picture(
    40,
    42,
    potted(40, 42, box(1, 1, 38, 40, white, 2) + box(5, 5, 30, 32, soil), 9, leaf, 18),
  ),
  'Indoor Plant - Square 2': picture(
    40,
    35,
    box(1, 1, 38, 33, wood, 2) +
      box(4.4, 4.4, 31.2, 26.2, soil) +
      put(crown(12, 12, 10, 8, pine), 2, 4, 0.8) +
      put(crown(12, 12, 10, 7, leaf), 18, 10, 0.8) +
      put(crown(12, 12, 10, 7, '#a9d77f'), 17, 1, 0.62),
  ),
  'Indoor Plant - Square 3': picture(
    31,
    28,
    potted(31, 28, box(1, 1, 29, 26, grey, 2), 6, pine, 12),
  ),

  'Fire Pit  - Round 1': picture(
    59,
    58,
    fire(59, 58, circle(29.5, 29, 27.6, grey) + circle(29.5, 29, 20, '#5d4037'), 1.1),
  ),
  'Fire Pit - Long 1': picture(
    72,
    106,
    fire(72, 106, box(1, 1, 70, 104, stone, 4) + box(13, 13, 46, 80, '#5d4037', 3), 1.2) +
      put(flame, 27, 20, 0.7, 1.2) +
      put(flame, 27, 69, 0.7, 1.2),
  ),
  'Fire Pit - Round 2': picture(
    77,
    76,
    fire(77, 76, circle(38.5, 38, 30, '#5d4037') + ring(38.5, 38, 31, 14), 1.5),
  ),
  'Fire Pit - Round 3': picture(
    61,
    60,
    fire(
      61,
      60,
      circle(30.5, 30, 28.4, brick) +
        rays(12, 30.5, 30, path('M30.5 1.6v8')) +
        circle(30.5, 30, 20, '#5d4037') +
        path('M15 23l31 15M15 38l31-15', undefined, `stroke="${wood}" stroke-width="4"`),
      1,
    ),
  ),
  'Fire Pit - Square 1': picture(
    47,
    46,
    fire(
      47,
      46,
      box(1, 1, 45, 44, steel, 2) +
        box(8, 8, 31, 30, '#5d4037', 1) +
        path('M1 1l7 7M46 1l-7 7M1 45l7-7M46 45l-7-7'),
      1,
    ),
  ),
  'Colorbond Fence Panel 2': picture(
    60,
    4,
    box(0.5, 0.5, 59, 3, '#6b8f7b', 0, 'stroke-width=".8"') +
      path(
        row(11, (at) => `M${5 + at * 5} .5v3`),
        undefined,
        'stroke-width=".8"',
      ),
  ),
  'Colorbond Fence Panel': picture(
    61,
    4,
    path(
      `M.5 1h3${row(9, (at) => `l1.5 2h2l1.5-2h${at === 8 ? 2.5 : 1.2}`)}`,
      undefined,
      `stroke="#3e6b57" stroke-width="1.6"`,
    ),
  ),
  'Paling Fence Panel - Timber': picture(
    62,
    6,
    row(12, (at) =>
      box(0.5 + at * 5.1, at % 2 ? 0.5 : 1.2, 4.9, 2.2, wood, 0, 'stroke-width=".6"'),
    ) + box(0.5, 3.6, 61, 1.8, bark, 0, 'stroke-width=".6"'),
  ),
  'Paving 1 Seamless - Grey': picture(
    64,
    64,
    tile(stone, 'M0 16h64M0 48h64M16 0v16M48 16v32M16 48v16', steel),
  ),
  'Paving 2 Seamless - 3D Grey': picture(
    64,
    64,
    row(4, (y) =>
      row(
        4,
        (x) =>
          path(`M${x * 16} ${y * 16}h16v16z`, stone, 'stroke="none"') +
          path(`M${x * 16} ${y * 16}v16h16z`, steel, 'stroke="none"') +
          box(x * 16 + 3, y * 16 + 3, 10, 10, grey, 0, 'stroke="none"'),
      ),
    ),
  ),
  'Paving 2 Seamless - Tan': picture(
    64,
    64,
    tile(
      '#ead3b0',
      'M0 16h64M0 32h64M0 48h64M16 0v16M48 0v16M0 16v16M32 16v16M16 32v16M48 32v16M0 48v16M32 48v16',
      '#b08a5a',
    ),
  ),
  'Paving 4 Seamless - Square Tiles': picture(
    64,
    64,
    tile(linen, 'M0 0h64M0 32h64M0 0v64M32 0v64', steel) +
      path('M0 0h32v32H0zM32 32h32v32H32z', grey, 'stroke="none" opacity=".5"'),
  ),
};
