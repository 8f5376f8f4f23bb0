/*
 * Asks the server for the documents of one owner and completes each with the titles of its
 * categories and whether its file is on the phone.
 */
import {
  promiseFetchCategories,
  promiseFetchSubCategories,
} from '../../api/db/resources/categories';
import { crmCommands, type DocumentOwner } from '../../api/network/catalogue/crm';
import { fileOf } from './download';
import type { DocumentRow } from './grouping';

/** What the server has of a client, a place or a job. */
export async function documentsOf(owner: DocumentOwner): Promise<DocumentRow[]> {
  const reply = await crmCommands.resources.promise('', owner, false);
  const [categories, subCategories] = await Promise.all([
    promiseFetchCategories(),
    promiseFetchSubCategories(),
  ]);
  // A reply without data gives an empty list. A category that isn't known gets an empty title, so
  // its documents are still listed.
  return Promise.all(
    Object.values(reply.data ?? []).map(async (document) => ({
      ...document,
      categoryID: document.category,
      downloaded: (await fileOf(document)) ? 1 : 0,
      categoryTitle: categories[`_${document.category}`]?.title ?? '',
      subcategoryTitle: subCategories[`_${document.subCategoryID}`]?.title ?? '',
    })),
  );
}
