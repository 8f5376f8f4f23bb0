/*
 * Reads the company's clients page by page and runs changes on many of them at once. `list` turns
 * the request into table parameters, fetches one page and flattens each row, with the company's
 * own details taken from the row's cached JSON. The bulk actions are all made by `listAction`,
 * differ in command and message, and leave the sending to `DbTableHelpers`.
 */
import type { Dayjs } from 'dayjs';
import type { Id } from '../adapters/types';
import { dateOf } from '../helpers/dates';
import { DbTableHelpers, type TableAction, type TableReply } from '../helpers/dbtable-helpers';
import type { Fields } from '../host-page';
import { fetchList, pageOf, rowsOf } from './lists';

interface ClientListRequest {
  currentPage?: number;
  pageSize?: number;
  params?: {
    extra?: { filters?: unknown[]; order?: unknown[]; searchContacts?: boolean };
    search?: { value?: string };
  };
}

/** A client as lists have it: flat, with a member for each detail of the company's own. */
interface ClientListRow extends Fields {
  dateCreated: Dayjs;
  dateModified: Dayjs;
  contactIdentifier: string;
}

interface ClientList {
  rows: ClientListRow[];
  rowCount: number;
  contactVariables: unknown[];
}

export async function list(request: ClientListRequest = {}): Promise<ClientList> {
  // A request without a page asks for page 0 with 20 rows.
  const { currentPage = 0, pageSize = 20, params = { extra: {} } } = request;
  const data = DbTableHelpers.convertJSON(params);
  const reply = await fetchList('crm_client', data, pageOf(currentPage, pageSize));
  return {
    rows: rowsOf(reply.data).map(listRow),
    rowCount: Number(reply.recordsFiltered),
    contactVariables: Array.isArray(reply.meta) ? reply.meta : [],
  };
}

/**
 * Taken over under their own names. One that the row lacks is still there, as undefined.
 */
const COPIED = [
  'id',
  'status',
  'contactID',
  'primaryContact',
  'clienttype',
  'primarycontactname',
  'companyname',
  'primarycontactphone',
  'primarycontactemail',
  'primaryaddress',
  'latestnote',
  'cachedata',
];

/**
 * The order decides clashes: a detail of the company's own takes the place of a copied member or
 * date with its name, but `contactIdentifier` comes last and can't be replaced. Row 4 with contact
 * 9 and primary contact 1 gets `4_9_1`.
 */
const listRow = (row: Fields): ClientListRow => ({
  ...Object.fromEntries(COPIED.map((member) => [member, row[member]])),
  dateCreated: dateOf(row.dateCreated),
  dateModified: dateOf(row.dateModified),
  ...ownDetails(row.cachedata),
  contactIdentifier: [row.id, row.contactID, row.primaryContact].join('_'),
});

/** These have columns already. */
const BUILT_IN = ['Mobile', 'Phone', 'Work Phone', 'Home Phone', 'Email'];

/**
 * A detail of type "Birthday" becomes a member `Birthday`, parsed if its datatype is "Date". Empty
 * entries and those without a type are skipped; of two with the same type the later one stays.
 */
const ownDetails = (cachedata: unknown): Fields =>
  Object.fromEntries(
    Object.values(parseCacheData(cachedata))
      .filter((detail) => detail?.type && !BUILT_IN.includes(detail.type))
      .map(({ type, datatype, value }) => [type, datatype === 'Date' ? dateOf(value) : value]),
  );

interface CachedDetail {
  type: string;
  datatype?: string;
  value?: unknown;
}

/**
 * `Object` turns null and undefined into an empty object, so the caller can walk the result
 * unchecked. Broken JSON counts as no details, which keeps one bad row from failing the whole
 * page.
 */
function parseCacheData(cachedata: unknown): Record<string, CachedDetail> {
  if (typeof cachedata !== 'string') return Object(cachedata);
  try {
    return Object(JSON.parse(cachedata));
  } catch {
    return {};
  }
}

type ActionOptions = Pick<
  TableAction,
  'onBefore' | 'onSuccess' | 'onError' | 'onFinally' | 'extraPayloadData'
>;

type ListAction = (ids: readonly Id[], options?: ActionOptions) => Promise<TableReply | undefined>;

/**
 * The count picks the noun: one id gives "Successfully merged 1 Contact", three give "Successfully
 * merged 3 Contacts".
 */
const listAction =
  (action: string, done: string, where = ''): ListAction =>
  (ids, options) =>
    DbTableHelpers.actionAsync({
      post: 'crm_client_action',
      action,
      ids,
      successMessage: `${done} ${ids.length} ${ids.length > 1 ? 'Contacts' : 'Contact'}${where}`,
      ...options,
    });

/** Changes to the chosen clients. The callbacks find the message of success on `this`. */
export const listActions = {
  makeActive: listAction('make active', 'Successfully activated'),
  makeInactive: listAction('make inactive', 'Successfully deactivated'),
  deleteContact: listAction('delete', 'Successfully deleted'),
  pushToAccounting: listAction('contactpush', 'Began push of', ' from accounting software'),
  pullFromAccounting: listAction('contactpull', 'Began pull of', ' from accounting software'),
  merge: listAction('merge', 'Successfully merged'),
};
