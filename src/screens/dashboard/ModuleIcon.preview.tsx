/*
 * Previews of the menu tile in its standard and circular looks, with default and chosen colours,
 * and with a badge. They share one set of props, and a tap shows an alert.
 */
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import type { Preview } from '../preview';
import { ModuleIcon } from './ModuleIcon';

const tile = { title: 'My Module', icon: SettingsOutlined, onClick: () => alert('Click') };

export default {
  title: 'UI/Module Icon',
  previews: {
    Standard: () => <ModuleIcon {...tile} />,
    StandardColored: () => <ModuleIcon {...tile} iconColor="success.dark" />,
    Circular: () => <ModuleIcon {...tile} iconBackground="circular" />,
    CircularColored: () => (
      <ModuleIcon
        {...tile}
        iconBackground="circular"
        iconColor="success.dark"
        iconBackgroundColor="bodyBackground.main"
      />
    ),
    // A number above zero, since 0 would draw no badge.
    Badge: () => <ModuleIcon {...tile} badge={7} />,
  },
} satisfies Preview;
