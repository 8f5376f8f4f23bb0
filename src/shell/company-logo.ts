import { isSetId } from '../core/values';
import { myNS, quillaven } from '../namespace';

const LOGO = 'app_logo';

/** Makes sure that the last company's logo is on the device; the sign-in screen shows it. */
export function fetchCompanyLogo(): void {
  const company = myNS.settings.lastCompanyID;
  const { resources } = quillaven.api.db;
  if (!isSetId(company) || !resources) return;
  const download = async (): Promise<void> => {
    const logo = await resources.fetchDataByName.promise(LOGO, company).catch(() => undefined);
    if (logo) quillaven.downloader?.resource(logo.id, logo.name);
  };
  resources.fetchByName.query(LOGO, () => {}, download, company);
}
