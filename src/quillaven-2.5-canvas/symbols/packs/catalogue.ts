import type { SketchIcon } from '../../icons/sketch-icons';
import type { IconMap } from './icon-pack';

interface IconPack {
  id: string;
  title: string;
  /** Stands on the pack's button, and above its symbols. */
  icon: SketchIcon;
  load(): Promise<{ fetchIcons(): Promise<IconMap> }>;
}

/** The packs of symbols in the order of their buttons. */
export const iconPackCatalogue: readonly [IconPack, ...IconPack[]] = [
  {
    id: 'pest',
    title: 'Pest Control',
    icon: 'pest-icon',
    load: () => import('./pest/pest'),
  },
  {
    id: 'general',
    title: 'General',
    icon: 'icon-library',
    load: () => import('./general/general'),
  },
];
