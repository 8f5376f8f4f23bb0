/** Pictures (SVG in base64) by the names under which drawings and legends know them. */
export type IconMap = Record<string, string>;

const modules = import.meta.glob<string>('./on-demand/*.svg', { query: '?raw', import: 'default' });

/** What comes picture by picture, each in a file of its own that both packs share. */
export const onDemandNames = Object.keys(modules).map(iconName);

/**
 * A pack of its own pictures and of `more` that are loaded one by one. They set out when the pack
 * arrives. One that can't be had keeps the whole pack away until the app is next started.
 */
export function iconPack(
  own: IconMap,
  more: readonly string[],
  atHand: IconMap = {},
): () => Promise<IconMap> {
  const arriving = more.map(async (name) => atHand[name] ?? own[name] ?? (await load(name)));
  // Whoever asks for the pack hears of it.
  for (const picture of arriving) picture.catch(() => undefined);
  return async () => {
    const icons = { ...own };
    for (const [at, name] of more.entries()) icons[name] = (await arriving[at]) ?? '';
    return icons;
  };
}

async function load(name: string): Promise<string> {
  const module = modules[`./on-demand/${name}.svg`];
  if (!module) throw new Error(`There is no picture of "${name}".`);
  return btoa(await module());
}

/** Pictures in the order of their names, from the files that hold them. */
export function iconsOf(files: Record<string, string>): IconMap {
  const icons = Object.entries(files).map(([file, svg]) => [iconName(file), btoa(svg)] as const);
  return Object.fromEntries(icons.sort(([one], [other]) => inNameOrder(one, other)));
}

/** As the files stand in a folder: "Tree-1" before "Tree". */
export function inNameOrder(one: string, other: string): number {
  return `${one}.svg`.toLowerCase() < `${other}.svg`.toLowerCase() ? -1 : 1;
}

function iconName(file: string): string {
  return file.slice(file.lastIndexOf('/') + 1, -'.svg'.length);
}
