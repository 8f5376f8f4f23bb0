import type { Id } from '../../../core/values';
import { promiseExecuteQuery } from '../connection';
import { operation } from '../operation';
import { ownCompanyID } from '../own-company';
import { updateColumns } from '../rows/change-rows';
import { intake, tableIntake } from '../rows/intake';
import { promiseFetchCategories, promiseFetchSubCategories } from './categories';
import { type CompanyDocument, documentWith } from './document';
import { list } from './list';
import { placeFinder } from './place';

const take = tableIntake('resources', { categoryID: 0, subCategoryID: 0 });

/** The company's documents. Their files lie in the company's folder; this store only looks for them. */
export const resources = {
  /**
   * A document that the server sends again counts as not on the device until it is fetched anew. One
   * that doesn't say whether it is deleted stays.
   */
  update: intake((session, documents) =>
    take.all(
      session,
      documents.map((document) => ({ ...document, deleted: document.deleted || 0 })),
    ),
  ),

  setDownloaded: operation(
    (tx, id: Id, downloaded: boolean): Promise<void> =>
      updateColumns(tx, 'resources', { downloaded: downloaded ? 1 : 0 }, { id }),
  ),

  /** For a download that took its time: a document that has changed meanwhile has to come again. */
  fileArrived: operation(
    (tx, { id, dateModified }: CompanyDocument): Promise<void> =>
      updateColumns(tx, 'resources', { downloaded: 1 }, { id, dateModified }),
  ),

  /** Of every company. */
  clearDownloaded: operation(async (tx): Promise<void> => {
    await tx.run('UPDATE "resources" SET "downloaded" = 0');
  }),

  /** What every worker of the company is to have and this device still lacks. */
  missing: (): Promise<Pick<CompanyDocument, 'id' | 'name'>[]> =>
    promiseExecuteQuery(
      `SELECT "id", "name" FROM "resources" WHERE "companyID" = ? AND "required" <> 0
       AND "downloaded" IN (0, '0') AND "file" <> '' ORDER BY "id"`,
      [ownCompanyID()],
    ),

  fetchData: {
    /** An empty record when there is no such document. */
    promise: async (id: Id, companyID?: Id): Promise<Partial<CompanyDocument>> =>
      (await documentWith('id', id, companyID)) ?? {},
  },
  fetchDataByName: {
    async promise(name: string, companyID?: Id): Promise<CompanyDocument> {
      const document = await documentWith('name', name, companyID);
      return document ?? Promise.reject();
    },
  },

  fetch: placeFinder<Id>('id'),
  fetchByName: placeFinder<string>('name'),

  promiseFetchCategories,
  promiseFetchSubCategories,

  list,
};
