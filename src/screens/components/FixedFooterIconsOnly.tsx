import HelpOutlineOutlined from '@mui/icons-material/HelpOutlineOutlined';
import LogoutOutlined from '@mui/icons-material/LogoutOutlined';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import TipsAndUpdatesOutlined from '@mui/icons-material/TipsAndUpdatesOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import IconButton from '@mui/material/IconButton';
import type { ReactElement } from 'react';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import { BackPaperToolbar } from '../../ui/components/ui/PaperToolbar';
import { useAppDrawer } from '../hooks/useAppDrawer';
import { useOffline } from '../hooks/useOffline';
import { OfflineSwitch } from './OfflineSwitch';
import { sideScreens } from './side-screens';

interface FixedFooterIconsOnlyProps {
  /** The chip that tells that the app is off line. */
  showOfflineText?: boolean;
  showLogout?: boolean;
  showUpdates?: boolean;
  showHelp?: boolean;
  /** The switch between on line and off line. */
  showOffline?: boolean;
}

/** Large type may need a second line. */
const row = {
  display: 'flex',
  flex: '1 0 auto',
  flexWrap: 'wrap',
  alignItems: 'center',
  justifyContent: 'end',
  maxWidth: '100%',
};

/** The buttons at the foot of a screen: the way to settings, help and news. */
export function FixedFooterIconsOnly(shown: FixedFooterIconsOnlyProps): ReactElement {
  const { offline, toggleOffline } = useOffline();
  const { openDrawer, closeDrawer, Drawer } = useAppDrawer();
  const { logout } = useAuthentication();
  const { settings: Settings, help: Help, updates: Updates } = sideScreens;

  const logOut = (): void => {
    logout().then(
      () => window.indexPage?.open(),
      () => {}, // The worker has been told.
    );
  };
  const title = (
    <>
      <TipsAndUpdatesOutlined sx={{ verticalAlign: 'text-bottom' }} /> Updates
    </>
  );

  return (
    <Box sx={row}>
      {shown.showLogout && (
        <Button
          color="inherit"
          startIcon={<LogoutOutlined sx={{ transform: 'rotate(180deg)' }} />}
          onClick={logOut}
        >
          Log out
        </Button>
      )}
      {shown.showOfflineText && offline && <Chip label="Offline mode" />}
      <Box sx={{ flexGrow: 1 }} />
      {shown.showUpdates && Updates && (
        <IconButton
          aria-label="Updates"
          onClick={() =>
            openDrawer(
              <Box sx={{ p: 2 }}>
                <BackPaperToolbar onBack={closeDrawer} title={title} />
                <Updates ArticleListProps={{ destination: 'app' }} />
              </Box>,
            )
          }
        >
          <TipsAndUpdatesOutlined />
        </IconButton>
      )}
      {shown.showHelp && Help && (
        <IconButton aria-label="Help" onClick={() => openDrawer(<Help onBack={closeDrawer} />)}>
          <HelpOutlineOutlined />
        </IconButton>
      )}
      {shown.showOffline && <OfflineSwitch offline={offline} toggleOffline={toggleOffline} />}
      {Settings && (
        <IconButton
          aria-label="Settings"
          onClick={() => openDrawer(<Settings onBack={closeDrawer} onLogout={closeDrawer} />)}
        >
          <SettingsOutlined />
        </IconButton>
      )}
      {Drawer}
    </Box>
  );
}
