/** Icons, fonts and texts of the drawing kit, which would look for them on another site. */
import { LANGUAGES, type TLUiAssetUrlOverrides } from 'tldraw';
import { sketchIconSet } from './icons/icon-set';

type Files = Record<string, string>;

const fontFiles: Files = import.meta.glob('/node_modules/@tldraw/assets/fonts/*.woff2', {
  query: '?inline',
  import: 'default',
  eager: true,
});
const embedFiles: Files = import.meta.glob('/node_modules/@tldraw/assets/embed-icons/*.png', {
  query: '?inline',
  import: 'default',
  eager: true,
});

const nameOf = (path: string): string =>
  path.slice(path.lastIndexOf('/') + 1, path.lastIndexOf('.'));
const byName = (files: Files): Files =>
  Object.fromEntries(Object.entries(files).map(([path, address]) => [nameOf(path), address]));

/** Each family's regular, italic, bold and bold italic file. */
const plex = ['-Medium', '-MediumItalic', '-Bold', '-BoldItalic'];
const informal = ['_Regular', '_Regular_Italic', '_Bold', '_Bold_Italic'];
const families: [slot: string, file: string, styles: string[]][] = [
  ['tldraw_mono', 'IBMPlexMono', plex],
  ['tldraw_serif', 'IBMPlexSerif', plex],
  ['tldraw_sans', 'IBMPlexSans', plex],
  ['tldraw_draw', 'Shantell_Sans-Informal', informal],
];

function fontSlots(): Files {
  const files = byName(fontFiles);
  const endings = ['', '_italic', '_bold', '_italic_bold'];
  return Object.fromEntries(
    families.flatMap(([slot, file, styles]) =>
      endings.map((ending, index) => [slot + ending, files[file + styles[index]] as string]),
    ),
  );
}

/** The kit has its English texts built in, and asks for a file all the same. */
const noTexts = 'data:application/json,{}';

export const sketchAssets = (): TLUiAssetUrlOverrides => ({
  icons: sketchIconSet,
  fonts: fontSlots(),
  embedIcons: byName(embedFiles),
  translations: Object.fromEntries(LANGUAGES.map(({ locale }) => [locale, noTexts])),
});
