/** Documents under their categories, in the order in which people see them. */
import type { ListedDocument } from '../../api/db/resources/list';
import { isSetId } from '../../core/values';

export interface DocumentRow extends ListedDocument {
  canPrint?: boolean;
}

interface Group<Entry> {
  title: string;
  entries: Record<string, Entry>;
}

/** By category, then by sub-category. */
export type GroupedDocuments = Record<string, Group<Group<DocumentRow>>>;

export function grouped(documents: readonly DocumentRow[]): GroupedDocuments {
  const list: GroupedDocuments = {};
  for (const document of documents) {
    // A job's own documents need no headings.
    if (document.jobID === undefined || isSetId(document.jobID)) {
      Object.assign(document, { categoryID: 0, categoryTitle: '' });
    }
    const { id, categoryID, categoryTitle, subCategoryID, subcategoryTitle } = document;
    const category = groupIn(list, `_${categoryID}`, categoryTitle);
    const part = groupIn(category.entries, String(subCategoryID), subcategoryTitle);
    part.entries[`_${id}`] = document;
  }
  return list;
}

function groupIn<Entry>(
  groups: Record<string, Group<Entry>>,
  key: string,
  title: string,
): Group<Entry> {
  groups[key] ??= { title, entries: {} };
  return groups[key];
}

const UNASSIGNED = '_-1';

/** What has no category comes first, the others by their titles. */
export function inOrder(list: GroupedDocuments): GroupedDocuments {
  const { [UNASSIGNED]: unassigned, ...others } = list;
  const sorted = Object.entries(others).sort(([, one], [, other]) =>
    one.title.toLowerCase() < other.title.toLowerCase() ? -1 : 1,
  );
  return { ...(unassigned && { [UNASSIGNED]: unassigned }), ...Object.fromEntries(sorted) };
}

/** Pictures that the app itself shows: above forms, on reports, at the sign-in. */
const OWN_PICTURES = ['logo.jpg', 'logo', 'appform_icon', 'app_logo', 'logo.png'];

export const isForPeople = ({ name }: DocumentRow): boolean =>
  !OWN_PICTURES.includes(name.toLowerCase());
