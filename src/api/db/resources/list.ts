/*
 * Lists the company's documents, narrowed by job, client and file type, with the titles of their
 * categories. The filter becomes SQL conditions with bound values; the categories are read by
 * separate queries and joined to the rows in memory. `list` offers the result as a promise or
 * through callbacks.
 */
import { type Id, isSetId } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import { callBack } from '../../base/callbacks';
import { promiseExecuteQuery } from '../connection';
import { transactionError } from '../error-report';
import { ownCompanyID } from '../own-company';
import { keyById } from '../rows/key-by-id';
import {
  type Category,
  promiseFetchCategories,
  promiseFetchSubCategories,
  type SubCategory,
} from './categories';
import { type CompanyDocument, SELECT } from './document';

export interface DocumentFilter {
  /** The server's id of a job: its documents, and with them those of the whole company. */
  jobID?: Id;
  /** Leaves the company's away. */
  onlyJob?: boolean;
  /** The job that this one belongs to; its documents count as the job's own. */
  parentID?: Id;
  /** A client's documents in place of those that belong to no client. */
  crmID?: Id;
}

/**
 * The titles are '' when the category or sub-category isn't found.
 */
export interface ListedDocument extends CompanyDocument {
  categoryTitle: string;
  subcategoryTitle: string;
}

interface DocumentList {
  categories: Record<string, Category>;
  subCategories: Record<string, SubCategory>;
  documents: Record<string, ListedDocument>;
}

/**
 * Job 0 marks documents of the whole company. An empty filter gives [0], `{ jobID: 71 }` gives [0,
 * 71], and `{ jobID: 71, onlyJob: true, parentID: 70 }` gives [71, 70].
 */
function jobsOf({ jobID, onlyJob, parentID }: DocumentFilter): Id[] {
  if (jobID === undefined) return [0];
  if (!onlyJob) return [0, jobID];
  return isSetId(parentID) ? [jobID, parentID] : [jobID];
}

async function filteredDocuments(
  fileTypes: readonly string[],
  filter: DocumentFilter,
): Promise<CompanyDocument[]> {
  const jobs = jobsOf(filter);
  // Each entry keeps its SQL beside its values. The query joins both in the same order, so an
  // entry needs exactly as many values as it has question marks. The array of marks in the
  // template turns into a list with commas, such as `?,?` for two jobs.
  const conditions: [sql: string, ...values: Parameter[]][] = [
    ['"companyID" = ?', ownCompanyID()],
    ['"crmID" = ?', filter.crmID || 0],
    [`"jobID" IN (${jobs.map(() => '?')})`, ...jobs],
  ];
  // Without types the condition is left out, as empty parentheses would not be valid SQL.
  if (fileTypes.length > 0) {
    // Finds the type anywhere in the path, whatever the case: 'PDF' matches 'docs/list.pdf'. The
    // parentheses below are needed because AND binds tighter than OR; without them a matching type
    // would get past the company condition.
    const holdsType = fileTypes.map(() => 'instr(lower("file"), lower(?))');
    conditions.push([`(${holdsType.join(' OR ')})`, ...fileTypes]);
  }
  return promiseExecuteQuery<CompanyDocument>(
    `${SELECT} WHERE ${conditions.map(([sql]) => sql).join(' AND ')} ORDER BY lower("name")`,
    conditions.flatMap(([, ...values]) => values),
  );
}

/** The documents whose file name holds one of the types; null takes every type. */
async function listDocuments(
  fileTypes: readonly string[] | null,
  filter: DocumentFilter = {},
): Promise<DocumentList> {
  // The three reads don't depend on each other; if one fails, the whole list fails.
  const [found, categories, subCategories] = await Promise.all([
    filteredDocuments(fileTypes ?? [], filter),
    promiseFetchCategories(),
    promiseFetchSubCategories(),
  ]);
  const documents = found.map((document) => {
    // 0, '0', '' and null all become -1, the id of the 'Unassigned' entry that the categories end
    // with.
    const categoryID = Number(document.categoryID) === 0 ? -1 : document.categoryID;
    const categoryTitle = categories[`_${categoryID}`]?.title ?? '';
    const subcategoryTitle = subCategories[`_${document.subCategoryID}`]?.title ?? '';
    return { ...document, categoryID, categoryTitle, subcategoryTitle };
  });
  // The rows come sorted by name, and the prefixed keys keep that order, which bare numbers would
  // not.
  return { categories, subCategories, documents: keyById(documents) };
}

export const list = {
  promise: listDocuments,
  // The filter has to be given here, if only as an empty object, since the callbacks follow it by
  // position.
  query(
    fileTypes: readonly string[] | null,
    filter: DocumentFilter,
    success: (
      categories: DocumentList['categories'],
      subCategories: DocumentList['subCategories'],
      documents: DocumentList['documents'],
    ) => void,
    error: (error: unknown) => void = transactionError,
  ): void {
    // The caller gets no promise; a failure of the listing goes to `error`.
    void callBack(
      listDocuments(fileTypes, filter),
      ({ categories, subCategories, documents }) => success(categories, subCategories, documents),
      error,
    );
  },
};
