// What lives on a site, and what it leaves behind.

import {
  alarming,
  cockroach,
  drop,
  duster,
  eatenBy,
  eatenTimber,
  fly,
  foam,
  mound,
  mouse,
  nest,
  rat,
  rodent,
  seen,
  termite,
  treated,
} from './motifs.mjs';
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
  picture,
  plain,
  put,
  RED,
  turn,
} from './strokes.mjs';

/**
 * These colours have to appear in the markup exactly as they stand here, since some pictures are
 * recoloured by text. 'Rat Bait Station' turns the rat white with replaceAll(steel, white), which
 * does nothing, and raises no error, if the rat motif stops using steel. The imported RED and
 * GREEN are a different kind of value: whole attributes, passed in the third argument of path,
 * where a width may follow them. A colour from this line needs its own stroke="..." around it
 * there, as bark and soil have in 'Termite Workings'.
 */
const { white, grey, stone, steel, bark, soil, leaf, yellow } = paint;

/**
 * The filled box comes first, since it would cover the termite and the screws if it were painted
 * later. It spans 4 to 20 across and 3 to 21 down, and the four dots sit 2.4 in from its sides: 4
 * + 2.4 = 6.4, 20 - 2.4 = 17.6, 3 + 2.4 = 5.4 and 21 - 2.4 = 18.6. A change to the box therefore
 * needs new dots. At half scale a 24-unit termite is 12 wide, so starting at 6 centres it on 12.
 */
const station =
  box(4, 3, 16, 18, stone, 2) +
  put(termite, 6, 5, 0.5, 0.9) +
  dots(0.8, INK, [6.4, 5.4], [17.6, 5.4], [6.4, 18.6], [17.6, 18.6]);
/**
 * The mark is joined after the mound so that it is painted on top. Both are strings, so mound
 * itself stays as it was for 'Termite Nest' and 'Treated Termite Nest-1'. The treated nests
 * further down follow the same order and add the mark outside plain(), which keeps that call from
 * changing it.
 */
const treatedMound = mound + treated;
/** The pest icon shows in the list of packs, too, where one colour is all that an icon has. */
export const pestIcon = picture(24, 25, put(termite.replace(/ fill="[^"]*"/g, ''), 0, 0.5, 1, 1.6));

/** @type {Record<string, string>} */
export const pest = {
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
  'Glue Board':
    box(2, 4, 20, 16, yellow, 1) +
    box(4.6, 6.6, 14.8, 10.8, white) +
    put(cockroach, 7, 7, 0.42, 0.9),
  'In Ground Station':
    box(2, 8, 20, 14, soil) +
    path('M8 6h8v14l-4 2-4-2z', leaf) +
    path('M6 6h12', undefined, 'stroke-width="2.4"') +
    put(termite, 8.2, 8.6, 0.32, 0.8),
  'Rat Bait Station':
    path('M2 20V11l4-4h12l4 4v9z', INK) +
    circle(7, 15.6, 2.8, white) +
    put(rat, 10.4, 7.6, 0.46, 0.8).replaceAll(steel, white),
  Spider:
    both(
      path(
        'M9.4 10.4 5.6 6.6 6 2.4M9 12 3.4 10.4 1.8 6.4M9 14l-5.4 1.4-1.4 4M9.6 16l-3.4 3 .4 3.4',
      ),
    ) +
    circle(12, 15, 4.4, INK) +
    circle(12, 9, 2.7, INK) +
    path('M12 13.4v3', undefined, RED),
  'Treated Termite Nest - Simple':
    path('M2 20.6Q5 4 12 4t10 16.6z', white) +
    path('M7.6 13.4l3.4 3.6 6-7', undefined, `${GREEN} stroke-width="2.4"`),
  'Treated Termite Nest-1': mound + put(drop, 12, 10.6, 0.52),
  'Treated Termite Nest': treatedMound,
  'Termite Nest': mound,
};

/** @type {Record<string, string>} */
export const pestLater = {
  'Cockroach Activity Found': seen(cockroach),
  'Cockroach Damage Found - Color': eatenBy(cockroach),
  'Cockroach Damage Found': plain(eatenBy(cockroach)),
  'Cockroach Nest Treated': nest(cockroach) + treated,
  'Cockroach Nest': nest(cockroach),
  'Cockroach-1': put(turn(cockroach, 45), 1.8, 1.8, 0.85),
  Cockroach: cockroach,
  'Fly Activity Found': seen(fly),
  'Fly Damage Found': eatenBy(fly),
  'Fly Nest Treated': nest(fly) + treated,
  'Fly Nest': nest(fly),
  'Fly-1': put(turn(fly, 45), 1, 1, 0.92),
  Fly: fly,
  'Rodent - Mouse': mouse,
  'Rodent - Rat': rat,
  'Rodent Activity - Color': seen(rodent),
  'Rodent Activity': plain(seen(rodent)),
  'Rodent Damage Found': eatenBy(rodent),
  'Rodent Nest Treated - Color': nest(rodent) + treated,
  'Rodent Nest Treated': plain(nest(rodent)) + treated,
  'Rodent Nest': nest(rodent),
  Rodent: rodent,
  'Termite Damage Found - Color': eatenBy(termite),
  'Termite Damage Found': plain(eatenBy(termite)),
  'Termite Nest - Color': mound + put(termite, 12.6, -0.4, 0.46, 0.9),
  'Termite Nest Treated - Color': nest(termite) + treated,
  'Termite Nest Treated': plain(nest(termite)) + treated,
};
