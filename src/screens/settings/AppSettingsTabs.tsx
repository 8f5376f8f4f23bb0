/*
 * Lists the links to the settings pages, cut down to what the session, the worker's flags and
 * offline mode allow. A condition that fails leaves false in the array, and this is filtered out
 * before the rest become list items. Sign-in and offline mode are subscribed to, so a change in
 * either draws the list again, and the flag is then read afresh.
 */
import AttachMoneyOutlined from '@mui/icons-material/AttachMoneyOutlined';
import ChevronRight from '@mui/icons-material/ChevronRight';
import FormatListBulletedOutlined from '@mui/icons-material/FormatListBulletedOutlined';
import ImageOutlined from '@mui/icons-material/ImageOutlined';
import ReceiptLongOutlined from '@mui/icons-material/ReceiptLongOutlined';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import TroubleshootOutlined from '@mui/icons-material/TroubleshootOutlined';
import WorkOutline from '@mui/icons-material/WorkOutlineOutlined';
import type { SvgIconProps } from '@mui/material/SvgIcon';
import type { ComponentType, ReactElement } from 'react';
import { NavList, NavListItem } from '../components/NavList';
import { useFlags } from '../hooks/useFlags';
import { useOffline } from '../hooks/useOffline';
import { useNSStore } from '../stores/useNSStore';

interface AppSettingsTabItemProps {
  label: string;
  icon: ComponentType<SvgIconProps>;
  /**
   * Also the item's key in the list, so no two tabs may share one.
   */
  to: string;
}

const AppSettingsTabItem = ({ label, icon: Icon, to }: AppSettingsTabItemProps): ReactElement => (
  <NavListItem
    to={to}
    title={label}
    leftIcon={<Icon color="primary" sx={{ fontSize: 26 }} />}
    rightIcon={<ChevronRight />}
  />
);

/** The ways to the settings pages that are open to the worker. */
export function AppSettingsTabs(): ReactElement {
  const isLoggedIn = useNSStore((store) => store.isLoggedIn());
  const { has, userFlags } = useFlags();
  const { offline } = useOffline();
  // Signed out, the flag isn't asked for at all. Offline, the three account pages drop out even
  // for a worker who holds the flag.
  const editsAccounts = isLoggedIn && has(userFlags.PHONE_ACCOUNTS_EDITSETTINGS) && !offline;
  // Signed out this leaves General, Photos and Troubleshooting, 3 items. Signing in adds Jobs for
  // 4, and with editsAccounts true there are 7.
  const tabs: (AppSettingsTabItemProps | false)[] = [
    { label: 'General', icon: SettingsOutlined, to: './general' },
    { label: 'Photos', icon: ImageOutlined, to: './photos' },
    isLoggedIn && { label: 'Jobs', icon: WorkOutline, to: './jobs' },
    editsAccounts && { label: 'Invoices', icon: FormatListBulletedOutlined, to: './invoices' },
    editsAccounts && { label: 'Quotes', icon: AttachMoneyOutlined, to: './quotes' },
    editsAccounts && { label: 'Purchases', icon: ReceiptLongOutlined, to: './purchases' },
    { label: 'Troubleshooting', icon: TroubleshootOutlined, to: './troubleshooting' },
  ];
  return (
    <NavList
      ariaLabel="Settings Tabs"
      items={tabs
        .filter((tab) => tab !== false)
        .map((tab) => <AppSettingsTabItem key={tab.to} {...tab} />)}
    />
  );
}
