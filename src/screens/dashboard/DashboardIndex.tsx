/*
 * Draws the main menu as one scrolling screen of header, tiles, workflow registers and footer. The
 * props give the first workflows and badges, `useMenuNews` updates them as window events arrive,
 * and the result goes down to the tiles and the list. Header and tiles read the session from the
 * store themselves, which is refreshed on mount. Being off line disables some tiles and hides the
 * workflow list.
 */
import Box from '@mui/material/Box';
import Fade from '@mui/material/Fade';
import Stack from '@mui/material/Stack';
import { type ReactElement, useEffect, useLayoutEffect, useRef } from 'react';
import { pullToRefresh } from '../../page-kit';
import { FixedFooterIconsOnly } from '../components/FixedFooterIconsOnly';
import { foot } from '../components/foot';
import { useOffline } from '../hooks/useOffline';
import { usePullToRefresh } from '../hooks/usePullToRefresh';
import { useNSStore } from '../stores/useNSStore';
import type { Badges } from './areas';
import { MenuHeader } from './MenuHeader';
import { MenuTiles } from './MenuTiles';
import { menuColumn } from './menu-column';
import { useMenuNews, type WorkflowEntry } from './useMenuNews';
import { WorkflowList } from './WorkflowList';

interface DashboardProps {
  workflows?: readonly WorkflowEntry[];
  badges?: Badges;
}

/**
 * The box scrolls rather than the document, so the pull gesture is bound to this element.
 * `contain` keeps a pull past its end from scrolling what lies behind it.
 */
const screenful = {
  display: 'flex',
  flexDirection: 'column',
  height: '100%',
  overflow: 'hidden auto',
  overscrollBehavior: 'contain',
  bgcolor: 'bodyBackground.main',
};

/** The main menu of a signed-in worker. */
export function DashboardIndex({ workflows = [], badges = {} }: DashboardProps): ReactElement {
  const screen = useRef<HTMLDivElement>(null);
  const { offline } = useOffline();
  const { onPull } = usePullToRefresh();
  const news = useMenuNews({ workflows, badges });
  useSharedRecords();
  // React fills the ref before effects run. Another `onPull` is bound anew.
  useEffect(() => {
    if (screen.current) pullToRefresh(screen.current, onPull);
  }, [onPull]);

  return (
    <Fade in appear timeout={300}>
      <Box ref={screen} sx={screenful}>
        <MenuHeader />
        <Stack component="main" sx={{ ...menuColumn, flexGrow: 1, gap: { xs: '15px', md: 3 } }}>
          <MenuTiles offline={offline} badges={news.badges} />
          {news.workflows.length > 0 && !offline && <WorkflowList items={news.workflows} />}
        </Stack>
        <Box component="footer" sx={foot}>
          <FixedFooterIconsOnly showUpdates showOfflineText showHelp />
        </Box>
      </Box>
    </Fade>
  );
}

/** The tiles follow whoever is signed in when the menu is shown. */
function useSharedRecords(): void {
  // Layout effects run before the browser paints, so whatever the setters change at once is
  // already in the first picture the worker sees.
  useLayoutEffect(() => {
    const { setSettingsFromNS, setSessionFromNS } = useNSStore.getState();
    setSettingsFromNS();
    setSessionFromNS();
  }, []);
}
