import type { IconMap } from '../packs/icon-pack';

export const iconPackCatalogue = [
  { id: 'pest', title: 'Pest Control', icon: 'pest-icon' },
  { id: 'general', title: 'General', icon: 'icon-library' },
];

/** The packs that have been opened since the app started. */
export const iconPackCache = new Map<string, IconMap>();

/** Where people left the chooser. */
export const iconPickerMemory: { iconPack: string; selectedIcon?: string } = { iconPack: '' };

export async function loadIconPack(id: string): Promise<IconMap> {
  const { fetchIcons } = await (id === 'general'
    ? import('../packs/general')
    : import('../packs/pest'));
  const icons = await fetchIcons();
  iconPackCache.set(id, icons);
  return icons;
}
