import { iconPackCatalogue } from '../packs/catalogue';
import type { IconMap } from '../packs/icon-pack';

/** The packs that have been opened since the app started. */
export const iconPackCache = new Map<string, IconMap>();

/** Where people left the chooser. */
export const iconPickerMemory: { iconPack: string; selectedIcon?: string } = { iconPack: '' };

/** The first pack stands in for one that isn't listed. */
export async function loadIconPack(id: string): Promise<IconMap> {
  const pack = iconPackCatalogue.find((row) => row.id === id) ?? iconPackCatalogue[0];
  const { fetchIcons } = await pack.load();
  const icons = await fetchIcons();
  iconPackCache.set(id, icons);
  return icons;
}
