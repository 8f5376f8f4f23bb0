import type { TLUiOverrides } from 'tldraw';
import { geoKinds } from './style/values';

/** What the sketch tool calls things in its own way. */
export const sketchTextOverrides: NonNullable<TLUiOverrides['translations']> = {
  en: {
    'page-menu.title': 'Pages',
    'tool.note': 'Notes',
    'tool.asset': 'Upload',
    'tool.wall': 'Wall',
    'tool.legend': 'Legend',
    'style-panel.spline': 'Corner Style',
    ...Object.fromEntries(geoKinds.map(({ value }) => [`tool.${value}`, 'Shape'])),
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
