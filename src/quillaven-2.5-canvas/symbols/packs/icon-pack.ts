/** Pictures (SVG in base64) by the names under which drawings and legends know them. */
export type IconMap = Record<string, string>;

/** The texts of SVG files by their paths, or how to load them. */
type PictureFiles = Record<string, string | (() => Promise<string>)>;

/** Pictures that several packs have, each loaded by itself. */
export const sharedPictures: PictureFiles = import.meta.glob<string>('./shared/*.svg', {
  query: '?raw',
  import: 'default',
});

/**
 * A pack of its own pictures and, behind them, of `more` in the order of their names. Those that
 * have to be loaded set out when the pack arrives. One that can't be had keeps the whole pack away
 * until the app is next started.
 */
export function iconPack(own: IconMap, more: PictureFiles = {}): () => Promise<IconMap> {
  const arriving = inNameOrder(more)
    .filter(([name]) => !(name in own))
    .map(([name, file]) => ({ name, picture: load(file) }));
  // Whoever asks for the pack hears of it.
  for (const { picture } of arriving) picture.catch(() => undefined);
  return async () => {
    const icons = { ...own };
    for (const { name, picture } of arriving) icons[name] = await picture;
    return icons;
  };
}

const load = async (file: string | (() => Promise<string>)): Promise<string> =>
  btoa(typeof file === 'string' ? file : await file());

/** Pictures in the order of their names, from the files that hold them. */
export const iconsOf = (files: Record<string, string>): IconMap =>
  Object.fromEntries(inNameOrder(files).map(([name, svg]) => [name, btoa(svg)]));

/** Files by their names, in the order in which a folder lists them: "Tree-1" before "Tree". */
function inNameOrder<File>(files: Record<string, File>): [name: string, file: File][] {
  const names = new Map(
    Object.entries(files).map(([path, file]) => [path.slice(path.lastIndexOf('/') + 1), file]),
  );
  return [...names]
    .sort(([one], [other]) => (one.toLowerCase() < other.toLowerCase() ? -1 : 1))
    .map(([name, file]) => [name.slice(0, -'.svg'.length), file]);
}
