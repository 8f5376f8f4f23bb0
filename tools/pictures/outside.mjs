// Plants, fire pits, fences and paving, seen from above.

import { linen, rays, row } from './furniture.mjs';
import { crown, flame } from './motifs.mjs';
import { box, circle, dots, INK, paint, path, picture, put } from './strokes.mjs';

/**
 * Each name holds a colour string that goes to a shape as its fill or, like pine in 'Pine Tree 3'
 * and wood in 'Fire Pit - Round 3', straight into a stroke attribute, so it must not contain a
 * double quote. The shades written out as hex below, such as '#a9d77f' and '#5d4037', do not
 * follow a change to paint. The pictures are strings joined once while the module loads, and a
 * later shape is painted over an earlier one, so the order of the terms matters as much as their
 * numbers.
 */
const { white, grey, stone, steel, wood, bark, soil, leaf, pine, lawn, brick, rose } = paint;

/** @param {number} size @param {number} points @param {string} fill @param {number} inner */
function spikes(size, points, fill, inner) {
  // Half the side serves as the centre on both axes and as the base of the radius, so the star
  // suits a square picture. With size 140 the centre is 70 70 and the tips lie 68 out, which
  // leaves 2 units for the outline before the edge.
  const mid = size / 2;
  // Tips and notches alternate, so there are two corners for each point and a step of half a turn
  // divided by points. Even k gives a tip, odd k a notch at the inner share of the radius. For
  // size 140, 20 points and inner 0.72 there are 40 corners 9 degrees apart: k = 0 gives 138.0
  // 70.0, and k = 1, at radius 48.96, gives 118.4 77.7. One decimal keeps the markup short.
  const corners = Array.from({ length: points * 2 }, (_, k) => {
    const reach = (mid - 2) * (k % 2 ? inner : 1);
    const angle = (Math.PI * k) / points;
    return `${(mid + Math.cos(angle) * reach).toFixed(1)} ${(mid + Math.sin(angle) * reach).toFixed(1)}`;
  });
  // The corners are absolute, so L between them draws straight edges, and z adds the last edge
  // from the final notch back to the first tip. Without z the outline would have a gap there.
  // 'Pine Tree 1' passes 'none' to get a bare outline and then adds an opacity by replacing the
  // first '<path' in the result, so this has to remain a single path element for the opacity to
  // reach the whole star.
  return path(`M${corners.join('L')}z`, fill);
}
/** @param {number} w @param {number} h @param {number} lobes @param {string} fill */
const shrub = (w, h, lobes, fill) => {
  // The shorter side sets the radius, less 4 units so that the lobes stay inside the picture. A 78
  // by 77 shrub gets 34.5. The inner outline is then 21.39, with three lobes fewer but at least
  // five: 9 lobes give 6 inside, and 8 give 5.
  const r = Math.min(w, h) / 2 - 4;
  return (
    crown(w / 2, h / 2, r, lobes, fill) +
    crown(w / 2, h / 2, r * 0.62, Math.max(5, lobes - 3), 'none') +
    circle(w / 2, h / 2, 2.4, INK)
  );
};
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
/**
 * The square has no outline, because one would show as a grid wherever copies of the tile meet.
 * Joints have to continue across the edges too. In 'Paving 1 Seamless - Grey' the joint at x 16
 * runs from 48 to 64 and again from 0 to 16, so two stacked tiles make one course 32 high with an
 * unbroken joint, while the middle course has its joint at 48. The lines come after the square,
 * which would otherwise cover them.
 */
const tile = (
  /** @type {string} */ fill,
  /** @type {string} */ lines,
  /** @type {string} */ colour,
) =>
  box(0, 0, 64, 64, fill, 0, 'stroke="none"') +
  path(lines, undefined, `stroke="${colour}" stroke-width="1"`);
/**
 * The leaf grows from 70 70, the centre of the 140-unit palm picture and the point about which
 * rays is given to repeat it, so moving one means moving the other. In the first path a single Q
 * is followed by three pairs of points, which makes three curves: up the left side, over the tip
 * and back down to the stem. The second path has no fill and lays a midrib over the leaf, with
 * three pairs of short veins that end close to it, the top pair at 68 26 and 68.6 26.
 */
const palmLeaf =
  path('M70 70Q52 46 58 8 70 0 78 10 86 44 70 70z', leaf) +
  path('M70 68Q70 40 68 10M63 22l5 4M73 22l-4.4 4M62 36l7 5M78 36l-8 5M64 50l5 4M77 50l-6 4');

/** @param {number} x @param {number} y @param {number} r @param {number} stones */
const ring = (x, y, r, stones) =>
  rays(
    stones,
    x,
    y,
    box(x - (Math.PI * r) / stones + 0.7, y - r - 5, (2 * Math.PI * r) / stones - 1.4, 9, grey, 3),
  );

/** @type {Record<string, string>} */
export const outside = {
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
