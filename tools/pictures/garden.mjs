// What stands and grows around a house, and the tools for it.

import { bush, crown, drop, eatenTimber, house } from './motifs.mjs';
import {
  both,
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
  turn,
} from './strokes.mjs';

/**
 * These colour strings serve as fills, inside hand-written stroke attributes (palm, litter) and as
 * search text when finished markup is recoloured, as in tree.replace(leaf, orange). They therefore
 * have to appear in the markup letter for letter, and two colours of one shape that shared a value
 * would change together.
 */
const { white, grey, stone, steel, wood, bark, soil, leaf, pine, water, red, orange, brick } =
  paint;

/**
 * Later pieces are painted over earlier ones, so the blade comes after the handles and the pivot
 * last. RED is attribute text for the third argument, unlike red, which is a fill colour;
 * undefined skips the fill so that the attributes can follow.
 */
const secateurs =
  path('M4 21.4q1-6.4 7-9.6M9 22.2q3-4 3.6-9.4', undefined, `${RED} stroke-width="2.6"`) +
  path('M11 12.4Q12 5 18.4 1.8q2 6.4-5.4 11.4z', grey) +
  circle(12, 12.6, 1.2, white);
const twig =
  path('M22 22Q18 12 21 3.4') +
  path('M20 10q-4.6 1-5.6-3 4.4-1 5.6 3zM20.4 16q-4.4.8-5.2-2.6 4-1 5.2 2.6z', leaf);
/**
 * The trunk starts at y = 14, above the lowest edge of the crown, which is painted later and hides
 * the join. Keep leaf to one shape here: the autumn variant calls replace, which changes just the
 * first match, so a second leaf-coloured shape would keep its colour.
 */
const tree =
  path('M10.6 14h2.8l.8 8H9.8z', bark) +
  path(
    'M5 14.8Q1 13 3.2 9.2 3 4.6 8 4q4-4.4 8 0 5 .6 4.8 5.2 2.2 3.8-1.8 5.6-3.4 1.4-7 .2-3.6 1.2-7-.2z',
    leaf,
  ) +
  path('M8 8.4q1.6-1.4 3 0M13.4 11q1.6-1.4 3 0');
const pinetree =
  box(10.6, 18, 2.8, 4.4, bark) +
  path('M12 1.4l4.8 6h-2.4l4.4 5.4h-2.6l5 5.8H2.8l5-5.8H5.2l4.4-5.4H7.2z', pine);
const palm =
  path('M11 22.4q2.4-7 .6-13.4', undefined, `stroke="${bark}" stroke-width="2.6"`) +
  path(
    'M12 8.6Q8 3 2 7q4.6-1 10 1.6zM12 8.6q4-5.6 10-1.6-4.6-1-10 1.6zM12 8.6Q4.6 8 4 14q3-4.4 8-5.4zM12 8.6q7.4-.6 8 5.4-3-4.4-8-5.4zM12 8.6Q10 4 13.4 1.4q1.6 3-1.4 7.2z',
    leaf,
  );
/**
 * Further number pairs after an M are lines, so M12 16 6.4 9.6 draws a branch from (12, 16) to
 * (6.4, 9.6). Side twigs begin on such points; M6.4 9.6 6 5 continues that branch and has to move
 * with it.
 */
const bare = path(
  'M12 22.4V12M12 16 6.4 9.6M12 13.6l5.4-6.2M12 12V3.4M8.4 12 4 11.4M6.4 9.6 6 5M12 8 9.4 4.4M15 10l5 .4M17.4 7.4 17 3',
  undefined,
  'stroke-width="1.8"',
);
const poplar =
  path('M11 18h2v4.4h-2z', bark) +
  path('M12 1.6q5.6 6 4.8 12-.6 5-4.8 5t-4.8-5q-.8-6 4.8-12z', leaf) +
  path('M12 6v12.4M12 11l2.4-2M12 14.4 9.4 12');
const gum =
  path('M11.4 22.4q.6-5-2.8-9M11.8 17q1.4-3.6 4.4-5.6', undefined, 'stroke-width="2"') +
  oval(7.4, 9.4, 5.2, 4, leaf) +
  oval(16.8, 9, 5, 3.6, leaf) +
  oval(12.4, 4.8, 5, 3.4, leaf);
/**
 * The branch angle follows the lobe count, so two trees from this helper differ in more than their
 * outline: 9 lobes turn the branches by 81 degrees, 14 lobes by 126.
 */
const aerialTree = (/** @type {string} */ fill, /** @type {number} */ lobes) =>
  crown(12, 12, 10, lobes, fill) +
  turn(path('M12 12V5.4M12 12l5 3.4M12 12l-5 3.4M12 12l5-4M12 12 7 8M12 12v6.4'), lobes * 9);
const trunkRings =
  circle(12, 12, 9.6, bark) + circle(12, 12, 7.6, wood) + circle(12, 12, 4.6) + circle(12, 12, 1.7);
const stump =
  path('M4.6 7 3.2 18 1 21.6l5-1.2 3 2 3.4-2 4 2 2.4-2.4 4.4.6-2.6-3.6L19.4 7z', bark) +
  oval(12, 6.6, 7.4, 3.6, wood) +
  oval(12, 6.6, 3.6, 1.6);
/**
 * Nine tiles of 6.8 fill the square from 1.8 to 22.2. An odd sum of row and column gives upright
 * slats, an even sum level ones, so neighbours alternate: row 1, column 0 gets lines at x = 4.1
 * and 6.3. Both joins are needed, because an array turned into text would put commas in the
 * markup.
 */
const pavers = [0, 1, 2]
  .map((row) =>
    [0, 1, 2]
      .map(
        (at) =>
          box(1.8 + at * 6.8, 1.8 + row * 6.8, 6.8, 6.8, white) +
          path(
            (row + at) % 2
              ? `M${4.1 + at * 6.8} ${1.8 + row * 6.8}v6.8m2.2-6.8v6.8`
              : `M${1.8 + at * 6.8} ${4.1 + row * 6.8}h6.8m-6.8 2.2h6.8`,
          ),
      )
      .join(''),
  )
  .join('');
/**
 * Six slabs share their corners with no joint between them; (11, 7) belongs to three of them. Move
 * a corner in every slab that uses it, or gaps and overlaps appear.
 */
const flagstones = path(
  'M2 2h7l2 5-4 4-5-1zM9 2h13v6l-5 1-6-2zM2 10l5 1 2 6-3 5H2zM7 11l4-4 6 2 0 6-8 2zM17 9l5-1v8l-5-1zM9 17l8-2 5 1v6H6z',
  stone,
);
const mower =
  path('M12.6 13 22 3.4M19.8 2.6l3 2.4', undefined, 'stroke-width="1.8"') +
  path('M2 19v-5.4l3-2h8.4l2.4 4V19z', red) +
  circle(5, 19.6, 2.6, white) +
  circle(14, 19.6, 2.6, white) +
  box(6, 8.6, 5, 3, steel);
const barn =
  path('M2.6 10.4 6 4.6 12 2l6 2.6 3.4 5.8V21.6H2.6z', red) +
  box(8, 12, 8, 9.6, white) +
  path('M8 12l8 9.6M16 12l-8 9.6M10.4 7h3.2');
const garage =
  path('M1.6 10 12 3l10.4 7v11.6H1.6z', stone) +
  box(5, 12.4, 14, 9.2, white) +
  path('M5 15.4h14M5 18.4h14');
const shed =
  path('M2.4 9.6 21.6 5v16.6H2.4z', wood) +
  path('M1 10 23 4.6') +
  box(5, 13, 5, 8.6, white) +
  box(13.4, 11.4, 5, 4.6, water);
const garden =
  path('M3.4 10.4 12 3.6l8.6 6.8v11.2H3.4z', wood) +
  path('M7 8v13.6M17 8v13.6') +
  box(9.4, 13, 5.2, 8.6, white) +
  path('M1.6 11.8 12 3.4l10.4 8.4', undefined, 'stroke-width="2"');
const gazebo =
  path('M12 1.6 22 8.6H2z', red) +
  path('M4.6 8.6v12.8M19.4 8.6v12.8M9.6 8.6v9M14.4 8.6v9M2.6 21.4h18.8') +
  box(4.6, 16, 14.8, 3, white) +
  circle(12, 1.8, 0.8, INK);
const roof = box(2, 4, 20, 16, brick) + path('M7.6 12h8.8M2 4l5.6 8L2 20M22 4l-5.6 8 5.6 8');
const kidney = path(
  'M6.6 4.4q4.6-1 6 1.6 1 2.4 4 2 5.4-.2 5.2 5.6-.6 6-8.8 6.4Q2 20.4 2 12q.2-6.4 4.6-7.6z',
  water,
);
/**
 * Both pools append this, so the waves must lie inside the kidney as well as the rectangle. The t
 * repeats the curve with its control point mirrored, which makes a crest and then a trough.
 */
const ripples = path(
  'M6 12.4q1.6-1.4 3.2 0t3.2 0M11 16q1.6-1.4 3.2 0t3.2 0',
  undefined,
  'stroke="#fff" stroke-width="1.6"',
);
const pool = box(2, 5, 20, 14, water, 1.6) + path('M5 5v-2.4M8.4 5V2.6M5 3.8h3.4') + ripples;
const rocks =
  path('M1.6 20.6l2.4-7 5.4-1.6 4 3.4.6 5.2z', grey) +
  path('M9 11.8 11.6 6l6.4-1 4 5.6.4 10H14l-.6-5.2z', steel) +
  path('M15 9l2.4-.8M5.4 16l2-.6');
const discSaw =
  circle(9.4, 14.6, 7.6, grey) +
  crown(9.4, 14.6, 7.4, 16, grey, 0.1) +
  circle(9.4, 14.6, 1.6, INK) +
  path('M8.6 11V4.6h7L22 8.4v5l-6.4.6q-2-3-7-3z', orange);
const handsaw =
  path('M1.8 16.6 15 5.4l3.4 4L5 20.2z', grey) +
  path('M1.8 16.6l1.6.2.2 1.8 1.6-.2') +
  path('M14.6 5.6l3.4-3.2q5 1 4.6 6l-4 1.4z', wood) +
  circle(18.6, 6.2, 1.4, white);
const soilPatch =
  path('M2 8q5-3 10 0t10 0v13.6H2z', soil) +
  dots(0.9, INK, [6, 12], [12, 14], [18, 12], [8, 18], [15.4, 18.4]) +
  path('M5 5.4V2.6M12 5.4V3M19 5.4V2.6', undefined, GREEN);
const timber =
  path('M2 15 15 5.6l7 3.2L9 18.6z', wood) +
  path('M2 15v3.6l7 3.4v-3.4M9 22l13-9.6V8.8') +
  path('M6 15l11-7.6M8.4 16.4 19 8.6');
const logs =
  circle(6.4, 17.4, 4.4, wood) +
  circle(17.6, 17.4, 4.4, wood) +
  circle(12, 8.6, 4.4, wood) +
  circle(6.4, 17.4, 1.7) +
  circle(17.6, 17.4, 1.7) +
  circle(12, 8.6, 1.7);
const planks =
  box(3, 17, 18, 4.4, wood) +
  box(1.6, 12.6, 18, 4.4, wood) +
  box(4.6, 8.2, 18, 4.4, wood) +
  box(3, 3.8, 15, 4.4, wood) +
  path('M6 19.2h5M8 14.8h6M9 10.4h4');
const litter =
  path('M2 21.4 9 9l5 3 2-6 6 15.4z', soil) +
  path('M4 12 16 19.6M8 21 19 9.4M3 17l11-9', undefined, `stroke="${bark}" stroke-width="2.6"`) +
  path('M15 4.4q3-3 5 0-2 3-5 0z', leaf);
/**
 * Each row holds the centre of a chip and its angle. Subtracting 1.7 and 0.9, half of 3.4 by 1.8,
 * puts the box around that centre, about which turn then rotates it. The parameter is markup for
 * the ground, placed first so the chips lie on it; inside this function it hides the module's own
 * bed.
 */
const chips = (/** @type {string} */ bed) =>
  bed +
  [
    [6, 8, 20],
    [12, 6.4, -40],
    [17, 9, 60],
    [7.4, 14, -20],
    [13, 12.4, 30],
    [17.4, 15.4, -50],
    [11, 17.4, 10],
  ]
    .map(([x = 0, y = 0, by]) => turn(box(x - 1.7, y - 0.9, 3.4, 1.8, wood), by ?? 0, x, y))
    .join('');
const bed = path('M3 9q0-6.4 8-6.4 11 0 10.6 8.4 0 10.4-9.6 10.4T3 9z', bark);
const bedBox = box(2, 3.4, 20, 17.2, bark, 2);
/**
 * The bed is shortened by editing its markup: from y = 4, a height of 10.6 ends at 14.6, which
 * lands at 10.4 + 14.6 * 0.88 = 23.2, where 16 would reach 28, below the square of 24. The search
 * text must match what box writes; if it doesn't, replace returns the markup unchanged and raises
 * no error.
 */
const plantedBed =
  put(bush, 3.6, -1.4, 0.7, 1.1) +
  put(chips(box(1.4, 4, 21.2, 16, bark, 2)), 1.4, 10.4, 0.88, 1).replace(
    'height="16"',
    'height="10.6"',
  );
const chainsaw =
  path('M11 9.4h10.6q1.6 1.8 0 3.6H11z', grey) +
  path('M2 8h9.4v9H2z', orange) +
  path('M4 8V4.6h6.4L11.4 8M2 17h9.4') +
  path('M13 9.4v-1M15.4 9.4v-1M17.8 9.4v-1M20.2 9.4v-1M13 13v1M15.4 13v1M17.8 13v1M20.2 13v1');
const shears =
  path('M12.4 13.6 6 22M11.6 13.6 18 22', undefined, `${RED} stroke-width="2.8"`) +
  path('M12 14 7 1.8q-3 5 5 12.2zM12 14l5-12.2Q20 7 12 14z', grey) +
  circle(12, 13.4, 1.2, white);
const palings =
  [2.4, 7.2, 12, 16.8].map((x) => path(`M${x} 20.6V7.4l2.4-3 2.4 3v13.2z`, wood)).join('') +
  path('M1.4 10.4h21.2M1.4 17h21.2');
/**
 * The rail runs from 1.6 to 8.6, where the post begins; its mirror image about x = 12 starts at
 * 15.4, the post's other edge. Change the widths of post and rails together.
 */
const fenceJoint =
  both(box(1.6, 8, 7, 4, wood) + box(1.6, 15, 7, 3.4, wood)) +
  box(8.6, 3, 6.8, 19, bark) +
  path('M12 3v19', undefined, RED);

/** @type {Record<string, string>} */
export const pest = {
  Car:
    path('M1.6 17.4v-5l3.4-1 2.6-5h8l3.4 5 3.4 1.4v4.6z', red) +
    path('M8.8 8.4 7.6 11.4h3.8v-3zM13.4 8.4v3h3.4l-1.8-3z', white) +
    both(circle(6.4, 17.6, 2.6, steel)),
  Decking: [1.8, 7, 12.2, 17.4]
    .map((y) => {
      // Screws sit halfway down a board of 4.6, at y + 2.3, and are added after it so they stay
      // visible. Boards start 5.2 apart, which leaves gaps of 0.6.
      const screws = [4.4, 12, 19.6].map((x) => circle(x, y + 2.3, 0.5, INK));
      return box(1.4, y, 21.2, 4.6, wood) + screws.join('');
    })
    .join(''),
  Fence: palings,
  Gate:
    box(1.6, 3, 3.4, 18.6, bark) +
    box(19, 3, 3.4, 18.6, bark) +
    box(5, 7, 14, 12, wood) +
    path('M5 19 19 7M9.6 7v12M14.4 7v12'),
  'Patio Tile Extension':
    put(house, 0, -1.4, 0.62) +
    box(1.6, 12.6, 20.8, 9.4, white) +
    path('M1.6 17.3h20.8M6.8 12.6V22M12 12.6V22M17.2 12.6V22') +
    path('M16 8h6M19.4 5.4 22 8l-2.6 2.6', undefined, RED),
  'Trimming Simple': secateurs,
  Trimming: put(secateurs, -1, 1.4, 0.9) + twig,
  'Wood Rot': eatenTimber.replaceAll(wood, soil) + put(drop, 13.6, 11.6, 0.46),
};

/** @type {Record<string, string>} */
export const pestLater = {
  'Bush - Shrub - Color': bush,
  'Bush - Shrub': plain(bush),
  'Bush - Shrubs - Color': put(bush, 8, 1, 0.66) + put(bush, -0.4, 7, 0.7),
  'Bush - Shrubs': plain(put(bush, 8, 1, 0.66) + put(bush, -0.4, 7, 0.7)),
  Chainsaw: chainsaw,
};

/** @type {Record<string, string>} */
export const shared = {
  'Fence Joint': fenceJoint,
  'Flagstone Pavers': flagstones,
  'Hedge Shear': shears,
  'Lawn Mower': mower,
  'Outbuilding - Barn': barn,
  'Outbuilding - Garage - Shed': shed,
  'Outbuilding - Garage': garage,
  'Outbuilding - Garden Shed': garden,
  'Outbuilding - Gazebo': gazebo,
  'Outbuildings - Aerial': roof,
  Pavers: pavers,
  'Pool - Kidney': kidney + ripples,
  'Pool - Rectangle': pool,
  Rocks: rocks,
  'Saw - Concrete': discSaw,
  'Saw - Wood': handsaw,
  Soil: soilPatch,
  'Stump - Aerial-1': trunkRings + path('M12 12 20 7'),
  'Stump - Aerial-2':
    crown(12, 12, 10, 9, bark, 0.1) + crown(12, 12, 7, 9, wood, 0.1) + circle(12, 12, 2.6),
  'Stump - Aerial': stump,
  Timber: timber,
  'Tree - Color-1': pinetree,
  'Tree - Color-2': palm,
  'Tree - Color-3': poplar,
  'Tree - Color-4': gum,
  'Tree - Color-5': aerialTree(leaf, 9),
  'Tree - Color-6': aerialTree(pine, 14),
  'Tree - Color': tree,
  'Tree - Fall Autumn Color': tree.replace(leaf, orange),
  'Tree-1': plain(pinetree),
  'Tree-10':
    circle(12, 12, 10, white) + [0, 45, 90, 135].map((by) => turn(path('M12 3v18'), by)).join(''),
  'Tree-11': crown(12, 12, 10, 7, white, 0.22) + circle(12, 12, 1.6, INK),
  'Tree-2': plain(palm),
  'Tree-3': plain(poplar),
  'Tree-4': plain(gum),
  'Tree-5': plain(aerialTree(leaf, 9)),
  'Tree-6': plain(aerialTree(pine, 14)),
  'Tree-7': bare,
  'Tree-8':
    box(10.8, 16, 2.4, 6.4, white) +
    circle(12, 9.4, 7.8, white) +
    path('M12 16.4V8M12 12l3-2.6M12 13.6 9 11'),
  'Tree-9':
    box(10.8, 18, 2.4, 4.4, white) + path('M12 1.6 19.6 18H4.4z', white) + path('M9 12h6M7.4 15h9'),
  Tree: plain(tree),
  'Trees - Color': put(pinetree, 9, 0, 0.66) + put(tree, -0.6, 5.6, 0.76),
  Trees: plain(put(pinetree, 9, 0, 0.66) + put(tree, -0.6, 5.6, 0.76)),
  'Wood Pile-1': planks,
  'Wood Pile': logs,
  'Wood Trash Pile': litter,
  'Woodchip Garden - Aerial - Color': chips(bed),
  'Woodchip Garden - Aerial': plain(chips(bed)),
  'Woodchip Garden - Color': plantedBed,
  'Woodchip Garden-1': plain(chips(bedBox)),
  'Woodchip Garden': plain(plantedBed),
};
