import { myNS, quillavenState } from '../namespace';
import { setStorageRoot } from '../platform/storage-root';
import { defaultSession, defaultSettings, GLOBAL_VERSION } from '../shell/records';

/**
 * A device that has never run the app: storage of its own and every record with its defaults.
 * Call it before anything opens the database, once for each test file.
 */
export function freshDevice(): void {
  setStorageRoot(`test-${crypto.randomUUID()}`);
  Object.assign(myNS, {
    settings: defaultSettings(),
    session: defaultSession(),
    loginDetails: { company: '', username: '', password: '' },
    config: {
      SESSION_KEY: 'sid',
      app_version: '2025.02.11-15:30',
      server: '',
      nossl_server: '',
      version: GLOBAL_VERSION,
    },
  });
  quillavenState.offlineMode = false;
}
