/*
 * Draws a row of buttons that log out, switch offline mode, or open the updates, help and settings
 * in a drawer. The settings button is there in any case; the others wait for their flags. A tap on
 * one of the drawer's buttons loads the code of its screen, builds the element and hands it to
 * `openDrawer`. Each of these elements is given `closeDrawer`, so a screen can shut the drawer
 * that holds it.
 */
import HelpOutlineOutlined from '@mui/icons-material/HelpOutlineOutlined';
import LogoutOutlined from '@mui/icons-material/LogoutOutlined';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import TipsAndUpdatesOutlined from '@mui/icons-material/TipsAndUpdatesOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import IconButton from '@mui/material/IconButton';
import type { ReactElement } from 'react';
import { loadPart } from '../../page-kit';
import useAuthentication from '../../ui/adapters/hooks/useAuthentication';
import { BackPaperToolbar } from '../../ui/components/ui/PaperToolbar';
import { useAppDrawer } from '../hooks/useAppDrawer';
import { useOffline } from '../hooks/useOffline';
import { OfflineSwitch } from './OfflineSwitch';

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
  // The chip and the switch share this one reading of the state, so they can't disagree.
  const { offline, toggleOffline } = useOffline();
  // `Drawer` is a ready element and not a component, so it is placed in the row as a value.
  const { openDrawer, closeDrawer, Drawer } = useAppDrawer();
  const { logout } = useAuthentication();

  // The index page opens only once the logout has succeeded; after a failure the worker stays
  // where they are.
  const logOut = (): void => {
    logout().then(
      () => window.indexPage?.open(),
      () => {}, // The worker has been told.
    );
  };
  /** Each screen's code comes with the first tap on its button. */
  const open = (load: () => Promise<ReactElement>): void => {
    // The empty handler keeps a failed load from ending as an unhandled rejection, and
    // `openDrawer` isn't called then.
    loadPart(load).then(openDrawer, () => {}); // The worker has been told.
  };
  const openUpdates = (): void =>
    open(async () => {
      // The runtime keeps a module that has loaded, so a later import of it gives the same one
      // without another download.
      const { ArticlesIndex } = await import('../articles/ArticlesIndex');
      // The articles get no way back of their own, so the toolbar with title and back button is
      // put above them here. Help and settings take `onBack` themselves.
      const title = (
        <>
          <TipsAndUpdatesOutlined sx={{ verticalAlign: 'text-bottom' }} /> Updates
        </>
      );
      return (
        <Box sx={{ p: 2 }}>
          <BackPaperToolbar onBack={closeDrawer} title={title} />
          <ArticlesIndex ArticleListProps={{ destination: 'app' }} />
        </Box>
      );
    });
  const openHelp = (): void =>
    open(async () => {
      const { HelpModule } = await import('../help/HelpModule');
      return <HelpModule onBack={closeDrawer} />;
    });
  const openSettings = (): void =>
    open(async () => {
      const { SettingsRouter } = await import('../settings/SettingsRouter');
      // Logging out within the settings shuts the drawer just as going back does.
      return <SettingsRouter onBack={closeDrawer} onLogout={closeDrawer} />;
    });

  // The empty box that grows pushes the icons to the far end, away from the logout button and the
  // chip.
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
      {shown.showUpdates && (
        <IconButton aria-label="Updates" onClick={openUpdates}>
          <TipsAndUpdatesOutlined />
        </IconButton>
      )}
      {shown.showHelp && (
        <IconButton aria-label="Help" onClick={openHelp}>
          <HelpOutlineOutlined />
        </IconButton>
      )}
      {shown.showOffline && <OfflineSwitch offline={offline} toggleOffline={toggleOffline} />}
      <IconButton aria-label="Settings" onClick={openSettings}>
        <SettingsOutlined />
      </IconButton>
      {Drawer}
    </Box>
  );
}
