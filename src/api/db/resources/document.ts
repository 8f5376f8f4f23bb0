import { type Id, isSetId } from '../../../core/values';
import { promiseExecuteQuery } from '../connection';
import { ownCompanyID } from '../own-company';

/** A file that the office gives to its workers: a manual, a price list, the company's logo. */
export interface CompanyDocument {
  id: number;
  name: string;
  categoryID: Id;
  subCategoryID: Id;
  description: string;
  /** Its path on the server. */
  file: string;
  url: string;
  /** 0 until the file is on the device. */
  downloaded: number;
  crmID: number;
  jobID: number;
  dateModified: number;
}

export const SELECT = `SELECT "id", "name", "categoryID", "subCategoryID", "description", "file", "url",
  "downloaded", "crmID", "jobID", "dateModified" FROM "resources"`;

/** The name under which the company's folder on the device holds the file. */
export const fileNameOf = ({ file }: Pick<CompanyDocument, 'file'>): string =>
  file.slice(file.lastIndexOf('/') + 1);

export const companyOf = (companyID?: Id): Id => (isSetId(companyID) ? companyID : ownCompanyID());

export async function documentWith(
  column: 'id' | 'name',
  value: Id,
  companyID?: Id,
): Promise<CompanyDocument | undefined> {
  const [found] = await promiseExecuteQuery<CompanyDocument>(
    `${SELECT} WHERE "${column}" = ? AND "companyID" = ?`,
    [value, companyOf(companyID)],
  );
  return found;
}
