import { isSetId } from '../core/values';
import { myNS, quillaven } from '../namespace';

const LOGO = 'app_logo';

/** The logo of the company that last signed in, if it is on the device. */
export async function storedLogo(): Promise<File | undefined> {
  const company = myNS.settings.lastCompanyID;
  if (!isSetId(company)) return undefined;
  return (await quillaven.api.db.resources.fetchByName.promise(LOGO, company)).file;
}

/** Brings the logo onto the device, where the company has one. */
export async function fetchLogo(): Promise<File | undefined> {
  const company = myNS.settings.lastCompanyID;
  if (!isSetId(company)) return undefined;
  const { fetchDataByName } = quillaven.api.db.resources;
  const document = await fetchDataByName.promise(LOGO, company).catch(() => undefined);
  if (!document) return undefined;
  await new Promise<unknown>((arrived) =>
    quillaven.downloader.resource(document.id, document.name, arrived),
  );
  return storedLogo();
}
