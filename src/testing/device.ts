import { myNS, quillavenState } from '../namespace';
import { setStorageRoot } from '../platform/storage-root';
import { defaultRecords } from '../records/shared-records';

/**
 * A device that has never run the app: storage of its own and every record with its defaults.
 * Call it before anything opens the database, once for each test file.
 */
export function freshDevice(): void {
  setStorageRoot(`test-${crypto.randomUUID()}`);
  Object.assign(myNS, defaultRecords());
  Object.assign(myNS.config, { server: '', nossl_server: '' });
  quillavenState.offlineMode = false;
}
