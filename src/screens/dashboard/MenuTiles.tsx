/*
 * Turns the areas from `menuTiles` into a grid of tiles and decides what a tap does. An area with
 * one destination opens that screen directly, and one with several offers them in a drawer from
 * the bottom. `menuTiles` reads the store without subscribing, so the subscription in the
 * component is what redraws the tiles for another session.
 */
import type { ReactElement } from 'react';
import { useAppDrawer } from '../hooks/useAppDrawer';
import { useNSStore } from '../stores/useNSStore';
import { AccountsMenu } from './AccountsMenu';
import type { Area, Badges } from './areas';
import { openScreen } from './destination';
import { ModuleIcon } from './ModuleIcon';
import { ModuleIconGrid } from './ModuleIconGrid';
import { menuTiles } from './menu-tiles';

const fromBelow = {
  anchor: 'bottom',
  DrawerOptions: {
    slotProps: {
      paper: { 'aria-label': 'Accounts', elevation: 0, sx: { bgcolor: 'transparent' } },
    },
  },
} as const;

interface MenuTilesProps {
  offline: boolean;
  badges: Badges;
}

/** The ways into the parts of the app. */
export function MenuTiles({ offline, badges }: MenuTilesProps): ReactElement {
  const { openDrawer, closeDrawer, Drawer } = useAppDrawer();
  // Another session has other tiles.
  useNSStore(({ session }) => session);

  // Counts all destinations of the area, not just the allowed ones: a worker who may see quotes
  // alone still gets the drawer of Accounts.
  const open = ({ leadsTo }: Area): void => {
    const [only, ...others] = leadsTo;
    if (only && others.length === 0) openScreen(only);
    else openDrawer(<AccountsMenu onLeave={closeDrawer} />, fromBelow);
  };
  const tiles = menuTiles(offline).map((area) => (
    <ModuleIcon
      key={area.title}
      title={area.title}
      icon={area.icon}
      iconColor={area.iconColor}
      badge={area.badge && badges[area.badge]}
      disabled={area.disabled}
      onClick={() => open(area)}
    />
  ));
  return (
    <>
      <ModuleIconGrid moduleIcons={tiles} />
      {Drawer}
    </>
  );
}
