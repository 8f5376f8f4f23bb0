/*
 * Shows the two panes with a line of text in each and the left one active.
 */
import type { Preview } from '../preview';
import { TwoUpLayout } from './TwoUpLayout';

export default {
  title: 'App/Utility/TwoUpLayout',
  previews: {
    Default: () => (
      <TwoUpLayout rightActive={false} left="Left Hello world" right="Right Hello world" />
    ),
  },
} satisfies Preview;
