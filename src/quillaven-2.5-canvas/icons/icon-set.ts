import kitPictures from '@tldraw/assets/icons/icon/0_merged.svg?raw';
import { sketchIcons } from './sketch-icons';

/** The address of a picture that is given as the base64 text of an SVG. */
export const svgIconDataUrl = (picture: string): string => `data:image/svg+xml;base64,${picture}`;

/** The kit has all its icons in one picture, each under its name. */
const kitIcons = [
  ...new DOMParser().parseFromString(kitPictures, 'image/svg+xml').documentElement.children,
]
  .filter(({ id }) => id && !(id in sketchIcons))
  .map(({ id, outerHTML }): [name: string, svg: string] => [
    id,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 30" fill="none">${outerHTML}</svg>`,
  ]);

/** Every icon by its name: the sketch's own pictures, then what the kit has besides. */
export const sketchIconSet: Record<string, string> = Object.fromEntries(
  [...Object.entries(sketchIcons), ...kitIcons].map(([name, svg]) => [
    name,
    svgIconDataUrl(btoa(svg)),
  ]),
);
