/*
 * Shows the help menu with three rows. The guide and the support ticket leave this screen and hand
 * over to `helpdashboardPage`, while troubleshooting opens the settings in a drawer above it.
 * Going back from those settings therefore returns to the help menu.
 */
import ChevronRight from '@mui/icons-material/ChevronRight';
import HelpCenterOutlined from '@mui/icons-material/HelpCenterOutlined';
import OpenInNew from '@mui/icons-material/OpenInNew';
import SupportOutlined from '@mui/icons-material/SupportOutlined';
import TroubleshootOutlined from '@mui/icons-material/TroubleshootOutlined';
import type { ReactElement } from 'react';
import { helpdashboardPage } from '../../pages/help/helpdashboardPage';
import { NavList, NavListItem } from '../components/NavList';
import { Page } from '../components/Page';
import { useAppDrawer } from '../hooks/useAppDrawer';
import { SettingsRouter } from '../settings/SettingsRouter';

export interface HelpModuleProps {
  onBack?(): void;
}

export function HelpModule({ onBack = () => {} }: HelpModuleProps): ReactElement {
  const { openDrawer, closeDrawer, Drawer } = useAppDrawer();
  // The two functions are taken off their object and called alone, so they must work without
  // `this`.
  const { onOpenUserGuide, onOpenSupportTicket } = helpdashboardPage;
  // Wraps a help action so that the screen is left first and the action runs after it. `onBack` is
  // thus called even if the action then achieves nothing.
  const leaveFor = (help: () => void) => (): void => {
    onBack();
    help();
  };
  // Both ways out of the settings, back and log out, just close the drawer here.
  const troubleshoot = (): void =>
    openDrawer(
      <SettingsRouter initialUrl="troubleshooting" onBack={closeDrawer} onLogout={closeDrawer} />,
    );
  const rows = [
    <NavListItem
      key="guide"
      title="User Guide"
      leftIcon={<HelpCenterOutlined color="primary" />}
      rightIcon={<OpenInNew />}
      onClick={leaveFor(onOpenUserGuide)}
    />,
    <NavListItem
      key="ticket"
      title="Support Ticket"
      leftIcon={<SupportOutlined color="primary" />}
      rightIcon={<OpenInNew />}
      onClick={leaveFor(onOpenSupportTicket)}
    />,
    <NavListItem
      key="troubleshooting"
      title="Troubleshooting"
      leftIcon={<TroubleshootOutlined color="primary" />}
      rightIcon={<ChevronRight />}
      onClick={troubleshoot}
    />,
  ];
  return (
    <>
      <Page fullScreen showFooter={false} ToolbarProps={{ title: 'Help', showBack: true, onBack }}>
        <NavList ariaLabel="Help menu" items={rows} />
      </Page>
      {Drawer}
    </>
  );
}
