import { type Id, isSetId } from '../../../core/values';
import { promiseExecuteQuery } from '../connection';
import { columnNames, type StoredRow } from '../layout/tables';
import { ownCompanyID } from '../own-company';
import { namedColumns } from '../rows/named-columns';

type Row = StoredRow<'resources'>;

/** A file that the office gives to its workers: a manual, a price list, the company's logo. */
export interface CompanyDocument
  extends Omit<Row, 'companyID' | 'required' | 'categoryID' | 'subCategoryID'> {
  categoryID: Id;
  subCategoryID: Id;
  /** Its path on the server. */
  file: string;
  /** 0 until the file is on the device. */
  downloaded: number;
}

const columns = namedColumns(columnNames('resources', ['companyID', 'required']));

export const SELECT = `SELECT ${columns} FROM "resources"`;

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
