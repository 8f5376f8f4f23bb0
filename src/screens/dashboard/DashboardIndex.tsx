import Box from '@mui/material/Box';
import Fade from '@mui/material/Fade';
import Stack from '@mui/material/Stack';
import { type ReactElement, useEffect, useLayoutEffect, useRef } from 'react';
import { pullToRefresh } from '../../shell/page-kit';
import { FixedFooterIconsOnly } from '../components/FixedFooterIconsOnly';
import { sideScreens } from '../components/side-screens';
import { useAppDrawer } from '../hooks/useAppDrawer';
import { useOffline } from '../hooks/useOffline';
import { usePullToRefresh } from '../hooks/usePullToRefresh';
import { useNSStore } from '../stores/useNSStore';
import { AccountsMenu } from './AccountsMenu';
import type { Area, Badges } from './areas';
import { openScreen } from './destination';
import { MenuHeader } from './MenuHeader';
import { ModuleIcon } from './ModuleIcon';
import { ModuleIconGrid } from './ModuleIconGrid';
import { menuColumn } from './menu-column';
import { menuTiles } from './menu-tiles';
import { useMenuNews, type WorkflowEntry } from './useMenuNews';
import { WorkflowList } from './WorkflowList';

interface DashboardProps {
  workflows?: readonly WorkflowEntry[];
  badges?: Badges;
}

const screenful = {
  display: 'flex',
  flexDirection: 'column',
  height: '100%',
  overflow: 'hidden auto',
  overscrollBehavior: 'contain',
  bgcolor: 'bodyBackground.main',
};

const footer = {
  position: 'sticky',
  bottom: 0,
  zIndex: 1,
  px: 1,
  pb: 'env(safe-area-inset-bottom)',
  backdropFilter: 'blur(10px)',
};

const clearDrawer = { slotProps: { paper: { elevation: 0, sx: { bgcolor: 'transparent' } } } };

/** The main menu of a signed-in worker. */
export function DashboardIndex({ workflows = [], badges = {} }: DashboardProps): ReactElement {
  const screen = useRef<HTMLDivElement>(null);
  const { offline } = useOffline();
  const { onPull } = usePullToRefresh();
  const { openDrawer, closeDrawer, Drawer } = useAppDrawer();
  const news = useMenuNews({ workflows, badges });
  useSharedRecords();
  useEffect(() => {
    if (screen.current) pullToRefresh(screen.current, onPull);
  }, [onPull]);

  const open = ({ leadsTo }: Area): void => {
    const [only, ...others] = leadsTo;
    if (only && others.length === 0) openScreen(only);
    else {
      const options = { anchor: 'bottom', DrawerOptions: clearDrawer } as const;
      openDrawer(<AccountsMenu onLeave={closeDrawer} />, options);
    }
  };
  return (
    <Fade in appear timeout={300}>
      <Box ref={screen} sx={screenful}>
        <MenuHeader />
        <Stack component="main" sx={{ ...menuColumn, flexGrow: 1, gap: { xs: '15px', md: 3 } }}>
          <ModuleIconGrid
            moduleIcons={menuTiles(offline).map((area) => (
              <ModuleIcon
                key={area.title}
                title={area.title}
                icon={area.icon}
                iconColor={area.iconColor}
                badge={area.badge && news.badges[area.badge]}
                disabled={area.disabled}
                onClick={() => open(area)}
              />
            ))}
          />
          {news.workflows.length > 0 && !offline && <WorkflowList items={news.workflows} />}
        </Stack>
        <Box component="footer" sx={footer}>
          <FixedFooterIconsOnly
            showUpdates
            showOfflineText
            showHelp
            showLogout={!sideScreens.settings}
          />
        </Box>
        {Drawer}
      </Box>
    </Fade>
  );
}

/** The tiles follow whoever is signed in when the menu is shown. */
function useSharedRecords(): void {
  useLayoutEffect(() => {
    const { setSettingsFromNS, setSessionFromNS } = useNSStore.getState();
    setSettingsFromNS();
    setSessionFromNS();
  }, []);
  useNSStore(({ session }) => session);
}
