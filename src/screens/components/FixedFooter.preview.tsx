/*
 * Shows the footer bar with one extra icon between its own two buttons, then with either of those
 * two left out.
 */
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import type { Preview } from '../preview';
import { FixedFooter } from './FixedFooter';
import { FooterIcon } from './FooterIcon';

/**
 * The icons travel as an array, so React wants a key on each.
 */
const icons = [
  <FooterIcon
    key="settings"
    title="Settings"
    icon={<SettingsOutlined />}
    onClick={() => alert('Go to settings')}
  />,
];

export default {
  title: 'UI/Fixed Footer',
  previews: {
    Default: () => <FixedFooter icons={icons} />,
    NoHome: () => <FixedFooter icons={icons} showHome={false} />,
    NoMenu: () => <FixedFooter icons={icons} showMenu={false} />,
  },
} satisfies Preview;
