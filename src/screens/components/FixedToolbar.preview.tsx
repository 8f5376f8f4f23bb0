/*
 * Shows the toolbar with a title alone, and again with a button to go back.
 */
import type { Preview } from '../preview';
import { FixedToolbar } from './FixedToolbar';

export default {
  title: 'UI/Fixed Toolbar',
  previews: {
    Default: () => <FixedToolbar title="Hello, world" />,
    ShowBack: () => (
      <FixedToolbar title="Hello, world" showBack onBack={() => alert('Go back, bruv')} />
    ),
  },
} satisfies Preview;
