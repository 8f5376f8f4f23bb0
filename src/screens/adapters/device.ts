import { isOn } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import type { DeviceAdapter } from '../../ui/adapters/types';

export const device: DeviceAdapter = {
  /** Tells whether the app is off line now. */
  async toggleOffline() {
    quillavenState.offlineMode = !isOn(quillavenState.offlineMode);
    return quillavenState.offlineMode;
  },
  readOffline: async () => isOn(quillavenState.offlineMode),
  readVersion: async () => myNS.config.app_version,
};
