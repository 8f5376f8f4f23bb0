/**
 * The tables in which people look things up: the company's own, and those that its accounting software
 * brings along. They keep their rows differently.
 */
import { tableDescriptions } from '../../api/db/table-descriptions';
import { lookupTables } from '../../api/lookup-tables';
import { companyCommands } from '../../api/network/catalogue/company';
import { listed } from '../types';
import { type FieldQuery, queryBuilder } from './query';
import { type DisplayItem, type LookupRecord, type LookupSettings, titleColumn } from './settings';

/** With the columns that are read beside the record. Those without any are listed whole, whatever is typed. */
const accounting = new Map<string | undefined, string[]>([
  ['xero_user', []],
  ['xero_employee', []],
  ['xero_account', ['AccountID', 'Name']],
  ['xero_contact', ['ContactID', 'Name']],
  ['xero_invoice', ['InvoiceID', 'InvoiceNumber']],
  ['xero_item', ['ItemID', 'Code']],
  ['quickbooks_customer', ['displayname']],
  ['quickbooks_item', ['name']],
  ['quickbooks_taxcode', ['name', 'totalrate']],
  ['quickbooks_taxrate', ['name', 'ratevalue']],
  ['myobessentials_account', ['AccountID', 'Name']],
  ['myobessentials_contact', ['ContactID', 'Name']],
  ['myobessentials_invoice', ['invoiceid', 'invoicenumber']],
  ['myobessentials_item', ['ItemID', 'ItemName']],
]);

/** The column that holds the whole record of a row as JSON text. */
export const getDataParse = ({ lookupTable }: LookupSettings): string =>
  accounting.has(lookupTable) ? 'Data' : '__data';

/** Adds what is read of each row, and the typed text that it has to hold. */
export function getQueryState(
  content: LookupSettings,
  query: FieldQuery,
  text: string,
): FieldQuery {
  const own = accounting.get(content.lookupTable);
  if (own?.length === 0) return query;
  const record = getDataParse(content);
  query.select.push('id', ...(own ?? shownColumns(content)), record);
  // The records come from a server that writes "/" this way.
  if (text) queryBuilder.addWhere(query, 'like', record, [text.replace('/', '\\/')]);
  return query;
}

const shownColumns = (content: LookupSettings): string[] =>
  content.lookupDisplay
    ? [titleColumn(content), ...listed(content.lookupDisplay.items).map(({ dbcol }) => dbcol)]
    : [];

export type LookupRow = Record<string, unknown>;

const ON_SERVER = '9';

/** Asks the device, or the server where the rows stay there. */
export async function dataFetchService(table: string, query: FieldQuery): Promise<LookupRow[]> {
  const [description] = await tableDescriptions.read({ name: table });
  if (String(description?.type) !== ON_SERVER) return lookupTables.fetch(table, query);
  const { item } = await companyCommands.browseLookupList(table, { ...query });
  // A group may come as a bare text.
  return listed(item as LookupRow[]).map((row) =>
    typeof row === 'object' ? row : { [String(query.group[0])]: row },
  );
}

export function recordOf(content: LookupSettings, row: LookupRow): LookupRecord {
  const record: unknown = JSON.parse(String(row[getDataParse(content)]));
  if (!record || typeof record !== 'object') throw new Error(`Row ${row.id} has no record`);
  return record as LookupRecord;
}

/** What stands below the title of a row. */
export interface Line {
  name: string;
  text: unknown;
}

export function linesOf(content: LookupSettings, record: LookupRecord): Line[] {
  const items = listed(content.lookupDisplay?.items);
  if (accounting.has(content.lookupTable)) return buildCustom(content, record, items);
  return items.map(({ name, dbcol }) => ({ name, text: record[dbcol] }));
}

export function buildCustom(
  { lookupTable }: LookupSettings,
  record: LookupRecord,
  items: readonly DisplayItem[],
): Line[] {
  if (lookupTable !== 'xero_item') {
    return items.map(({ name, dbcol }) => ({ name, text: deepest(record, dbcol) }));
  }
  const { Code, Name, Description } = record;
  return [
    { name: 'Code: ', text: Code },
    ...(Name ? [{ name: 'Name: ', text: Name }] : []),
    { name: 'Description: ', text: Description },
  ];
}

/** Goes along a path as far as there is something. */
function deepest(record: LookupRecord, path: string): unknown {
  const found = path.split('|').reduce<unknown>((value, key) => {
    const next = (value as LookupRecord | undefined)?.[key];
    return next == null || next === '' ? value : next;
  }, record);
  return typeof found === 'object' ? '' : found;
}
