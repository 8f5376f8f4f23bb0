import { iconPackCatalogue } from '../packs/catalogue';
import type { IconMap } from '../packs/icon-pack';

/** The packs that have been opened since the app started. */
export const iconPackCache = new Map<string, IconMap>();

/** Where people left the chooser. */
export const iconPickerMemory: { iconPack: string; selectedIcon?: string } = { iconPack: '' };

export async function loadIconPack(id: string): Promise<IconMap> {
  const pack = iconPackCatalogue.find((row) => row.id === id);
  if (!pack) throw new Error(`There is no pack "${id}".`);
  const { fetchIcons } = await pack.load();
  const icons = await fetchIcons();
  iconPackCache.set(id, icons);
  return icons;
}
