/*
 * Flips or reads the shared offline flag and reads the app's version, as promises.
 */
import { isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import { switchOfflineMode } from '../../shell/offline-mode';
import type { DeviceAdapter } from '../../ui/adapters/types';

export const device: DeviceAdapter = {
  /** Tells whether the app is off line now. */
  async toggleOffline() {
    switchOfflineMode(!isOn(quillavenState.offlineMode));
    // Read afresh, so the answer is the state after the switch.
    return device.readOffline();
  },
  readOffline: async () => isOn(quillavenState.offlineMode),
  readVersion: async () => myNS.config.app_version,
};
