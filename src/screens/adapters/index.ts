import { hostPage } from '../../ui/host-page';
import { appSettings } from './app-settings';
import { authentication } from './authentication';
import { device } from './device';

/** Registers the records that the app itself keeps for the newer screens. Others' entries stay. */
export function instantiateAppAdapters(): void {
  if (typeof hostPage.qlv !== 'object' || !hostPage.qlv) hostPage.qlv = {};
  const { qlv } = hostPage;
  qlv.adapters = {
    ...qlv.adapters,
    authentication: { app: authentication },
    appSettings: { app: appSettings },
    device: { app: device },
  };
}
