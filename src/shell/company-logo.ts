import { resources } from '../api/db/resources/resources';
import { isOn, isSetId } from '../core/values';
import { myNS, quillavenState } from '../namespace';

const LOGO = 'app_logo';

/** The logo of the company that last signed in, if it is on the device. */
export async function storedLogo(): Promise<File | undefined> {
  const company = myNS.settings.lastCompanyID;
  if (!isSetId(company)) return undefined;
  return (await resources.fetchByName.promise(LOGO, company)).file;
}

/** Brings the logo onto the device, where the company has one, before anything else that waits. */
export async function fetchLogo(): Promise<File | undefined> {
  const company = myNS.settings.lastCompanyID;
  if (!isSetId(company) || isOn(quillavenState.offlineMode)) return undefined;
  const document = await resources.fetchDataByName.promise(LOGO, company).catch(() => undefined);
  if (!document) return undefined;
  const { downloader } = await import('../api/background/downloader');
  downloader.resource(document.id, document.name);
  await downloader.forceDownloadFromQueue(`resource_${document.id}`, false);
  return storedLogo();
}
