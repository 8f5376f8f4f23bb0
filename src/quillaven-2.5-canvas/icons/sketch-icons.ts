/*
 * Builds a table of SVG texts, each under the name of its icon. Most entries are path data that
 * one helper wraps into a complete SVG, with one path for lines and one for filled parts; a single
 * entry is an SVG file taken in as raw text. The type of permitted names is derived from the
 * table, so a new entry extends it at once.
 */
import pestIcon from './pest-icon.svg?raw';

/** The sketch tool's own pictures: lines on a field of 24 by 24, and for some a filled part besides. */

function drawn(lines: string, filled = ''): string {
  // A stroke lies centred on its path and so reaches 0.875 beyond it on either side. A line at x =
  // 3 covers 2.125 to 3.875 and stays inside the field.
  const pen = 'stroke-width="1.75" stroke-linecap="round" stroke-linejoin="round"';
  // Both paths are always written, as an empty one draws nothing. The fill of none on the root
  // keeps closed outlines hollow, and the second path overrides it. Path data has to keep to
  // characters up to code 255, since the icon set passes the text to btoa, which throws on others.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none"><path stroke="#000" ${pen} d="${lines}"/><path fill="#000" d="${filled}"/></svg>`;
}

/**
 * With no stroke to widen it, the shape is as large as its path says. The three wall bars are 9, 5
 * and 2 units thick, and each is centred on y = 12: the first runs from 7.5 to 16.5.
 */
const solid = (area: string): string => drawn('', area);

/**
 * A name used here also hides the kit's icon of that name, because the icon set leaves out kit
 * icons whose id is a key of this table.
 */
export const sketchIcons = {
  grid: drawn('M4 4h16v16H4zM4 9.3h16M4 14.7h16M9.3 4v16M14.7 4v16'),
  'grid-empty': drawn('M4 4h16v16H4z'),
  settings: drawn(
    'M4 7h8.5M17.5 7H20M15 4.5a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5M4 17h2.5M11.5 17H20M9 14.5a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5',
  ),
  'tool-floorplanner': drawn('M3.5 4h17v16h-6M10 20H3.5V4M3.5 12H9M13 12h7.5M12 4v4'),
  'icon-library': drawn(
    'M4 4h6v6H4zM17 4a3 3 0 1 0 0 6 3 3 0 0 0 0-6M7 14l3.5 6h-7zM17 13.5l3.5 3.5-3.5 3.5-3.5-3.5z',
  ),
  'pest-icon': pestIcon,
  'image-gallery-icon': drawn('M7 4h14v12H7zM17 20H3V8M7 13l4-4 3.5 3.5L17 10l4 4'),
  search: drawn('M10.5 4a6.5 6.5 0 1 0 0 13 6.5 6.5 0 0 0 0-13M15.3 15.3 20 20'),
  'back-arrow': drawn('M20 12H5M11 6l-6 6 6 6'),
  wall: drawn('M3 5h18v14H3zM3 9.7h18M3 14.3h18M9 5v4.7M15 9.7v4.6M9 14.3V19'),
  'wall-intersect': drawn('M3 9h6v6H3M21 9h-6v6h6M12 4v2M12 11v2M12 18v2'),
  door: drawn('M3 20h3M20 20h1M6 20V5M6 5a14.5 14.5 0 0 1 14 15'),
  window: drawn('M4 4h16v16H4zM12 4v16M4 12h16'),
  'wall-external': solid('M3 7.5h18v9H3z'),
  'wall-internal': solid('M3 9.5h18v5H3z'),
  'wall-partition': solid('M3 11h18v2H3z'),
  'colour-palette': drawn(
    'M12 3.5a8.5 8.5 0 1 0 0 17c1.5 0 2.2-1.1 1.7-2.3-.6-1.5.3-2.7 1.8-2.7H18a2.5 2.5 0 0 0 2.5-2.5c0-5.3-3.8-9.5-8.5-9.5',
    'M7.5 10a1.3 1.3 0 1 0 0 2.6 1.3 1.3 0 0 0 0-2.6M10.5 6a1.3 1.3 0 1 0 0 2.6 1.3 1.3 0 0 0 0-2.6M15.5 7a1.3 1.3 0 1 0 0 2.6 1.3 1.3 0 0 0 0-2.6',
  ),
  ruler: drawn('M3 15.5 15.5 3 21 8.5 8.5 21zM6.5 12l2 2M9.5 9l3 3M12.5 6l2 2'),
  'flip-horizontal': drawn('M12 3v18M9 7v10H3zM15 7v10h6z'),
  'flip-vertical': drawn('M3 12h18M7 9h10V3zM7 15h10v6z'),
  save: drawn('M4 4h12l4 4v12H4zM8 4v5h7V4M7 20v-7h10v7'),
  bin: drawn('M4 7h16M9 7V4h6v3M6 7l1 13h10l1-13M10 11v5M14 11v5'),
  'tool-pointer': drawn('M6 3.5 18.5 11l-6 1.5-3 6z'),
  'tool-hand': drawn(
    'M8 12.5V6a1.5 1.5 0 0 1 3 0v5M11 10V4.5a1.5 1.5 0 0 1 3 0V11M14 10V6a1.5 1.5 0 0 1 3 0v8.5c0 3.8-2.5 6.5-6 6.5-2.5 0-4.2-1-5.4-3.2L3.8 14c-.7-1.5 1-2.7 2.2-1.6L8 14.5z',
  ),
  'tool-pencil': drawn('M4 20l1-4.5L16 4.5 19.5 8l-11 11zM13.5 7 17 10.5'),
  'tool-arrow': drawn('M5 19 19 5M10 5h9v9'),
  'tool-text': drawn('M5 7.5V5h14v2.5M12 5v14M9.5 19h5'),
  'tool-note': drawn('M4 4h16v10l-6 6H4zM20 14h-6v6'),
  'tool-line': drawn(
    'M7 17 17 7',
    'M6 15.5a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5M18 3.5a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5',
  ),
  'tool-eraser': drawn('M9 20l-5-5L14.5 4.5l5.5 5.5L10 20M9 10l5.5 5.5M9 20h11'),
  menu: drawn('M4 6h16M4 12h16M4 18h16'),
  'align-left': drawn('M4 3v18M8 6h12v4H8zM8 14h7v4H8z'),
  'align-center-horizontal': drawn('M12 3v3M12 10v4M12 18v3M5 6h14v4H5zM8 14h8v4H8z'),
  'align-right': drawn('M20 3v18M4 6h12v4H4zM9 14h7v4H9z'),
  'align-top': drawn('M3 4h18M6 8h4v12H6zM14 8h4v7h-4z'),
  'align-center-vertical': drawn('M3 12h3M10 12h4M18 12h3M6 5h4v14H6zM14 8h4v8h-4z'),
  'align-bottom': drawn('M3 20h18M6 4h4v12H6zM14 9h4v7h-4z'),
  ungroup: drawn('M4 4h8v8H4zM16 12h4v8h-8v-4'),
  group: drawn('M3 6V3h3M18 3h3v3M21 18v3h-3M6 21H3v-3M7 7h6v6H7zM13 11h4v6h-6v-4'),
  duplicate: drawn('M8 8h12v12H8zM16 8V4H4v12h4'),
  'bring-to-front': drawn('M5 4h14M12 20V8M7 13l5-5 5 5'),
  'bring-forward': drawn('M12 20V5M7 10l5-5 5 5'),
  'send-backward': drawn('M12 4v15M7 14l5 5 5-5'),
  'send-to-back': drawn('M5 20h14M12 4v12M7 11l5 5 5-5'),
  'chevron-down': drawn('M6 9l6 6 6-6'),
  'stretch-horizontal': drawn('M3 4v16M21 4v16M6.5 12h11M9.5 9l-3 3 3 3M14.5 9l3 3-3 3'),
  'stretch-vertical': drawn('M4 3h16M4 21h16M12 6.5v11M9 9.5l3-3 3 3M9 14.5l3 3 3-3'),
  undo: drawn('M9 14 4 9l5-5M4 9h10a5.5 5.5 0 0 1 0 11h-3'),
  redo: drawn('M15 14l5-5-5-5M20 9H10a5.5 5.5 0 0 0 0 11h3'),
};

/**
 * This works because the table has no type annotation, so the compiler keeps its exact keys.
 * Annotated as a record of strings, it would turn this type into plain string, and misspelt names
 * would compile.
 */
export type SketchIcon = keyof typeof sketchIcons;
