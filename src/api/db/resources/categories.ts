import { promiseExecuteQuery } from '../connection';
import { columnNames } from '../layout/tables';
import { operation } from '../operation';
import { ownCompanyID } from '../own-company';
import { keyById } from '../rows/key-by-id';
import { copyServerRecords, type ServerRecords } from '../rows/server-records';

export interface Category {
  id: number;
  title: string;
}

export interface SubCategory extends Category {
  categoryID: number;
}

/** By title, and at the end where documents without a category go. */
export async function promiseFetchCategories(): Promise<Record<string, Category>> {
  const rows = await promiseExecuteQuery<Category>(
    `SELECT "id", "title" FROM "resource_category" WHERE "companyID" = ? ORDER BY lower("title")`,
    [ownCompanyID()],
  );
  return keyById([...rows, { id: -1, title: 'Unassigned' }]);
}

export async function promiseFetchSubCategories(): Promise<Record<string, SubCategory>> {
  const rows = await promiseExecuteQuery<SubCategory>(
    'SELECT "id", "categoryID", "title" FROM "resource_sub_category" WHERE "companyID" = ?',
    [ownCompanyID()],
  );
  return { ...keyById(rows), _0: { id: -1, categoryID: 0, title: '' } };
}

const categoryColumns = columnNames('resource_category');
const subCategoryColumns = columnNames('resource_sub_category');

/** The categories and sub-categories under which documents are found. */
export const resourcesCategory = {
  /** Takes the server's whole answer. A record that doesn't say it is kept takes its row away. */
  update: operation(
    async (tx, reply: { resource: ServerRecords; resourceCat: ServerRecords }): Promise<void> => {
      const { resource, resourceCat } = reply;
      await copyServerRecords(tx, 'resource_category', categoryColumns, resource);
      await copyServerRecords(tx, 'resource_sub_category', subCategoryColumns, resourceCat);
    },
  ),
};
