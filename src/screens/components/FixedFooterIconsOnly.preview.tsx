import { quillavenState } from '../../namespace';
import type { Preview } from '../preview';
import { FixedFooterIconsOnly } from './FixedFooterIconsOnly';

export default {
  title: 'UI/Fixed Footer Icons Only',
  previews: {
    /** The page stays off line until its own switch is tapped, or until it loads anew. */
    Default() {
      quillavenState.offlineMode = true;
      return <FixedFooterIconsOnly showUpdates showHelp showOffline showOfflineText={false} />;
    },
  },
} satisfies Preview;
