import { isSetId } from '../core/values';
import { myNS, quillaven } from '../namespace';

const LOGO = 'app_logo';

/** Makes sure that the last company's logo is on the device; the sign-in screen shows it. */
export async function fetchCompanyLogo(): Promise<void> {
  const company = myNS.settings.lastCompanyID;
  if (!isSetId(company)) return;
  const { fetchByName, fetchDataByName } = quillaven.api.db.resources;
  const { file, url } = await fetchByName.promise(LOGO, company);
  if (file || url === undefined) return;
  const { id, name } = await fetchDataByName.promise(LOGO, company);
  quillaven.downloader.resource(id, name);
}
