import { useState } from 'react';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { switchOfflineMode } from '../offline-mode';

/** The app's offline mode, as it was when the screen was first shown or as the screen has set it. */
export function useOffline(): { offline: boolean; toggleOffline(): void } {
  const [offline, setOffline] = useState(() => isOn(quillavenState.offlineMode));
  return {
    offline,
    toggleOffline() {
      switchOfflineMode(!offline);
      setOffline(!offline);
    },
  };
}
