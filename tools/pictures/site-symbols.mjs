// The symbols for inspections and treatments, by the names under which legends count them.

import {
  alarming,
  bush,
  cockroach,
  crown,
  doubtful,
  drop,
  drops,
  eatenBy,
  eatenTimber,
  fly,
  ground,
  house,
  mound,
  mouse,
  nest,
  protectedMark,
  rat,
  rodent,
  seen,
  slab,
  termite,
  treated,
} from './motifs.mjs';
import {
  both,
  box,
  circle,
  dots,
  INK,
  oval,
  paint,
  path,
  picture,
  plain,
  put,
  text,
  thin,
  turn,
} from './strokes.mjs';

/**
 * Some symbols are recoloured by searching their finished markup for one of these strings: 'Rat
 * Bait Station' replaces steel, 'Wood Rot' replaces wood and 'Tree - Fall Autumn Color' replaces
 * leaf. A motif that stops using the expected colour keeps its old look without any error. The
 * constants below are evaluated from top to bottom, so a shape that uses another one, as
 * crackedWall uses brickWall, has to come after it.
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
  water,
  blue,
  red,
  orange,
  yellow,
  brick,
} = paint;
/**
 * RED, BLUE and GREEN are whole stroke attributes and not colours. They belong in the third
 * argument of path, circle or box, alone or with more attributes after a space. Where a fill is
 * wanted, the lower-case red or blue is the one to use.
 */
const RED = `stroke="${red}"`;
const BLUE = `stroke="${blue}"`;
/**
 * The colour is written out here, so a change to paint reaches RED and BLUE but not this one.
 */
const GREEN = 'stroke="#2e9e5b"';

/**
 * The casing is filled and therefore comes first. The screws are set 2.4 in from its sides, for
 * example 4 + 2.4 = 6.4 and 21 - 2.4 = 18.6, so they have to move whenever the box does.
 */
const station =
  box(4, 3, 16, 18, stone, 2) +
  put(termite, 6, 5, 0.5, 0.9) +
  dots(0.8, INK, [6.4, 5.4], [17.6, 5.4], [6.4, 18.6], [17.6, 18.6]);
/**
 * The cap is a bent line: from 2 14.4 it climbs to 5 10.4, runs flat to 19 and falls to 22 14.4.
 * The brick pier starts at 11, just under the flat part, and the timber ends at 8.6, just above
 * it.
 */
const capping =
  box(9, 11, 6, 9.6, brick) +
  path('M2 14.4l3-4h14l3 4M5 10.4h14', undefined, 'stroke-width="2"') +
  box(3, 4, 18, 4.6, wood) +
  ground;
/**
 * The slab is painted after the shaft, which reaches down to y 17. The blue line from 13 to 17.6
 * follows the slab so that the injected part shows on top of it.
 */
const injector =
  path('M9 2.4h6v3.4H9zM10.4 5.8h3.2v4h-3.2z', steel) +
  path('M5.6 2.4h12.8M12 9.8V17') +
  slab +
  path('M12 13v4.6', undefined, `${BLUE} stroke-width="2"`);
/**
 * The slabs end at 11.4 and start again at 12.6. The red line is 2 wide on x 12, so it fills the
 * gap of 1.2 and overlaps each slab by 0.4.
 */
const joint =
  box(1.4, 7, 10, 10, stone) +
  box(12.6, 7, 10, 10, stone) +
  dots(0.7, steel, [4, 10], [8, 14], [15.6, 13.6], [19.6, 10]) +
  path('M12 3.4v17.2', undefined, `${RED} stroke-width="2"`);
/**
 * The two left-hand squares are written out and both() supplies their partners. The red cross is
 * not passed through it, since it already spans the full width, and it comes last to stay visible
 * over the slabs.
 */
const joints =
  both(box(1.4, 1.4, 9.4, 9.4, stone) + box(1.4, 13.2, 9.4, 9.4, stone)) +
  path('M12 1.4v21.2M1.4 12h21.2', undefined, `${RED} stroke-width="1.6"`);
/**
 * The collar and the three caps are all drawn over this pipe, which spans 9 to 15 across and
 * starts at y 1.8. Their positions are written for those numbers, so moving the pipe means moving
 * all four.
 */
const pipe = box(9, 1.8, 6, 20.4, white) + path('M9 4.4h6');
/**
 * The band comes last to pass in front of the pipe. It runs from 5.4 to 18.6 and so stands out 3.6
 * on either side.
 */
const collar = slab + pipe + box(5.4, 10.4, 13.2, 3.2, steel, 1);
/**
 * The outer pipes and their orange mouths are given for the left and doubled by both(). The wires
 * are written out one by one, because each has its own colour: green at 19.5 is the mirror of red
 * at 4.5 about the middle, 12. They follow the mouths so that they seem to rise out of them.
 */
const conduits =
  both(box(2, 8, 5, 14, white)) +
  box(9.5, 8, 5, 14, white) +
  both(oval(4.5, 8, 2.5, 1.4, orange)) +
  oval(12, 8, 2.5, 1.4, orange) +
  path('M4.5 8q0-4 2-6', undefined, RED) +
  path('M12 8V2', undefined, BLUE) +
  path('M19.5 8q0-4-2-6', undefined, GREEN);
/**
 * This is an outline for path and not a finished shape, which lets the two damage marks share it
 * with different fills.
 */
const burst =
  'M12 1.6l2.4 5.2 5-2.8-1.6 5.4 5 1.8-4.6 3 2.8 5-5.8-1-1.8 4.6-3.2-4.6-4.8 2.4 1-5.4L1.4 12.4l5-2.4L4.6 4.6l5.2 1.8z';
/**
 * The foot of the door is at 1.8 + 18.6 = 20.4, the height of the floor line. 'Door Sill
 * Treatment' scales the whole by 0.8 and shifts it by 2.4, so the middle stays on 12, and the
 * floor rises to about 15.3, which makes room for the blue line at 17.6 and the drops.
 */
const door =
  box(6, 1.8, 12, 18.6, wood) +
  box(8.4, 4.4, 7.2, 5.4, white) +
  dots(1, INK, [15.6, 12.8]) +
  path('M2 20.4h20');
/**
 * The shaft ends at 19.6, before the tip of any head, so that its blunt end does not show. Shaft
 * and head are joined first and then turned by 180 degrees for the up arrows, which keeps them
 * together.
 */
const downArrow = path('M12 2.6v17', undefined, 'stroke-width="2.2"');
const headClosed = path('M12 21.8l-5.4-7.4h10.8z', INK);
/**
 * It has to follow the shaft: the white fill is what covers the line between 14.4 and 19.6 and
 * makes the head hollow.
 */
const headHollow = path('M12 21.8l-5.4-7.4h10.8z', white, 'stroke-width="1.8"');
const headOpen = path('M5.6 14l6.4 7.4 6.4-7.4', undefined, 'stroke-width="2.4"');
/**
 * The plugs stand at x 5, 12 and 19, in front of the slab. 'Evidence of Previous Treatment-1' puts
 * its dashed lines at the same three places, so the two sets go together.
 */
const plugs = slab + path('M5 13v4M12 13v4M19 13v4', undefined, `${BLUE} stroke-width="2.6"`);
/**
 * The blade starts at 12 12 and is copied at 0, 90, 180 and 270 degrees. The hub is painted last
 * to tidy the joint, and the empty separator is needed because an array turned into text would put
 * commas between the blades.
 */
const fan =
  circle(12, 12, 10, white) +
  [0, 90, 180, 270]
    .map((by) => turn(path('M12 12q-4.6-2.6-3-7.6 4.6-.8 3 7.6z', steel), by))
    .join('') +
  circle(12, 12, 1.6, INK);
/**
 * The left half is painted in ink over a complete white pointer. Both use the axis from 12 1.8 to
 * the notch at 12 16.8, so an edit to one outline has to be made in the other.
 */
const arrowTo =
  path('M12 1.8l5.6 18.8L12 16.8l-5.6 3.8z', white) + path('M12 1.8v15l-5.6 3.8z', INK);
const north =
  path('M12 9.4V2M8.8 5 12 1.8 15.2 5', undefined, 'stroke-width="1.9"') + text('N', 12, 22, 15);
/**
 * The dots lie on the ring at its four quarters: with radius 9.6 they are at 12 - 9.6 = 2.4 and 12
 * + 9.6 = 21.6. The house is scaled to 0.57, and 5.2 + 12 * 0.57 puts its middle at about 12.
 */
const loop =
  circle(12, 12, 9.6, undefined, `${BLUE} stroke-width="2"`) +
  put(house, 5.2, 4.8, 0.57, 1.1) +
  dots(1.5, blue, [12, 2.4], [2.4, 12], [21.6, 12], [12, 21.6]);
/**
 * The outline has a step on the right, from 17 to 19 at y 11. It is separate from the line around
 * it so that the solid, dashed and thin perimeters can share it.
 */
const plan = path('M7 7h10v4h2v6H7z', white);
/**
 * The line keeps 3.6 away from the plan on all sides, the step included: 7 - 3.4, 20.6 - 17, 22.6
 * - 19 and 11 - 7.4 all give 3.6. 'Perimeter Protection 1 Black' and 'Perimeter Thin' repeat the
 * same path data with other strokes, so a change of shape has to be made there too.
 */
const perimeter =
  plan +
  path(
    'M3.4 3.4h17.2v4h2v13.2H3.4z',
    undefined,
    `${RED} stroke-width="1.9" stroke-dasharray="2.6 2.8"`,
  );
/**
 * The inner square is painted white and not cut out, which leaves a coloured band 4.8 wide and a
 * clear field for the stage number. The callers add the number, and for a protected zone the mark,
 * after this so that they lie on top.
 */
const zone = (/** @type {string} */ colour) =>
  path('M2.6 2.6h18.8v18.8H2.6z', colour) + path('M7.4 7.4h9.2v9.2H7.4z', white);
/**
 * The parts meet edge to edge: timber down to 6.4, brick from 6.4 to 18 and the footing from 18.
 * The upright joints sit at 12 in the top and bottom courses and at 10.4 and 13.8 in the middle
 * one, so no joint runs straight through.
 */
const pier =
  box(8, 6.4, 8, 11.6, brick) +
  path('M8 10.2h8M8 14h8M12 6.4v3.8M10.4 10.2V14M13.8 10.2V14M12 14v4') +
  box(5, 18, 14, 3.4, stone) +
  box(3, 2.6, 18, 3.8, wood);
/**
 * The middle footing is 5.2 wide, against 7.2 for the outer ones. The left one ends at 9 and its
 * partner begins at 15, so a third of full width, from 8.4 to 15.6, would run into both. The
 * bearer ends at 7.4, where the piers start.
 */
const piers =
  both(box(3.4, 7.4, 4, 12, brick) + box(1.8, 19.4, 7.2, 2.4, stone)) +
  box(10, 7.4, 4, 12, brick) +
  box(9.4, 19.4, 5.2, 2.4, stone) +
  box(1.4, 3.4, 21.2, 4, wood);
/**
 * Wall, plate and beam touch at x 10 and x 14, and the two bolts sit on the middle of the plate at
 * 12. The protected, thin and turned symbols all start from this one string, so an edit here
 * changes each of them.
 */
const polePlate =
  box(2, 2, 8, 20, brick) +
  path('M2 7h8M2 12h8M2 17h8M6 2v5M4 7v5M8 12v5') +
  box(10, 8, 4, 8, wood) +
  box(14, 9, 8.4, 3.6, wood) +
  dots(0.9, INK, [12, 10], [12, 14]);
/**
 * The pipes follow the slab and so appear to pass through it. The white one at the left is doubled
 * by both(); the blue one, from 10.4 to 13.6, is already centred and needs no partner.
 */
const penetrations = slab + both(box(4, 4, 4, 15.4, white)) + box(10.4, 2, 3.2, 17.4, water);
/**
 * Four tiles of 5.2 start at 1.6 and end at 1.6 + 4 * 5.2 = 22.4, the same as the lines above and
 * below. Another number of tiles needs another width to keep those ends level.
 */
const tileBand =
  box(1.6, 8, 5.2, 8, water) +
  box(6.8, 8, 5.2, 8, white) +
  box(12, 8, 5.2, 8, water) +
  box(17.2, 8, 5.2, 8, white) +
  path('M1.6 5h20.8M1.6 19h20.8');
/**
 * The treated mark comes second so that the mound does not cover it. The plain mound remains
 * available for the untreated nest.
 */
const treatedMound = mound + treated;
/**
 * Handles, blades and pivot are joined in that order: the white pivot has to cover the place where
 * the other two cross.
 */
const secateurs =
  path('M4 21.4q1-6.4 7-9.6M9 22.2q3-4 3.6-9.4', undefined, `${RED} stroke-width="2.6"`) +
  path('M11 12.4Q12 5 18.4 1.8q2 6.4-5.4 11.4z', grey) +
  circle(12, 12.6, 1.2, white);
/**
 * The stem and leaves keep to the right, from about x 15, because 'Trimming' places the secateurs
 * on the left and adds this after them.
 */
const twig =
  path('M22 22Q18 12 21 3.4') +
  path('M20 10q-4.6 1-5.6-3 4.4-1 5.6 3zM20.4 16q-4.4.8-5.2-2.6 4-1 5.2 2.6z', leaf);
const tv = path('M8 2l4 4 4-4') + box(1.8, 6, 20.4, 13, white, 2) + path('M7 21.8h10');
/**
 * The slab is painted after the house and hides whatever part of it reaches below y 11, so the
 * house seems to stand on it. The dashed red line at 18.6 lies between the slab, which ends at 15,
 * and the ground at 22.
 */
const underSlab =
  put(house, 4.6, -1.6, 0.62) +
  box(1.4, 11, 21.2, 4, stone) +
  path('M2.4 18.6h19.2', undefined, `${RED} stroke-width="2.4" stroke-dasharray="3 3"`) +
  path('M2 22h20');
/**
 * The gap runs from 11 to 13. The red line swings between 10.6 and 13.4, so each bend overlaps a
 * slab by 0.4 and the joint looks filled over its whole length.
 */
const vectorJoint =
  box(1.4, 4, 9.6, 16, stone) +
  path('M13 4h9.6v16H13z', brick) +
  path('M13 9.4h9.6M13 14.6h9.6') +
  path('M12 2l-1.4 4 2.8 4-2.8 4 2.8 4L12 22', undefined, `${RED} stroke-width="1.8"`);
/**
 * The four courses are 4.5 high, from 3 to 21, and their joints alternate between 8.6 and 15.4 and
 * 5, 12 and 19. 'Weep Holes' relies on this: its boxes, 2.8 wide from 7.2 and from 14, are centred
 * on the joints at 8.6 and 15.4 in the course from 12 to 16.5. Cracks, vents and marks are also
 * laid over this wall, so it has to come first wherever it is used.
 */
const brickWall =
  box(1.8, 3, 20.4, 18, brick) +
  path(
    'M1.8 7.5h20.4M1.8 12h20.4M1.8 16.5h20.4M8.6 3v4.5M15.4 3v4.5M5 7.5V12M12 7.5V12M19 7.5V12M8.6 12v4.5M15.4 12v4.5M5 16.5V21M12 16.5V21M19 16.5V21',
  );
const sheeting =
  box(2, 3, 20, 18, stone) +
  path('M5.4 3v18M8.6 3v18M12 3v18M15.4 3v18M18.6 3v18') +
  path('M2 6h20M2 18h20');
/**
 * The ellipse is as wide as the body, 9 either side of 12, and is painted after it to hide the
 * flat edge at y 6. The curved bands run the full width, from 3 to 21, to suggest a round wall.
 */
const tank =
  box(3, 6, 18, 15.4, water, 1) +
  oval(12, 6, 9, 3.2, white) +
  path('M3 11.4q9 4 18 0M3 16q9 4 18 0') +
  path('M21 19h1.8');
/**
 * The trunk starts at 14, inside the crown, which is painted over its top. 'Tree - Fall Autumn
 * Color' uses replace with a string, which changes the first match alone. That is enough while
 * leaf occurs once here; a second leaf-coloured shape would stay green in autumn.
 */
const tree =
  path('M10.6 14h2.8l.8 8H9.8z', bark) +
  path(
    'M5 14.8Q1 13 3.2 9.2 3 4.6 8 4q4-4.4 8 0 5 .6 4.8 5.2 2.2 3.8-1.8 5.6-3.4 1.4-7 .2-3.6 1.2-7-.2z',
    leaf,
  ) +
  path('M8 8.4q1.6-1.4 3 0M13.4 11q1.6-1.4 3 0');
/**
 * The foliage reaches down to 18.6 and covers the top of the trunk at 18, so no gap shows. Its
 * three tiers mirror each other about x 12, as in 21.2 on the right and 2.8 on the left.
 */
const pinetree =
  box(10.6, 18, 2.8, 4.4, bark) +
  path('M12 1.4l4.8 6h-2.4l4.4 5.4h-2.6l5 5.8H2.8l5-5.8H5.2l4.4-5.4H7.2z', pine);
/**
 * All five fronds are closed outlines in one path and start from 12 8.6, just above the end of the
 * trunk at 11.6 9. To move the crown, each of those starting points has to change.
 */
const palm =
  path('M11 22.4q2.4-7 .6-13.4', undefined, `stroke="${bark}" stroke-width="2.6"`) +
  path(
    'M12 8.6Q8 3 2 7q4.6-1 10 1.6zM12 8.6q4-5.6 10-1.6-4.6-1-10 1.6zM12 8.6Q4.6 8 4 14q3-4.4 8-5.4zM12 8.6q7.4-.6 8 5.4-3-4.4-8-5.4zM12 8.6Q10 4 13.4 1.4q1.6 3-1.4 7.2z',
    leaf,
  );
const bare = path(
  'M12 22.4V12M12 16 6.4 9.6M12 13.6l5.4-6.2M12 12V3.4M8.4 12 4 11.4M6.4 9.6 6 5M12 8 9.4 4.4M15 10l5 .4M17.4 7.4 17 3',
  undefined,
  'stroke-width="1.8"',
);
const poplar =
  path('M11 18h2v4.4h-2z', bark) +
  path('M12 1.6q5.6 6 4.8 12-.6 5-4.8 5t-4.8-5q-.8-6 4.8-12z', leaf) +
  path('M12 6v12.4M12 11l2.4-2M12 14.4 9.4 12');
/**
 * The branches come first so that the foliage covers their ends. The top oval is last and overlaps
 * the two lower ones.
 */
const gum =
  path('M11.4 22.4q.6-5-2.8-9M11.8 17q1.4-3.6 4.4-5.6', undefined, 'stroke-width="2"') +
  oval(7.4, 9.4, 5.2, 4, leaf) +
  oval(16.8, 9, 5, 3.6, leaf) +
  oval(12.4, 4.8, 5, 3.4, leaf);
/**
 * The twigs are turned by nine degrees for each lobe, so trees with different crowns do not look
 * like copies: 9 lobes give 81 degrees and 14 give 126. A change in the number of lobes therefore
 * moves the twigs as well.
 */
const aerialTree = (/** @type {string} */ fill, /** @type {number} */ lobes) =>
  crown(12, 12, 10, lobes, fill) +
  turn(path('M12 12V5.4M12 12l5 3.4M12 12l-5 3.4M12 12l5-4M12 12 7 8M12 12v6.4'), lobes * 9);
/**
 * The bark shows as a rim of 9.6 - 7.6 = 2, and the two inner rings have no fill, so the wood
 * stays visible. The crack added by 'Stump - Aerial-1' ends about 9.4 from the centre, just inside
 * the outer edge.
 */
const trunkRings =
  circle(12, 12, 9.6, bark) + circle(12, 12, 7.6, wood) + circle(12, 12, 4.6) + circle(12, 12, 1.7);
/**
 * The cut face spans 12 - 7.4 = 4.6 to 12 + 7.4 = 19.4, exactly where the sides of the trunk
 * begin, and it is painted later to hide the straight top of the trunk.
 */
const stump =
  path('M4.6 7 3.2 18 1 21.6l5-1.2 3 2 3.4-2 4 2 2.4-2.4 4.4.6-2.6-3.6L19.4 7z', bark) +
  oval(12, 6.6, 7.4, 3.6, wood) +
  oval(12, 6.6, 3.6, 1.6);
/**
 * 'Foaming' moves the can 4 to the right, so that its left side is at 12.4. The bubbles reach no
 * further than 8 + 1.8 = 9.8 and stay clear of it.
 */
const can =
  path('M8.4 8h7.2v13.6H8.4z', orange) +
  path('M8.4 8q0-3 3.6-3t3.6 3') +
  box(10.4, 2, 3.2, 3, white) +
  path('M8.4 13h7.2');
const bubbles =
  circle(5, 6, 2.6, white) +
  circle(3.6, 11, 1.8, white) +
  circle(8, 3.6, 1.8, white) +
  circle(6.6, 10, 1.7, white);
/**
 * The filled circles overlap, so their order decides which outlines show: the large ones form the
 * base and the small ones sit in front. In 'Termite Foam' the whole heap follows the termite and
 * covers its lower part.
 */
const foam =
  circle(6.4, 17.4, 4.4, white) +
  circle(12.4, 16, 5, white) +
  circle(18, 18, 3.8, white) +
  circle(9.4, 12.4, 2.6, white) +
  circle(16, 12, 2, white);
const duster =
  path('M2 15.6a6 6 0 1 0 10.6-4.8L20 4.6l-1.4-1.6-7.6 6A6 6 0 0 0 2 15.6z', red) +
  path('M5 15q0-3 3-3.4');
/**
 * The specks start just past the nozzle, whose end lies between 18.6 3 and 20 4.6. They are
 * separate from the duster because 'Termite Dusting' scales the duster down and sets specks of its
 * own.
 */
const puff = dots(0.9, INK, [21.4, 2], [22.4, 5], [19.6, 7.4], [22.6, 8.4]);
/**
 * Nine stones of 6.8 fill the square from 1.8 to 22.2. The parity of row + at chooses the
 * direction of the two lines in a stone, so neighbours differ and the result is a basket weave. In
 * row 0, stone 1 is odd and spans 8.6 to 15.4, with upright lines at 10.9 and 13.1; stone 0 is
 * even and gets level lines at 4.1 and 6.3. Both levels need join(''), or commas would end up in
 * the markup.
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
 * Six closed outlines share their corners: 11 7, for example, belongs to the first, second and
 * fourth stone. Moving a corner means changing it in each stone that touches it, or a gap or
 * overlap appears. Later numbers in a stone are offsets from the point before.
 */
const flagstones = path(
  'M2 2h7l2 5-4 4-5-1zM9 2h13v6l-5 1-6-2zM2 10l5 1 2 6-3 5H2zM7 11l4-4 6 2 0 6-8 2zM17 9l5-1v8l-5-1zM9 17l8-2 5 1v6H6z',
  stone,
);
/**
 * The slab and its specks also serve as the ground of 'Concrete Cut & Treated Areas', which lays a
 * dashed cut along y 12 and a drop over them.
 */
const concrete =
  box(2, 2, 20, 20, stone, 1) +
  dots(0.8, steel, [6, 6], [10, 16], [17, 5], [19, 14], [5, 18], [13.4, 10.4]) +
  path('M12 5l1.6 2.4h-3zM6 11.6l1.6 2.2H4.8zM16.6 17l1.6 2.2h-3z', steel);
/**
 * The mouth of the spout runs from 12.8 to 17.4 at y 16. The hose of 'Garden Tap' and the drops of
 * the leaking and conducive symbols are placed near its middle, at 15.2 or 15.4, and have to
 * follow if the spout moves.
 */
const tap =
  path('M2 9h9q6.4 0 6.4 7h-4.6q0-2.8-2.4-2.8H2z', steel) +
  path('M8 9V5.4M4 4.4h8', undefined, 'stroke-width="2.2"') +
  path('M2 7v8');
/**
 * The coloured rim is what remains between the radii 10 and 7.8. The white disc must lie between
 * the rim and the letter, which is painted last.
 */
const manhole = (/** @type {string} */ fill, /** @type {string} */ letter) =>
  circle(12, 12, 10, fill) + circle(12, 12, 7.8, white) + text(letter, 12, 16.2, 11.5);
/**
 * The white curve is a highlight inside the drop and would vanish under the fill if it came first.
 */
const moisture = drop + path('M9 15.6q.4 2.4 3 2.8', undefined, 'stroke="#fff" stroke-width="1.6"');
/**
 * 'High Moisture Reading' shifts the meter 2.4 to the left, which brings its right side from 17.6
 * to 15.2 and leaves room for the small drop placed at 14.4.
 */
const meter =
  box(6.4, 6.4, 11.2, 15.8, yellow, 2) +
  path('M9.4 6.4V1.8M14.6 6.4V1.8') +
  box(8.6, 9, 6.8, 4.6, white) +
  path('M12 13.2l2-3');
/**
 * The flame is drawn at full size and reduced to 0.3. Its axis comes to 8.4 + 3.6 = 12 and it
 * reaches from 5.4 to 11.4, so it stands in the upper part of the tank, above the line at 14.4.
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
/**
 * The handle starts at 17 19, about 4.5 from the centre of the lens and so just outside its radius
 * of 4.4. The lens is filled and comes last, to lie over the page.
 */
const inspect =
  path('M3 4h11l5 5v13H3z', white) +
  path('M6 9h6M6 12.6h4') +
  path('M17 19l4.4 4', undefined, 'stroke-width="2.4"') +
  circle(14, 15.6, 4.4, water);
/**
 * The dark ring and the disc without an outline go over the bricks, so the hole seems to have
 * depth.
 */
const invasive =
  brickWall + circle(12, 12, 5.8, INK) + circle(12, 12, 3, '#546e7a', 'stroke="none"');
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
/**
 * The second line, without a letter between its two points, is an implied straight line: a pair
 * after M is a line to that point. It follows the sloping top of the wall and overhangs it at both
 * ends.
 */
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
/**
 * The rail is painted after the posts and hides them between 16 and 19. The inner posts end at
 * 17.6, behind it, while the outer ones go on to the floor at 21.4.
 */
const gazebo =
  path('M12 1.6 22 8.6H2z', red) +
  path('M4.6 8.6v12.8M19.4 8.6v12.8M9.6 8.6v9M14.4 8.6v9M2.6 21.4h18.8') +
  box(4.6, 16, 14.8, 3, white) +
  circle(12, 1.8, 0.8, INK);
/**
 * The ridge runs from 7.6 to 16.4 at y 12, and each pair of hips goes from two corners of the box
 * to one end of it. Changing the box therefore means changing the hips.
 */
const roof = box(2, 4, 20, 16, brick) + path('M7.6 12h8.8M2 4l5.6 8L2 20M22 4l-5.6 8 5.6 8');
const phone = path(
  'M6.4 2.4l4 4.4-2 2.6q1.8 4 5.8 6l2.6-2 4.6 3.8q-.6 4.4-4.2 4.4Q7 20.4 2.4 7.4q0-4 4-5z',
  white,
);
const kidney = path(
  'M6.6 4.4q4.6-1 6 1.6 1 2.4 4 2 5.4-.2 5.2 5.6-.6 6-8.8 6.4Q2 20.4 2 12q.2-6.4 4.6-7.6z',
  water,
);
/**
 * The waves are kept apart so that both pools can use them. They stay within about 6 to 17.4
 * across and 12 to 17 down, which lies inside either shape, and must follow the water to be seen.
 * Each t continues the curve before it with the bend reversed.
 */
const ripples = path(
  'M6 12.4q1.6-1.4 3.2 0t3.2 0M11 16q1.6-1.4 3.2 0t3.2 0',
  undefined,
  'stroke="#fff" stroke-width="1.6"',
);
/**
 * The ripples are already part of this pool, whereas the kidney gets its own in the table; adding
 * them there for this one would draw them twice.
 */
const pool = box(2, 5, 20, 14, water, 1.6) + path('M5 5v-2.4M8.4 5V2.6M5 3.8h3.4') + ripples;
const fillPoint =
  circle(12, 12, 10, blue) +
  circle(12, 12, 7, white) +
  path('M12 6.8v8M8.6 11.6l3.4 3.6 3.4-3.6', undefined, `${BLUE} stroke-width="2.2"`);
/**
 * The riser starts on the level pipe at y 18 and ends at 6, inside the funnel, whose foot is at
 * 7.4 and which is painted over it.
 */
const fillPipe =
  box(3, 12.6, 18, 9, soil) +
  path('M3 18h18', undefined, `${BLUE} stroke-width="2.4"`) +
  path('M12 18V6', undefined, `${BLUE} stroke-width="2.4"`) +
  path('M7.6 2.4h8.8l-2.6 5h-3.6z', water) +
  drops([6, 21], [18, 21]);
/**
 * Each x gives a riser and a nozzle that opens upwards: for 4 the riser runs from 19.6 to 14 and
 * the nozzle from 2 10.6 through 4 12.6 to 6 10.6. The drops repeat the same three positions by
 * hand, so a new sprayer needs an entry in both lists.
 */
const sprayPoint =
  path('M2 19.6h20', undefined, `${BLUE} stroke-width="2.6"`) +
  [4, 12, 20].map((x) => path(`M${x} 19.6V14M${x - 2} 10.6l2 2 2-2`, undefined, BLUE)).join('') +
  drops([4, 6], [12, 6], [20, 6]);
const rocks =
  path('M1.6 20.6l2.4-7 5.4-1.6 4 3.4.6 5.2z', grey) +
  path('M9 11.8 11.6 6l6.4-1 4 5.6.4 10H14l-.6-5.2z', steel) +
  path('M15 9l2.4-.8M5.4 16l2-.6');
const rod =
  path('M4 21.6 17 6.4', undefined, `stroke="${steel}" stroke-width="3"`) +
  path('M15 4.4 19.4 8.4 22 2z', yellow) +
  drops([4, 15]);
/**
 * The soil is filled and has to come first, since the rod goes down into it as far as 18. The
 * drops around its end are painted in the soil for the same reason.
 */
const rodInSoil =
  box(2, 10, 20, 12, soil) +
  path('M12 1.8V18', undefined, 'stroke-width="2.2"') +
  path('M8.4 2h7.2', undefined, 'stroke-width="2.6"') +
  drops([8, 17], [16, 17], [12, 20.4]);
/**
 * The guard comes last because it covers the top of the blade. The toothed edge lies over a disc
 * of nearly the same size, 7.4 against 7.6.
 */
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
/**
 * The surface is one hump followed by one dip, since t repeats the first curve with its bend
 * reversed over the next 10 units. The specks and the blades of grass are placed by hand below and
 * above it.
 */
const soilPatch =
  path('M2 8q5-3 10 0t10 0v13.6H2z', soil) +
  dots(0.9, INK, [6, 12], [12, 14], [18, 12], [8, 18], [15.4, 18.4]) +
  path('M5 5.4V2.6M12 5.4V3M19 5.4V2.6', undefined, GREEN);
const sprayer =
  path('M8 9.4h8v12.4H8z', yellow) +
  path('M10 9.4V6h5v3.4M15 4.4h-6L7 7.4M17 2.6v4M15 4.6h2') +
  dots(0.8, blue, [4.4, 3], [3, 5.6], [4.6, 8], [1.6, 3.4], [1.4, 8]);
/**
 * The boards leave a gap from 11 to 13 and the steel plate bridges it. The bolts at 6.8 and 9.4
 * hold the left board, those at 14.6 and 17.2 the right one, each pair mirrored about 12.
 */
const strap =
  box(2, 3, 9, 18, wood) +
  box(13, 3, 9, 18, wood) +
  box(4.4, 9, 15.2, 6, steel) +
  dots(1, INK, [6.8, 12], [9.4, 12], [14.6, 12], [17.2, 12]);
/**
 * The crack is joined after the wall and so crosses bricks and joints alike. It starts at 1.6,
 * above the top edge at 3, to show that it runs right through.
 */
const crackedWall =
  brickWall + path('M15 1.6l-3.4 6 3 3.6-5 5 2 6.2', undefined, `${RED} stroke-width="2.4"`);
const crackedHouse =
  house + path('M16 6.6l-2.4 3.6 3 2.4-2.4 3.4 2 4', undefined, `${RED} stroke-width="2"`);
/**
 * Scaled by 0.55, a 24-unit house ends at -2 + 13.2 = 11.2, just above the dashed line at 12, and
 * the termite starts at 13.4, below it. A turn of 0 degrees leaves the termite as it is.
 */
const barrier =
  path('M2 12h20', undefined, `${RED} stroke-width="2.4" stroke-dasharray="3.4 2.6"`) +
  put(house, 5.4, -2, 0.55) +
  put(turn(termite, 0), 6, 13.4, 0.42, 0.9);
const timber =
  path('M2 15 15 5.6l7 3.2L9 18.6z', wood) +
  path('M2 15v3.6l7 3.4v-3.4M9 22l13-9.6V8.8') +
  path('M6 15l11-7.6M8.4 16.4 19 8.6');
/**
 * The filled outline is the silhouette. The second path adds the three inner edges, which meet at
 * 12 11.8, and has no fill, so it does not hide the faces.
 */
const box3d =
  path('M3 7.4 12 3l9 4.4v10L12 21.8l-9-4.4z', stone) + path('M3 7.4l9 4.4 9-4.4M12 11.8v10');
const bolt = path('M13.4 4.4l-5.8 8.8h4l-1 6.4 6-9h-4z', yellow);
/**
 * The stroke of the mark is set from ink, so it can differ from the outline. The dot is a line
 * just 0.1 long and gets its visible size from the stroke width of 2.4.
 */
const triangle = (/** @type {string} */ fill, /** @type {string} */ ink) =>
  path('M12 2.4 22.6 21H1.4z', fill, 'stroke-width="2"') +
  path('M12 9v5.6M12 17.8v.1', undefined, `stroke="${ink}" stroke-width="2.4"`);
const leak =
  path('M1.6 8h7.4V5.4h6V8h7.4v6h-7.4v2H9v-2H1.6z', steel) +
  path('M12 5.4V16', undefined, `${RED}`) +
  drops([8, 20], [12.4, 20.6], [16.6, 19.6]);
/**
 * The band, the flanges and then the disc are painted in turn, and the letter goes last on the
 * white ground. Gas and water differ in the two arguments alone.
 */
const mains = (/** @type {string} */ fill, /** @type {string} */ letter) =>
  box(1.6, 7.4, 20.8, 9.2, fill) +
  path('M5 5.4v13.2M19 5.4v13.2', undefined, 'stroke-width="2.4"') +
  circle(12, 12, 5.8, white) +
  text(letter, 12, 15.4, 9.4);
/**
 * The route is stroked twice: 6 wide for the outline, then 3.6 wide in the colour of the pipe,
 * which leaves 1.2 showing on either side. The two copies of the route have to stay equal.
 */
const gasPipe = (/** @type {string} */ fill) =>
  path('M1.6 15h7v-5h13.8', undefined, 'stroke-width="6"') +
  path('M1.6 15h7v-5h13.8', undefined, `stroke="${fill}" stroke-width="3.6"`) +
  path('M15 10V5M12 4.6h6', undefined, 'stroke-width="2.2"') +
  text('GAS', 15.4, 21.6, 7);
/**
 * The turn applies to the arrows alone. Disc and letter are joined afterwards, so an S or W is not
 * upside down or on its side. The arrows point up at 0, and the callers count clockwise from
 * there, with 90 for E.
 */
const wind = (/** @type {number} */ by, /** @type {string} */ letter) =>
  turn(
    path('M6.4 21V9M12 21V3.6M17.6 21V9M9 7l3-4 3 4', undefined, `${BLUE} stroke-width="1.9"`),
    by,
  ) +
  circle(12, 13, 4.8, white) +
  text(letter, 12, 16, 8.4);
const logs =
  circle(6.4, 17.4, 4.4, wood) +
  circle(17.6, 17.4, 4.4, wood) +
  circle(12, 8.6, 4.4, wood) +
  circle(6.4, 17.4, 1.7) +
  circle(17.6, 17.4, 1.7) +
  circle(12, 8.6, 1.7);
/**
 * The boards are 4.4 high and start at 17, 12.6, 8.2 and 3.8, so they rest on each other without a
 * gap. Their uneven left ends are what makes it a loose pile.
 */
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
 * Every row holds the centre of a chip and its angle. A chip measures 3.4 by 1.8, so half of each
 * is taken off to get its corner, and the turn is made about that same centre, which keeps the
 * chip in place: 6 8 20 gives a box at 4.3 7.1 turned by 20 degrees about 6 8. All seven rows are
 * complete, so the zero fallbacks do not come into play. The bed is passed in as markup and comes
 * first, under the chips.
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
/**
 * A bed for chips has to cover their centres, which lie between 6 and 17.4 both across and down.
 * This rounded outline and the box below it both do.
 */
const bed = path('M3 9q0-6.4 8-6.4 11 0 10.6 8.4 0 10.4-9.6 10.4T3 9z', bark);
const bedBox = box(2, 3.4, 20, 17.2, bark, 2);
/**
 * The bush stands behind, so it comes first. The bed is made 16 high and then cut to 10.6 by
 * changing the text height="16", which works as long as the number in the replacement matches the
 * one given to box; otherwise nothing changes and no error appears. At scale 0.88 the top is at
 * 10.4 + 4 * 0.88 = 13.92. A height of 10.6 ends near 23.2, whereas 16 would end at 28, below the
 * 24-unit symbol.
 */
const plantedBed =
  put(bush, 3.6, -1.4, 0.7, 1.1) +
  put(chips(box(1.4, 4, 21.2, 16, bark, 2)), 1.4, 10.4, 0.88, 1).replace(
    'height="16"',
    'height="10.6"',
  );
/**
 * The teeth stand at 13, 15.4, 17.8 and 20.2 on both edges of the bar, up from 9.4 and down from
 * 13. The body follows the bar and covers its inner end at 11.
 */
const chainsaw =
  path('M11 9.4h10.6q1.6 1.8 0 3.6H11z', grey) +
  path('M2 8h9.4v9H2z', orange) +
  path('M4 8V4.6h6.4L11.4 8M2 17h9.4') +
  path('M13 9.4v-1M15.4 9.4v-1M17.8 9.4v-1M20.2 9.4v-1M13 13v1M15.4 13v1M17.8 13v1M20.2 13v1');
/**
 * The pivot is painted last, over the point where blades and handles meet.
 */
const shears =
  path('M12.4 13.6 6 22M11.6 13.6 18 22', undefined, `${RED} stroke-width="2.8"`) +
  path('M12 14 7 1.8q-3 5 5 12.2zM12 14l5-12.2Q20 7 12 14z', grey) +
  circle(12, 13.4, 1.2, white);
const lowBar =
  path('M1.6 2h20.8v4H1.6z', yellow) +
  path('M4 6l3-4M9.4 6l3-4M14.8 6l3-4') +
  path('M12 9v12.6M9 12l3-3.2 3 3.2M9 18.6l3 3.2 3-3.2', undefined, 'stroke-width="1.9"');
/**
 * The bar is centred in the disc: 5.4 to 18.6 across and 9.8 to 14.2 down, both with 12 in the
 * middle.
 */
const noEntry = circle(12, 12, 10, red) + box(5.4, 9.8, 13.2, 4.4, white);
const stopHand =
  path('M8 2h8l6 6v8l-6 6H8l-6-6V8z', red) +
  path(
    'M8.6 13V8.4q1-1.4 1.8 0V7q1-1.4 2 0v1q1-1.2 1.8 0v4l1.2-1.4q1.4-.6 1.4.8l-2.4 4.6q-.8 1.6-2.8 1.6-2.8 0-3-3.2z',
    white,
    'stroke-width=".9"',
  );
/**
 * This name now stands for the compass dial, so the colour of the same name has to be written as
 * paint.rose, as the two perimeter stages do. The halves of the needle share the base from 9.6 to
 * 14.4 at y 12.
 */
const rose =
  circle(12, 12, 10, white) +
  path('M12 3.6l2.4 8.4H9.6z', red) +
  path('M12 20.4 9.6 12h4.8z', white) +
  dots(0.9, INK, [4.4, 12], [19.6, 12]);
/**
 * The white star goes first, then four ink triangles from the centre, each covering half of one
 * point on the same side going round.
 */
const star =
  path('M12 1.4l2.6 8 8 2.6-8 2.6-2.6 8-2.6-8-8-2.6 8-2.6z', white) +
  path('M12 1.4V12l2.6-2.6zM22.6 12H12l2.6 2.6zM12 22.6V12l-2.6 2.6zM1.4 12H12L9.4 9.4z', INK);
const grate =
  box(3, 3, 18, 18, stone, 1.6) +
  path('M7 6.4v11.2M10.4 6.4v11.2M13.6 6.4v11.2M17 6.4v11.2', undefined, 'stroke-width="2"');
const drill =
  path('M3 3h11.4v6H10l-1 8.4H4.4L5.6 9H3z', yellow) +
  path('M14.4 4.4h3v3.2h-3zM17.4 6H23') +
  path('M4 17.4h5.4v3H4z', steel);
/**
 * The dark shaft of the hole lies over the slab and has to follow it. The arrow's tip at 10.2
 * stops above the opening at 13.
 */
const hole =
  slab + box(10, 13, 4, 6.4, INK) + path('M12 2v8M9 7.2l3 3 3-3', undefined, 'stroke-width="1.8"');
/**
 * The left slab ends at 10 and its partner from both() begins at 14, so the orange filler, 4 wide
 * from 10, closes the joint exactly.
 */
const expansion =
  both(box(1.4, 8, 8.6, 9, stone)) +
  box(10, 8, 4, 9, orange) +
  path('M8 4H2M4 2 2 4l2 2M16 4h6M20 2l2 2-2 2');
/**
 * Each paling is 4.8 wide, equal to the step between the x values, so they stand side by side from
 * 2.4 to 21.6. The rails are painted over them and stick out 1 at either end.
 */
const palings =
  [2.4, 7.2, 12, 16.8].map((x) => path(`M${x} 20.6V7.4l2.4-3 2.4 3v13.2z`, wood)).join('') +
  path('M1.4 10.4h21.2M1.4 17h21.2');
/**
 * The left rails end at 8.6 and their mirrored partners start at 15.4, where the post, 6.8 wide,
 * begins and ends. The red line marks its middle.
 */
const fenceJoint =
  both(box(1.6, 8, 7, 4, wood) + box(1.6, 15, 7, 3.4, wood)) +
  box(8.6, 3, 6.8, 19, bark) +
  path('M12 3v19', undefined, RED);
/**
 * The drop falls from the mouth of the tap, and the line at 21.8 bulges beneath it to suggest a
 * puddle.
 */
const conducive = tap + drops([15.4, 19.4]) + path('M2 21.8h9q2-3 5 0h6');
/**
 * The slabs touch at x 12 and are told apart by their fills. The red line marks the join, and the
 * level line across it ties the two together.
 */
const slabJoin =
  box(1.4, 9, 10.6, 7, stone) +
  box(12, 9, 10.6, 7, grey) +
  path('M12 6v13', undefined, `${RED} stroke-width="2"`) +
  path('M7 12.5h10', undefined, 'stroke-width="1.9"');

/** The pest icon shows in the list of packs, too, where one colour is all that an icon has. */
export const pestIcon = picture(24, 25, put(termite.replace(/ fill="[^"]*"/g, ''), 0, 0.5, 1, 1.6));

/**
 * This one is a complete picture of 100 by 100, while the tables hold bare markup. The red half
 * follows the white needle and uses its axis, from 50 24 down to the notch at 50 71. The top of
 * the ring is at 57 - 38 = 19, so the N, with its baseline at 16.4, stands clear above it.
 */
export const compass = picture(
  100,
  100,
  circle(50, 57, 38, white, 'stroke-width="2.6"') +
    path('M50 24l15 58-15-11-15 11z', white, 'stroke-width="2.6"') +
    path('M50 24v47L35 82z', red, 'stroke-width="2.6"') +
    text('N', 50, 16.4, 21),
);

/** @type {Record<string, string>} */
export const pestOnly = {
  'Termite Activity - Live 2':
    put(termite, -1.4, 0, 0.72, 1.1) + put(termite, 9, 4, 0.72, 1.1) + alarming,
  'Termite Activity - Live-1': turn(termite, 45) + alarming,
  'Termite Activity - Live': termite + alarming,
  'Termite Damage': eatenTimber,
  'Termite Dusting-1':
    put(termite, 6, 6, 0.72, 1.1) +
    dots(1, INK, [3, 3], [7, 2], [2, 8], [5.4, 6], [11, 3], [2.6, 13], [20, 4], [16, 2], [21.4, 9]),
  'Termite Dusting':
    put(duster, -0.6, 6.4, 0.72) +
    put(termite, 13.4, 0, 0.46, 0.9) +
    dots(0.8, INK, [13.4, 9], [12, 7], [15.6, 11.4], [11.4, 10]),
  'Termite Foam': put(termite, 3, -0.6, 0.72, 1.1) + foam,
  'Termite Nest-1':
    path('M10 1.6v20.8M14 1.6v20.8') +
    oval(12, 11, 8.4, 7, soil) +
    dots(1.2, INK, [9, 9], [14, 8], [12, 13], [16.6, 12]) +
    path('M6 13q2 1.6 3 0'),
  'Termite Treatment': termite + treated,
  'Termite Workings 2':
    box(2, 2, 20, 20, white) +
    path('M2 7h20M2 12h20M2 17h20', undefined, `stroke="${grey}"`) +
    path(
      'M8 22q-2.6-5 1-9T8 4M9.4 13q6-.4 5.4-8.6M14.6 22q2.4-4 4-8.4',
      undefined,
      `stroke="${bark}" stroke-width="2.8"`,
    ),
  'Termite Workings':
    path(
      'M5 22Q4 15 9 12.6T10.6 2M9 12.6q6 .4 5.4 9.4',
      undefined,
      `stroke="${bark}" stroke-width="4"`,
    ) +
    path(
      'M5 22Q4 15 9 12.6T10.6 2M9 12.6q6 .4 5.4 9.4',
      undefined,
      `stroke="${soil}" stroke-width="2"`,
    ) +
    put(termite, 12.4, 0.6, 0.46, 0.9),
  'Above Ground Station': station,
  'Air Condiitoner':
    box(1.6, 4, 20.8, 9, white, 2) +
    path('M4.6 10h14.8M18.4 7h.8') +
    path('M6 16q1.6 2 0 5M12 16q1.6 2 0 5M18 16q1.6 2 0 5', undefined, BLUE),
  'Ant Capping': capping,
  'AntCapping Protection': capping + protectedMark,
  'Arrows 2 way': path('M3 12h18M7.4 7 2.4 12l5 5M16.6 7l5 5-5 5', undefined, 'stroke-width="2.4"'),
  'Breakout X - Circle':
    circle(12, 12, 10, white, 'stroke-width="1.8"') +
    path('M5 5l14 14M19 5 5 19', undefined, 'stroke-width="2.2"'),
  'Cap 1': pipe + box(6.4, 3, 11.2, 5.4, steel, 1),
  'Cap 2': pipe + path('M6 9q0-7 6-7t6 7z', steel),
  'Cap 3': pipe + path('M3 11l4-5.4h10l4 5.4z', steel),
  Car:
    path('M1.6 17.4v-5l3.4-1 2.6-5h8l3.4 5 3.4 1.4v4.6z', red) +
    path('M8.8 8.4 7.6 11.4h3.8v-3zM13.4 8.4v3h3.4l-1.8-3z', white) +
    both(circle(6.4, 17.6, 2.6, steel)),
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
  'Circle - Line':
    circle(12, 12, 8, white, 'stroke-width="2"') +
    path('M1.4 12h21.2', undefined, 'stroke-width="2"'),
  'Circle Line and Filled':
    path('M1.4 12h21.2', undefined, 'stroke-width="2"') + circle(12, 12, 7.4, INK),
  'Cold Joint': joint,
  'Cold Joints Thin': thin(joints),
  'Cold Joints': joints,
  'Cold Point Protection': joint + protectedMark,
  'Collar Protection': collar + protectedMark,
  Collar: collar,
  'Concrete Cut & Treated Areas':
    concrete +
    path('M2 12h20', undefined, `${RED} stroke-width="2.2" stroke-dasharray="3 2.4"`) +
    put(drop, 12.6, 12.4, 0.46),
  'Conduits Thin': thin(conduits),
  Conduits: conduits,
  'Damage - Black': path(burst, INK),
  'Damage - Red': path(burst, red),
  Decking:
    path('M5 7h14l3.4 8H1.6z', wood) +
    path('M8.6 7 6.4 15M12 7v8M15.4 7l2.2 8') +
    path('M1.6 15v2.4h20.8V15M4 17.4v4.4M20 17.4v4.4', undefined, 'stroke-width="1.8"'),
  'Door Seal Treatment-1':
    door +
    path('M4 2v18M20 2v18', undefined, `${BLUE} stroke-width="2" stroke-dasharray="2.4 2.6"`),
  'Door Seal Treatment': door + path('M4 20V1.4h16V20', undefined, `${BLUE} stroke-width="2"`),
  'Door Sill Treatment':
    put(door, 2.4, -1, 0.8) +
    path('M3 17.6h18', undefined, `${BLUE} stroke-width="2.6"`) +
    drops([6, 21], [12, 21.4], [18, 21]),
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
  'Evidence of Previous Treatment-1':
    plugs + path('M5 2.4v8M12 2.4v8M19 2.4v8', undefined, 'stroke-dasharray="1.6 2.4"'),
  'Evidence of Previous Treatment': seen(plugs),
  'EXT Icon': box(1.4, 5, 21.2, 14, white, 2) + text('EXT', 12, 15.6, 10),
  'Fan Vent _': fan,
  Fence: palings,
  'Garden Tap': tap + path('M15.2 16v3.4q0 2.4-3 2.4H4', undefined, `${GREEN} stroke-width="2.2"`),
  Gate:
    box(1.6, 3, 3.4, 18.6, bark) +
    box(19, 3, 3.4, 18.6, bark) +
    box(5, 7, 14, 12, wood) +
    path('M5 19 19 7M9.6 7v12M14.4 7v12'),
  'Glue Board':
    box(2, 4, 20, 16, yellow, 1) +
    box(4.6, 6.6, 14.8, 10.8, white) +
    put(cockroach, 7, 7, 0.42, 0.9),
  'Gully Trap':
    box(3, 3, 18, 18, stone, 1) +
    circle(12, 12, 6.4, white) +
    path('M8.6 9h6.8M7 12h10M8.6 15h6.8'),
  'In Ground Station':
    box(2, 8, 20, 14, soil) +
    path('M8 6h8v14l-4 2-4-2z', leaf) +
    path('M6 6h12', undefined, 'stroke-width="2.4"') +
    put(termite, 8.2, 8.6, 0.32, 0.8),
  Ladder:
    path('M7 1.8v20.4M17 1.8v20.4', undefined, 'stroke-width="2.2"') +
    path('M7 5.4h10M7 9.8h10M7 14.2h10M7 18.6h10', undefined, 'stroke-width="1.7"'),
  'Meter Box':
    box(3, 2, 18, 20, stone, 1.6) +
    circle(12, 9, 4.8, white) +
    path('M12 9l2.4-2.4') +
    path('M7 17.4h10', undefined, 'stroke-width="2"'),
  'No Access':
    door +
    circle(12, 11, 8, undefined, `${RED} stroke-width="2.4"`) +
    path('M6.4 5.4l11.2 11.2', undefined, `${RED} stroke-width="2.4"`),
  'North Direction': arrowTo,
  North: north,
  Novithor: loop,
  'Patio Tile Extension':
    put(house, 0, -1.4, 0.62) +
    box(1.6, 12.6, 20.8, 9.4, white) +
    path('M1.6 17.3h20.8M6.8 12.6V22M12 12.6V22M17.2 12.6V22') +
    path('M16 8h6M19.4 5.4 22 8l-2.6 2.6', undefined, RED),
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
  'Power Pole':
    path('M12 22.4V1.8', undefined, `stroke="${bark}" stroke-width="2.8"`) +
    path('M4 6h16M6.4 11h11.2', undefined, 'stroke-width="2.2"') +
    path('M5 6V3M19 6V3M7.6 11V8.4M16.4 11V8.4'),
  'Rat Bait Station':
    path('M2 20V11l4-4h12l4 4v9z', INK) +
    circle(7, 15.6, 2.8, white) +
    put(rat, 10.4, 7.6, 0.46, 0.8).replaceAll(steel, white),
  'Roof Void Access':
    path('M1.6 12 12 3l10.4 9', undefined, 'stroke-width="2.2"') +
    box(7.6, 11.4, 8.8, 3, INK) +
    path('M9.6 14.4v7.6M14.4 14.4v7.6M9.6 17h4.8M9.6 19.6h4.8'),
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
  Spider:
    both(
      path(
        'M9.4 10.4 5.6 6.6 6 2.4M9 12 3.4 10.4 1.8 6.4M9 14l-5.4 1.4-1.4 4M9.6 16l-3.4 3 .4 3.4',
      ),
    ) +
    circle(12, 15, 4.4, INK) +
    circle(12, 9, 2.7, INK) +
    path('M12 13.4v3', undefined, RED),
  Stairs: path('M2 21.6v-5h5v-5h5v-5h5v-5h5v20z', stone),
  'Sub Floor Access':
    put(house, 3.6, -2.4, 0.7) + box(2, 13.4, 20, 8.4, brick) + box(8, 15, 8, 6.8, INK),
  'Sub Floor Vent':
    brickWall +
    box(5.4, 7.4, 13.2, 9.2, white) +
    path('M8.4 9.4v5.2M12 9.4v5.2M15.6 9.4v5.2', undefined, 'stroke-width="2"'),
  'Termguard Termination Point':
    path('M1.6 14h10', undefined, `${BLUE} stroke-width="2.8"`) +
    box(11, 5, 11, 15, stone, 1.6) +
    circle(16.5, 12.5, 3.4, blue) +
    path('M16.5 10.4v4.2', undefined, 'stroke="#fff"'),
  'Tild ~': path('M2.4 14.4q2.6-7 7.6-3.4 5 5 10 1 1-1 1.6-2.6', undefined, 'stroke-width="2.8"'),
  'Tile Band Thin': thin(tileBand),
  'Tile Band': tileBand,
  'Treated Termite Nest - Simple':
    path('M2 20.6Q5 4 12 4t10 16.6z', white) +
    path('M7.6 13.4l3.4 3.6 6-7', undefined, `${GREEN} stroke-width="2.4"`),
  'Treated Termite Nest-1': mound + put(drop, 12, 10.6, 0.52),
  'Treated Termite Nest': treatedMound,
  'Trimming Simple': secateurs,
  Trimming: put(secateurs, -1, 1.4, 0.9) + twig,
  'TV Text': tv + text('TV', 12, 16, 9.6),
  'Under Slab Protection': underSlab + protectedMark,
  'Under Slab': underSlab,
  'Up Arrow 1 Closed': turn(downArrow + headClosed, 180),
  'Up Arrow 1 Open': turn(downArrow + headHollow, 180),
  'Up Arrow Closed': turn(path('M8.4 2.4h7.2v9.2h5L12 21.8l-8.6-10.2h5z', INK), 180),
  'Up Arrow Open': turn(downArrow + headOpen, 180),
  'Vector Joint Thin': thin(vectorJoint),
  'Vector Joint': vectorJoint,
  'Vertical joint Protection': vectorJoint + protectedMark,
  'Wall Protection Thin': thin(brickWall) + protectedMark,
  'Wall Protection': brickWall + protectedMark,
  'Wall Sheeting Protection': sheeting + protectedMark,
  'Wall Sheeting': sheeting,
  'Water Tank Blue': tank,
  'Weep Holes': brickWall + box(7.2, 12, 2.8, 4.5, INK) + box(14, 12, 2.8, 4.5, INK),
  Window:
    box(3, 2.6, 18, 17, water) +
    path('M12 2.6v17M3 11h18') +
    path('M1.6 19.6h20.8', undefined, 'stroke-width="2.4"'),
  'Wood Rot': eatenTimber.replaceAll(wood, soil) + put(drop, 13.6, 11.6, 0.46),
};

/** Both packs show these. @type {Record<string, string>} */
export const shared = {
  'Brick Wall - Pavers': brickWall,
  'Bulb Duster': duster + puff,
  'Bush - Shrub - Color': bush,
  'Bush - Shrub': plain(bush),
  'Bush - Shrubs - Color': put(bush, 8, 1, 0.66) + put(bush, -0.4, 7, 0.7),
  'Bush - Shrubs': plain(put(bush, 8, 1, 0.66) + put(bush, -0.4, 7, 0.7)),
  Chainsaw: chainsaw,
  'Cockroach Activity Found': seen(cockroach),
  'Cockroach Damage Found - Color': eatenBy(cockroach),
  'Cockroach Damage Found': plain(eatenBy(cockroach)),
  'Cockroach Nest Treated': nest(cockroach) + treated,
  'Cockroach Nest': nest(cockroach),
  'Cockroach-1': put(turn(cockroach, 45), 1.8, 1.8, 0.85),
  Cockroach: cockroach,
  'Collar Barrier - Carrier':
    collar + path('M2 22h20', undefined, `${RED} stroke-width="2" stroke-dasharray="3 2.6"`),
  'Collar Barrier':
    circle(12, 12, 10, steel) +
    circle(12, 12, 6, white) +
    circle(12, 12, 8, undefined, `${RED} stroke-dasharray="2.4 2.2"`),
  'Compass 2': star,
  Compass: rose,
  Concrete: concrete,
  'Condusive Conditions': conducive,
  Cross: path('M4 4l16 16M20 4 4 20', undefined, `${RED} stroke-width="3.4"`),
  'Do Not Enter-1': stopHand,
  'Do Not Enter': noEntry,
  Drain: grate,
  'Drill Hole': hole,
  'Expansion Joint': expansion,
  'Fence Joint': fenceJoint,
  'Flagstone Pavers': flagstones,
  'Fly Activity Found': seen(fly),
  'Fly Damage Found': eatenBy(fly),
  'Fly Nest Treated': nest(fly) + treated,
  'Fly Nest': nest(fly),
  'Fly-1': put(turn(fly, 45), 1, 1, 0.92),
  Fly: fly,
  'Foaming-1': foam,
  Foaming: put(can, 4, 0, 1) + bubbles,
  'Gas Mains - Yellow 1': mains(yellow, 'G'),
  'Gas Mains - Yellow 2': gasPipe(yellow),
  'Gas Mains': plain(mains(yellow, 'G')),
  'Hedge Shear': shears,
  'Height Restricted - Color': lowBar,
  'Height Restricted': plain(lowBar),
  'High Moisture Reading - Color': put(meter, -2.4, 0, 1) + put(drop, 14.4, 8, 0.4),
  'High Moisture Reading': plain(put(meter, -2.4, 0, 1) + put(drop, 14.4, 8, 0.4)),
  'Hot Water Service': heater,
  'Invasive Inspection-1': invasive,
  'Invasive Inspection': inspect,
  'Lawn Mower': mower,
  'Leaking Tap': put(tap, 0, -2, 1) + drops([15.2, 17.6], [15.2, 21.8]),
  'Moisture Detected': moisture,
  'Outbuilding - Barn': barn,
  'Outbuilding - Garage - Shed': shed,
  'Outbuilding - Garage': garage,
  'Outbuilding - Garden Shed': garden,
  'Outbuilding - Gazebo': gazebo,
  'Outbuildings - Aerial': roof,
  Pavers: pavers,
  'Phone Line': phone,
  'Pier Barrier': pier + path('M1.4 12h5M17.6 12h5', undefined, `${RED} stroke-width="2.4"`),
  'Pool - Kidney': kidney + ripples,
  'Pool - Rectangle': pool,
  'Reticulation Fill Point-1': fillPipe,
  'Reticulation Fill Point': fillPoint,
  'Reticulation Point': sprayPoint,
  Rocks: rocks,
  'Rod-1': rodInSoil,
  Rod: rod,
  'Rodent - Mouse': mouse,
  'Rodent - Rat': rat,
  'Rodent Activity - Color': seen(rodent),
  'Rodent Activity': plain(seen(rodent)),
  'Rodent Damage Found': eatenBy(rodent),
  'Rodent Nest Treated - Color': nest(rodent) + treated,
  'Rodent Nest Treated': plain(nest(rodent)) + treated,
  'Rodent Nest': nest(rodent),
  Rodent: rodent,
  'Saw - Concrete': discSaw,
  'Saw - Wood': handsaw,
  'Sewer Mains - Color': manhole(soil, 'S'),
  'Sewer Mains': plain(manhole(soil, 'S')),
  'Slab Join': slabJoin,
  Soil: soilPatch,
  Spray: sprayer,
  Strapping: strap,
  'Structural Damage - Brick Wall': crackedWall,
  'Structural Damage': crackedHouse,
  'Stump - Aerial-1': trunkRings + path('M12 12 20 7'),
  'Stump - Aerial-2':
    crown(12, 12, 10, 9, bark, 0.1) + crown(12, 12, 7, 9, wood, 0.1) + circle(12, 12, 2.6),
  'Stump - Aerial': stump,
  Tap: tap,
  'Termite Barrier - Colour': barrier,
  'Termite Barrier': plain(barrier),
  'Termite Damage Found - Color': eatenBy(termite),
  'Termite Damage Found': plain(eatenBy(termite)),
  'Termite Nest - Color': mound + put(termite, 12.6, -0.4, 0.46, 0.9),
  'Termite Nest Treated - Color': nest(termite) + treated,
  'Termite Nest Treated': plain(nest(termite)) + treated,
  'Termite Nest': mound,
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
  'Utility Box-1': box3d + put(bolt, 9, 8.4, 0.54, 0.9),
  'Utility Box': box(4, 2, 16, 20, stone, 1.6) + bolt,
  'Wall Sheeting Barrier': sheeting + path('M2 12h20', undefined, `${RED} stroke-width="2.8"`),
  'Warning - Blue': triangle(water, INK),
  'Warning - Yellow-1':
    circle(12, 12, 10, yellow, 'stroke-width="1.8"') +
    path('M12 6.4v7M12 17.4v.1', undefined, 'stroke-width="2.6"'),
  'Warning - Yellow': triangle(yellow, INK),
  'Warning-1':
    circle(12, 12, 10, white, 'stroke-width="1.8"') +
    path('M12 6.4v7M12 17.4v.1', undefined, 'stroke-width="2.6"'),
  Warning: triangle(white, INK),
  'Water Leak - Color': leak,
  'Water Leak': plain(leak),
  'Water Mains - Color': mains(water, 'W'),
  'Water Mains': plain(mains(water, 'W')),
  'Wind Direction East': wind(90, 'E'),
  'Wind Direction North': wind(0, 'N'),
  'Wind Direction South': wind(180, 'S'),
  'Wind Direction West': wind(270, 'W'),
  'Wood Pile-1': planks,
  'Wood Pile': logs,
  'Wood Trash Pile': litter,
  'Woodchip Garden - Aerial - Color': chips(bed),
  'Woodchip Garden - Aerial': plain(chips(bed)),
  'Woodchip Garden - Color': plantedBed,
  'Woodchip Garden-1': plain(chips(bedBox)),
  'Woodchip Garden': plain(plantedBed),
};

/**
 * The names must stay in counting order, since the table prints the index plus one: 'One' is at 0
 * and shows 1. From index 9, 'Ten', the number has two digits, so the text drops from 14.4 to 12.4
 * and its baseline rises from 17.2 to 16.4 to stay inside the ring.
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
export const generalOnly = Object.fromEntries([
  ...[...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].map((letter) => [letter, text(letter, 12, 19.6, 21)]),
  ['Dot', circle(12, 12, 5.4, INK)],
  ...NUMBERS.map((name, at) => [
    name,
    circle(12, 12, 10.6, white, 'stroke-width="1.8"') +
      text(`${at + 1}`, 12, at < 9 ? 17.2 : 16.4, at < 9 ? 14.4 : 12.4),
  ]),
]);
