/*
 * Preview of the help menu, filling the screen, without a back handler.
 */
import type { Preview } from '../preview';
import { HelpModule } from './HelpModule';

export default {
  title: 'Pages/Help',
  layout: 'fullscreen',
  previews: { Default: () => <HelpModule /> },
} satisfies Preview;
