import { sketchIcons } from './sketch-icons';

const files = import.meta.glob<string>(
  ['/node_modules/@tldraw/assets/icons/icon/*.svg', '!**/0_merged.svg'],
  { query: '?raw', import: 'default', eager: true },
);

/** The address of a picture that is given as the base64 text of an SVG. */
export const svgIconDataUrl = (picture: string): string => `data:image/svg+xml;base64,${picture}`;

const kitIcons = Object.entries(files)
  .map(([path, svg]) => [path.slice(path.lastIndexOf('/') + 1, -'.svg'.length), svg] as const)
  .filter(([name]) => !(name in sketchIcons));

/** Every icon by its name: the sketch's own pictures, then what the kit has besides. */
export const sketchIconSet: Record<string, string> = Object.fromEntries(
  [...Object.entries(sketchIcons), ...kitIcons].map(([name, svg]) => [
    name,
    svgIconDataUrl(btoa(svg)),
  ]),
);
