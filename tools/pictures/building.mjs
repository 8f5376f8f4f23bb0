// Parts of a building, its joints and their protection.

import {
  brickWall,
  concrete,
  door,
  doubtful,
  eatenTimber,
  ground,
  house,
  protectedMark,
  slab,
  termite,
} from './motifs.mjs';
import {
  both,
  box,
  circle,
  dots,
  INK,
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
 * Each drawing below is SVG text for a 24 by 24 square, which draw.mjs wraps with picture. Later
 * shapes cover earlier ones, so the order of the sums matters.
 */
const { white, grey, stone, steel, wood, leaf, water, orange, brick } = paint;

/**
 * The metal plate lies at y 10.4 from x 5 to 19, and its edges bend down to y 14.4 at x 2 and 22.
 */
const capping =
  box(9, 11, 6, 9.6, brick) +
  path('M2 14.4l3-4h14l3 4M5 10.4h14', undefined, 'stroke-width="2"') +
  box(3, 4, 18, 4.6, wood) +
  ground;
/**
 * The blocks end at x 11.4 and start again at 12.6. The red line, 2 wide, comes last because it
 * laps over both edges.
 */
const joint =
  box(1.4, 7, 10, 10, stone) +
  box(12.6, 7, 10, 10, stone) +
  dots(0.7, steel, [4, 10], [8, 14], [15.6, 13.6], [19.6, 10]) +
  path('M12 3.4v17.2', undefined, `${RED} stroke-width="2"`);
const joints =
  both(box(1.4, 1.4, 9.4, 9.4, stone) + box(1.4, 13.2, 9.4, 9.4, stone)) +
  path('M12 1.4v21.2M1.4 12h21.2', undefined, `${RED} stroke-width="1.6"`);
/**
 * Shared by the collar and the three caps, which are added after it so that they cover its top.
 */
const pipe = box(9, 1.8, 6, 20.4, white) + path('M9 4.4h6');
/**
 * The steel comes last to pass in front of the pipe, and stands out 3.6 beyond it on both sides.
 */
const collar = slab + pipe + box(5.4, 10.4, 13.2, 3.2, steel, 1);
/**
 * The house from above, with a step on its right side at y 11 that the lines around it repeat.
 */
const plan = path('M7 7h10v4h2v6H7z', white);
/**
 * Keeps 3.6 away from the plan all round, the step included: 7 - 3.4 on the left, 20.6 - 17 on the
 * right. A changed plan needs new numbers here and in the black and thin outlines under pest.
 */
const perimeter =
  plan +
  path(
    'M3.4 3.4h17.2v4h2v13.2H3.4z',
    undefined,
    `${RED} stroke-width="1.9" stroke-dasharray="2.6 2.8"`,
  );
/**
 * The white square covers the middle of the coloured one and leaves a band 4.8 wide. The stage
 * number is added afterwards, or the white would hide it.
 */
const zone = (/** @type {string} */ colour) =>
  path('M2.6 2.6h18.8v18.8H2.6z', colour) + path('M7.4 7.4h9.2v9.2H7.4z', white);
/**
 * Timber, bricks and foot meet without gaps at y 6.4 and 18. The upright joints shift from course
 * to course, as in laid brick.
 */
const pier =
  box(8, 6.4, 8, 11.6, brick) +
  path('M8 10.2h8M8 14h8M12 6.4v3.8M10.4 10.2V14M13.8 10.2V14M12 14v4') +
  box(5, 18, 14, 3.4, stone) +
  box(3, 2.6, 18, 3.8, wood);
/**
 * The middle pier stands outside both, since it already sits on the centre line, from x 10 to 14.
 */
const piers =
  both(box(3.4, 7.4, 4, 12, brick) + box(1.8, 19.4, 7.2, 2.4, stone)) +
  box(10, 7.4, 4, 12, brick) +
  box(9.4, 19.4, 5.2, 2.4, stone) +
  box(1.4, 3.4, 21.2, 4, wood);
/**
 * Wall, plate and joist touch at x 10 and 14, so moving one means moving its neighbours.
 */
const polePlate =
  box(2, 2, 8, 20, brick) +
  path('M2 7h8M2 12h8M2 17h8M6 2v5M4 7v5M8 12v5') +
  box(10, 8, 4, 8, wood) +
  box(14, 9, 8.4, 3.6, wood) +
  dots(0.9, INK, [12, 10], [12, 14]);
/**
 * The pipes follow the slab so that they run through it unbroken, and the specks keep clear of
 * both.
 */
const penetrations =
  box(1.4, 8.6, 21.2, 6.8, stone) +
  dots(0.7, steel, [3.4, 11], [12, 13], [20.8, 11.4], [11.4, 10.6], [3.8, 13.6]) +
  box(5.8, 1.6, 3.8, 20.8, white) +
  box(14.4, 1.6, 3.8, 20.8, water);
/**
 * Four tiles of 5.2 fill x 1.6 to 22.4, the same span as the lines above and below.
 */
const tileBand =
  box(1.6, 8, 5.2, 8, water) +
  box(6.8, 8, 5.2, 8, white) +
  box(12, 8, 5.2, 8, water) +
  box(17.2, 8, 5.2, 8, white) +
  path('M1.6 5h20.8M1.6 19h20.8');
/**
 * The slab is drawn over the foot of the shrunken house. The red dashes at y 18.6 lie between the
 * slab's underside at 15 and the line at 22.
 */
const underSlab =
  put(house, 4.6, -1.6, 0.62) +
  box(1.4, 11, 21.2, 4, stone) +
  path('M2.4 18.6h19.2', undefined, `${RED} stroke-width="2.4" stroke-dasharray="3 3"`) +
  path('M2 22h20');
/**
 * The zigzag swings between x 10.6 and 13.4, which is 0.4 into either wall, so it has to come
 * after them.
 */
const vectorJoint =
  box(1.4, 4, 9.6, 16, stone) +
  path('M13 4h9.6v16H13z', brick) +
  path('M13 9.4h9.6M13 14.6h9.6') +
  path('M12 2l-1.4 4 2.8 4-2.8 4 2.8 4L12 22', undefined, `${RED} stroke-width="1.8"`);
/**
 * The cross lines at y 6 and 18 leave the middle free for the red line of the sheeting barrier.
 */
const sheeting =
  box(2, 3, 20, 18, stone) +
  path('M5.4 3v18M8.6 3v18M12 3v18M15.4 3v18M18.6 3v18') +
  path('M2 6h20M2 18h20');
/**
 * The steel bridges the gap from x 11 to 13, with two nails in either timber, mirrored about x 12.
 */
const strap =
  box(2, 3, 9, 18, wood) +
  box(13, 3, 9, 18, wood) +
  box(4.4, 9, 15.2, 6, steel) +
  dots(1, INK, [6.8, 12], [9.4, 12], [14.6, 12], [17.2, 12]);
/**
 * The crack runs almost the full height, from y 1.6 to 22.4.
 */
const crackedWall =
  brickWall + path('M15 1.6l-3.4 6 3 3.6-5 5 2 6.2', undefined, `${RED} stroke-width="2.4"`);
/**
 * A shorter crack than the wall's, from y 6.6 to 20, and a little thinner to suit the smaller
 * house.
 */
const crackedHouse =
  house + path('M16 6.6l-2.4 3.6 3 2.4-2.4 3.4 2 4', undefined, `${RED} stroke-width="2"`);
/**
 * The dashes at y 12 part the house above from the termite below. It is kept in colour here, and
 * pestLater also passes it through plain.
 */
const barrier =
  path('M2 12h20', undefined, `${RED} stroke-width="2.4" stroke-dasharray="3.4 2.6"`) +
  put(house, 5.4, -2, 0.55) +
  put(turn(termite, 0), 6, 13.4, 0.42, 0.9);
/**
 * The filler starts at x 10, where the left block ends. The arrows are written out in full,
 * pointing outwards to x 2 and 22.
 */
const expansion =
  both(box(1.4, 8, 8.6, 9, stone)) +
  box(10, 8, 4, 9, orange) +
  path('M8 4H2M4 2 2 4l2 2M16 4h6M20 2l2 2-2 2');
/**
 * The slabs meet at x 12 under the red line. The dark bar follows, reaching 5 into either slab, so
 * that it crosses over the red.
 */
const slabJoin =
  box(1.4, 9, 10.6, 7, stone) +
  box(12, 9, 10.6, 7, grey) +
  path('M12 6v13', undefined, `${RED} stroke-width="2"`) +
  path('M7 12.5h10', undefined, 'stroke-width="1.9"');

/** @type {Record<string, string>} */
export const pest = {
  'Ant Capping': capping,
  'AntCapping Protection': capping + protectedMark,
  'Cap 1': pipe + box(6.4, 3, 11.2, 5.4, steel, 1),
  'Cap 2': pipe + path('M6 9q0-7 6-7t6 7z', steel),
  'Cap 3': pipe + path('M3 11l4-5.4h10l4 5.4z', steel),
  'Cold Joint': joint,
  'Cold Joints Thin': thin(joints),
  'Cold Joints': joints,
  'Cold Point Protection': joint + protectedMark,
  'Collar Protection': collar + protectedMark,
  Collar: collar,
  Ladder:
    path('M7 1.8v20.4M17 1.8v20.4', undefined, 'stroke-width="2.2"') +
    path('M7 5.4h10M7 9.8h10M7 14.2h10M7 18.6h10', undefined, 'stroke-width="1.7"'),
  'No Access':
    door +
    circle(12, 11, 8, undefined, `${RED} stroke-width="2.4"`) +
    path('M6.4 5.4l11.2 11.2', undefined, `${RED} stroke-width="2.4"`),
  'Penetrations Thin': thin(penetrations),
  Penetrations: penetrations,
  'Perimeter Protection 1 Black':
    plan + path('M3.4 3.4h17.2v4h2v13.2H3.4z', undefined, 'stroke-width="2.2"'),
  'Perimeter Protection 2 Black':
    plan + path('M4 4h15.6v4h2v12H4zM1.4 1.4h20.8v4h.6v17.4H1.4z', undefined, 'stroke-width="1.4"'),
  'Perimeter Thin':
    thin(plan) + path('M3.4 3.4h17.2v4h2v13.2H3.4z', undefined, `${RED} stroke-width=".9"`),
  Perimeter: perimeter,
  'Perimiter Stage 1': zone(paint.rose) + text('1', 12, 15.6, 10),
  'Perimiter Stage 2': zone(paint.rose) + text('2', 12, 15.6, 10),
  'Permimeter Protection - Stage 2': zone(leaf) + text('2', 12, 15.6, 10) + protectedMark,
  'Permimeter Protection': perimeter + protectedMark,
  'Pier Protection': pier + protectedMark,
  Pier: pier,
  'Piers Thin': thin(piers),
  Piers: piers,
  'Pole Plate Thin': thin(polePlate),
  'Pole Plate-1': turn(polePlate, 90),
  'Pole Plate': polePlate,
  'Pole Whaling Plate Protection': polePlate + protectedMark,
  'Possible Damage': eatenTimber + doubtful,
  'Roof Void Access':
    path('M1.6 12 12 3l10.4 9', undefined, 'stroke-width="2.2"') +
    box(7.6, 11.4, 8.8, 3, INK) +
    path('M9.6 14.4v7.6M14.4 14.4v7.6M9.6 17h4.8M9.6 19.6h4.8'),
  Stairs: path('M2 21.6v-5h5v-5h5v-5h5v-5h5v20z', stone),
  'Sub Floor Access':
    put(house, 3.6, -2.4, 0.7) + box(2, 13.4, 20, 8.4, brick) + box(8, 15, 8, 6.8, INK),
  'Sub Floor Vent':
    brickWall +
    box(5.4, 7.4, 13.2, 9.2, white) +
    path('M8.4 9.4v5.2M12 9.4v5.2M15.6 9.4v5.2', undefined, 'stroke-width="2"'),
  'Tile Band Thin': thin(tileBand),
  'Tile Band': tileBand,
  'Under Slab Protection': underSlab + protectedMark,
  'Under Slab': underSlab,
  'Vector Joint Thin': thin(vectorJoint),
  'Vector Joint': vectorJoint,
  'Vertical joint Protection': vectorJoint + protectedMark,
  'Wall Protection Thin': thin(brickWall) + protectedMark,
  'Wall Protection': brickWall + protectedMark,
  'Wall Sheeting Protection': sheeting + protectedMark,
  'Wall Sheeting': sheeting,
  'Weep Holes': brickWall + box(7.2, 12, 2.8, 4.5, INK) + box(14, 12, 2.8, 4.5, INK),
  Window:
    box(3, 2.6, 18, 17, water) +
    path('M12 2.6v17M3 11h18') +
    path('M1.6 19.6h20.8', undefined, 'stroke-width="2.4"'),
};

/** @type {Record<string, string>} */
export const pestLater = {
  'Termite Barrier - Colour': barrier,
  'Termite Barrier': plain(barrier),
};

/** @type {Record<string, string>} */
export const shared = {
  'Brick Wall - Pavers': brickWall,
  'Collar Barrier - Carrier':
    collar + path('M2 22h20', undefined, `${RED} stroke-width="2" stroke-dasharray="3 2.6"`),
  'Collar Barrier':
    circle(12, 12, 10, steel) +
    circle(12, 12, 6, white) +
    circle(12, 12, 8, undefined, `${RED} stroke-dasharray="2.4 2.2"`),
  Concrete: concrete,
  'Expansion Joint': expansion,
  'Pier Barrier': pier + path('M1.4 12h5M17.6 12h5', undefined, `${RED} stroke-width="2.4"`),
  'Slab Join': slabJoin,
  Strapping: strap,
  'Structural Damage - Brick Wall': crackedWall,
  'Structural Damage': crackedHouse,
  'Wall Sheeting Barrier': sheeting + path('M2 12h20', undefined, `${RED} stroke-width="2.8"`),
};
