/*
 * Previews of the tile grid with four sample tiles: plain, below a title, and with circular icons.
 * The `tiles` helper builds a new set for each preview and gives all four the same look.
 */
import DescriptionOutlined from '@mui/icons-material/DescriptionOutlined';
import FolderOutlined from '@mui/icons-material/FolderOutlined';
import QrCode from '@mui/icons-material/QrCode';
import WorkOutline from '@mui/icons-material/WorkOutlineOutlined';
import type { ReactElement } from 'react';
import type { Preview } from '../preview';
import { ModuleIcon, type ModuleIconProps } from './ModuleIcon';
import { ModuleIconGrid } from './ModuleIconGrid';

/**
 * `look` is spread last, so it wins over the props before it, even over the `disabled` of Assets.
 * The elements sit in an array, so React needs their keys.
 */
const tiles = (look: Partial<ModuleIconProps> = {}): ReactElement[] => [
  <ModuleIcon key="forms" title="Forms" icon={DescriptionOutlined} {...look} />,
  <ModuleIcon key="jobs" title="Jobs" icon={WorkOutline} {...look} />,
  <ModuleIcon key="assets" title="Assets" icon={QrCode} disabled {...look} />,
  <ModuleIcon key="resources" title="Resources" icon={FolderOutlined} {...look} />,
];

export default {
  title: 'UI/Module Icon Grid',
  previews: {
    Standard: () => <ModuleIconGrid moduleIcons={tiles()} />,
    WithTitle: () => (
      <ModuleIconGrid title={<h1>Module Icon Grid Title</h1>} moduleIcons={tiles()} />
    ),
    CircularIcons: () => <ModuleIconGrid moduleIcons={tiles({ iconBackground: 'circular' })} />,
  },
} satisfies Preview;
