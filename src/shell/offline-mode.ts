import { quillavenState } from '../namespace';

export const OFFLINE_MODE_SWITCHED = 'offlineMode.switched';

/** Off line nobody hears from the company server any more, so whoever waits for it is told. */
export function switchOfflineMode(offline: boolean): void {
  quillavenState.offlineMode = offline;
  window.dispatchEvent(new Event(OFFLINE_MODE_SWITCHED));
}
