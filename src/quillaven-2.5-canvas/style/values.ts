/** The values that the style bar offers, each with its icon. */
import type { StyleValuesForUi, TLArrowShapeArrowheadStyle } from 'tldraw';

/**
 * Keeps the order of the list, which is the order in which the pickers show their buttons.
 */
function values<Value extends string>(
  all: Value[],
  iconOf: (value: Value) => string,
): StyleValuesForUi<Value> {
  return all.map((value) => ({ value, icon: iconOf(value) }));
}

/**
 * The icons spell sizes out: xl becomes size-extra-large.
 */
const sizes = { s: 'small', m: 'medium', l: 'large', xl: 'extra-large' } as const;
/**
 * Only the icons for text shapes speak of left, center and right; the stored values stay start,
 * middle and end.
 */
const sides = { start: 'left', middle: 'center', end: 'right' } as const;
const places: (keyof typeof sides)[] = ['start', 'middle', 'end'];

/**
 * All colours have the same icon; the theme that Picker passes along tells them apart.
 */
export const colors = values(
  [
    'black',
    'grey',
    'light-violet',
    'violet',
    'blue',
    'light-blue',
    'yellow',
    'orange',
    'green',
    'light-green',
    'light-red',
    'red',
  ],
  () => 'color',
);
export const fills = values(['none', 'semi', 'solid', 'pattern'], (fill) => `fill-${fill}`);
export const dashes = values(['draw', 'dashed', 'dotted', 'solid'], (dash) => `dash-${dash}`);
export const lineSizes = values(['s', 'm', 'l', 'xl'], (size) => `size-${sizes[size]}`);
export const fonts = values(['draw', 'sans', 'serif', 'mono'], (font) => `font-${font}`);
/**
 * Here start gives text-align-left, while the two label lists below keep the value, as in
 * horizontal-align-start.
 */
export const textAlignments = values(places, (place) => `text-align-${sides[place]}`);
export const labelAlignments = values(places, (place) => `horizontal-align-${place}`);
export const verticalAlignments = values(places, (place) => `vertical-align-${place}`);
export const splines = values(['line', 'cubic'], (spline) => `spline-${spline}`);
/**
 * One head has an icon named differently from its value: inverted becomes
 * arrowhead-triangle-inverted, where bar is simply arrowhead-bar.
 */
export const arrowheads = values<TLArrowShapeArrowheadStyle>(
  ['none', 'arrow', 'triangle', 'square', 'dot', 'diamond', 'inverted', 'bar'],
  (head) => `arrowhead-${head === 'inverted' ? 'triangle-inverted' : head}`,
);
/**
 * Each value doubles as the end of its icon's name, so cloud gives geo-cloud.
 */
export const geoKinds = values(
  [
    'rectangle',
    'ellipse',
    'triangle',
    'diamond',
    'star',
    'pentagon',
    'hexagon',
    'octagon',
    'rhombus',
    'rhombus-2',
    'oval',
    'trapezoid',
    'arrow-left',
    'arrow-up',
    'arrow-down',
    'arrow-right',
    'cloud',
    'x-box',
    'check-box',
    'heart',
  ],
  (kind) => `geo-${kind}`,
);
