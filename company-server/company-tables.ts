/*
 * Presents the company's records and its own lookup tables in one common shape, so that sync can
 * treat them alike. `companyTables` builds the list of tables, and `rowOf` later turns an entry
 * into a row by the columns of its table. A `__data` column marks the company's own tables, and by
 * it `rowOf` knows to add the whole record as text.
 */
import type { Entry } from './entries.ts';
import type { SampleData } from './sample/index.ts';
import type { LookupTable } from './sample/lookup-tables.ts';

interface RecordTable {
  name: string;
  /**
   * Leads from a column's name to its kind, one of the three numbers below.
   */
  columns: Record<string, number>;
  /**
   * A function, because the list of tables is built once while each company brings its own data.
   */
  entries(data: SampleData): Entry[];
}

/**
 * These have to stand above `recordTables`. That list is built as the module loads, and `texts`
 * reads `TEXT` at that moment.
 */
const TEXT = 0;
const WHOLE = 1;
const DECIMAL = 2;

/** Clients, their contacts and places, and the accounts lists are tables like the company's own. */
const recordTables: RecordTable[] = [
  {
    name: 'crm_client',
    columns: {
      ...texts(
        'companyName status source clientType primaryAddress primaryContactName primaryContactPhone',
        'primaryContactEmail billingTerms latestNote iscustomer issupplier',
      ),
      primaryAddressID: WHOLE,
      primaryContact: WHOLE,
    },
    entries: (data) => data.clients,
  },
  {
    name: 'crm_client_contact',
    columns: { clientID: WHOLE, ...texts('name firstName lastName title cacheData note') },
    entries: (data) => data.contacts,
  },
  {
    name: 'crm_client_location',
    columns: {
      clientID: WHOLE,
      contactID: WHOLE,
      ...texts(
        'attentionTo siteName address1 address2 city state province postcode country',
        'email telephone notes cacheData',
      ),
      type: WHOLE,
    },
    entries: (data) => data.locations,
  },
  {
    name: 'crm_client_note',
    columns: { clientID: WHOLE, ...texts('note createdBy'), date: WHOLE },
    entries: (data) => data.notes,
  },
  {
    name: 'crm_invoice_item',
    columns: {
      ...texts(
        'name code description purchasePriceTaxType purchasePriceCode purchaseDescription',
        'salePriceCode salePriceTaxType',
      ),
      purchasePrice: DECIMAL,
      salePrice: DECIMAL,
      iPurchase: WHOLE,
      iSell: WHOLE,
    },
    entries: (data) => data.priceList,
  },
  {
    name: 'crm_invoice_tax',
    columns: { ...texts('name type taxName basetax'), taxRate: DECIMAL },
    entries: (data) => data.taxRates,
  },
  {
    name: 'crm_invoice_account',
    columns: texts('name code taxType type enablePayment'),
    entries: (data) => data.ledgerAccounts,
  },
];

/**
 * A function declaration, so it can be called further up. Each argument may hold several names
 * with single blanks between them: `texts('name code', 'type')` gives three text columns. A double
 * blank would add a column without a name.
 */
function texts(...names: string[]): Record<string, number> {
  return Object.fromEntries(names.flatMap((line) => line.split(' ')).map((name) => [name, TEXT]));
}

/** Every table of the company, with the number by which the device registers it. */
export function companyTables(data: SampleData): LookupTable[] {
  // The id follows from the position: the first table is 651, the fourth 654. A table put in
  // between would renumber those after it, so new ones belong at the end. `rows` is the data's own
  // array, not a copy, and sync also uses it to find the removed entries.
  const records = recordTables.map(({ name, columns, entries }, index) => ({
    id: 651 + index,
    name,
    title: name,
    type: '0',
    columns,
    rows: entries(data),
  }));
  // The extra column is added to a copy, and the stored table keeps its columns.
  const own = Object.values(data.lookupTables).map((table) => ({
    ...table,
    columns: { ...table.columns, __data: TEXT },
  }));
  return [...records, ...own];
}

/** Forms read a row's values out of its whole record, which goes along as text with every "/" escaped. */
export function withRecord({ deleted: _, ...row }: Entry): Entry {
  // A value of "3/4" is written as "3\/4", which JSON reads as the same text.
  return { ...row, __data: JSON.stringify(row).replaceAll('/', '\\/') };
}

/** A row as it goes out: the columns that every table has, then its own. */
export function rowOf({ columns }: LookupTable, entry: Entry, companyID: number): Entry {
  // Tables of records have no such column, so their entries are used as they are.
  const values = '__data' in columns ? withRecord(entry) : entry;
  // Only a missing or null value becomes empty text; 0 and false stay.
  const own = Object.keys(columns).map((name) => [name, values[name] ?? '']);
  // The table's own columns come last and win if one shares its name with a common column.
  return {
    id: entry.id,
    companyID,
    formID: 0,
    sfID: 0,
    dateCreated: entry.dateCreated ?? 0,
    dateModified: entry.dateModified ?? 0,
    ...Object.fromEntries(own),
  };
}
