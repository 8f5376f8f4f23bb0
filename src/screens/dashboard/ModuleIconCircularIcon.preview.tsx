/*
 * Previews of the round icon frame on its own, without a tile: once with its default colours and
 * once with both colours given.
 */
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import type { Preview } from '../preview';
import { ModuleIconCircularIcon } from './ModuleIcon';

const icon = <SettingsOutlined />;

export default {
  title: 'UI/Module Icon Circular Icon',
  previews: {
    Default: () => <ModuleIconCircularIcon icon={icon} />,
    Colored: () => (
      <ModuleIconCircularIcon icon={icon} backgroundColor="success.light" color="success.dark" />
    ),
  },
} satisfies Preview;
