import type { TLUiOverrides } from 'tldraw';

const kinds = [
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
  'arrow-right',
  'arrow-up',
  'arrow-down',
  'cloud',
  'x-box',
  'check-box',
  'heart',
];

/** What the sketch tool calls things in its own way. */
export const sketchTextOverrides: NonNullable<TLUiOverrides['translations']> = {
  en: {
    'page-menu.title': 'Pages',
    'tool.note': 'Notes',
    'tool.asset': 'Upload',
    'tool.wall': 'Wall',
    'tool.legend': 'Legend',
    'style-panel.spline': 'Corner Style',
    ...Object.fromEntries(kinds.map((kind) => [`tool.${kind}`, 'Shape'])),
    'geo-style.heart': 'Heart',
  },
};

/** With the names of the sketch's own actions, for which the kit has no words. */
export const sketchTexts: NonNullable<TLUiOverrides['translations']> = {
  en: {
    ...sketchTextOverrides.en,
    'action.export-as-json': 'Export as JSON',
    'action.export-as-json.short': 'JSON',
  },
};
