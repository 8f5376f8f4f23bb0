/*
 * Shows the settings tile by itself, as one default preview.
 */
import type { Preview } from '../preview';
import { SettingsTrigger } from './SettingsTrigger';

export default {
  title: 'Dashboard/Settings Trigger',
  previews: { Default: () => <SettingsTrigger /> },
} satisfies Preview;
