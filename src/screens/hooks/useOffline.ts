/*
 * Lets a screen read and switch offline mode. The mode itself lives in quillavenState, and an
 * event on window makes mounted screens read it again.
 */
import { useSyncExternalStore } from 'react';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { OFFLINE_MODE_SWITCHED, switchOfflineMode } from '../../shell/offline-mode';

/** The app's offline mode, whichever screen has set it. */
export function useOffline(): { offline: boolean; toggleOffline(): void } {
  const offline = useSyncExternalStore(onSwitch, () => isOn(quillavenState.offlineMode));
  return { offline, toggleOffline: () => switchOfflineMode(!offline) };
}

/**
 * Stands outside the hook so that its identity stays the same and React needn't subscribe again at
 * each drawing.
 */
function onSwitch(drawAgain: () => void): () => void {
  window.addEventListener(OFFLINE_MODE_SWITCHED, drawAgain);
  return () => window.removeEventListener(OFFLINE_MODE_SWITCHED, drawAgain);
}
