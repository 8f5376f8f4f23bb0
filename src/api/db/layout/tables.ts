/*
 * Keeps each table's columns as SQL rules and derives the row types, column lists and empty values
 * from them. createSchema makes lacking tables straight from these rules, while existing tables
 * gain lacking columns through ownColumns, which keeps type and default but drops NOT NULL.
 * Opening only adds: a column removed here stays on a device until its table is remade. The kinds
 * of data listed after the tables tell fetchAgain which timestamp to reset when rows must come
 * anew.
 */
import type { SyncKey } from '../timestamp';

/**
 * In SQLite an INTEGER PRIMARY KEY stands for the row's own number, so an insert without an id
 * gets one: the first saved form becomes 1. When a table is remade, ownColumns puts its own id
 * rule with AUTOINCREMENT in place of this one.
 */
const ID = 'INTEGER PRIMARY KEY NOT NULL';

/**
 * The tables of the app's own, the only place that declares them. A column that is added here reaches
 * every device with its next start, and records of the server fill it by its name.
 */
export const tables = {
  db_table: {
    id: ID,
    companyID: 'INTEGER',
    name: 'TEXT',
    title: 'TEXT',
    type: 'INTEGER',
    schema: 'TEXT',
  },
  lead_status: {
    id: ID,
    dateModified: 'INTEGER DEFAULT 0',
    percentage: 'INTEGER DEFAULT 0',
    pipelineID: 'INTEGER DEFAULT 0',
    companyID: 'INTEGER',
    title: 'TEXT',
  },
  /** Deletions of saved forms that the server hasn't heard of. The payload is the worker's id. */
  offline_sync: {
    id: ID,
    date: 'INTEGER DEFAULT 0',
    companyID: 'INTEGER',
    payload: 'TEXT',
  },
  crm_settings: {
    id: ID,
    defaultSalesDueDate: 'TEXT',
    defaultQuoteExpiry: 'TEXT',
    quoteTitle: 'TEXT',
    quoteSummary: 'TEXT',
    quoteTC: 'TEXT',
    settings: 'TEXT',
    variables: 'TEXT',
    purchaseTerms: 'TEXT',
  },
  compliance_list: {
    id: ID,
    userID: 'INTEGER',
    title: 'TEXT',
    icon: 'TEXT',
  },
  form: {
    id: ID,
    dateModified: 'INTEGER DEFAULT 0',
    companyID: 'INTEGER',
    safetyFirst: 'INTEGER',
    version: 'CHAR',
    kiosk: 'INTEGER',
    title: 'CHAR',
    description: 'CHAR',
    downloaded: 'INTEGER',
    isWeb: 'INTEGER',
  },
  form_access: {
    formID: 'INTEGER NOT NULL',
    userID: 'INTEGER NOT NULL',
  },
  form_list_data: {
    id: ID,
    companyID: 'INTEGER NOT NULL',
    listID: 'INTEGER NOT NULL',
    id1: 'INTEGER NOT NULL',
    id2: 'INTEGER NOT NULL',
    value: 'CHAR',
  },
  form_file: {
    id: ID,
    companyID: 'INTEGER',
    formID: 'INTEGER',
    file: 'CHAR',
    md5: 'CHAR',
  },
  user: {
    id: ID,
    companyID: 'INTEGER',
    companyName: 'CHAR',
    username: 'CHAR',
    password: 'CHAR',
    tradingName: 'CHAR',
    countryCode: 'CHAR',
    colourCode: 'CHAR',
    securityKey: 'CHAR',
    userVars: 'CHAR',
    companyVars: 'CHAR',
    flags: 'INTEGER',
    crmFlags: 'INTEGER',
    companyFlags: 'INTEGER',
    timezone: 'CHAR',
  },
  config: {
    key: 'CHAR NOT NULL UNIQUE PRIMARY KEY',
    value: 'CHAR',
  },
  user_form: {
    id: ID,
    userID: 'INTEGER NOT NULL',
    jobID: 'INTEGER NOT NULL DEFAULT 0',
    timezone: 'CHAR',
    status: 'INTEGER NOT NULL DEFAULT 0',
    formID: 'INTEGER NOT NULL',
    title: 'CHAR',
    timestamp: 'CHAR',
    description: 'CHAR',
    latitude: 'CHAR',
    longitude: 'CHAR',
    dateCreated: 'CHAR',
    timeCreated: 'CHAR',
    location: 'CHAR',
    version: 'INTEGER DEFAULT 0',
    data: 'TEXT',
    startTime: 'INTEGER DEFAULT 0',
    syncSFID: 'INTEGER DEFAULT 0',
    synced: 'INTEGER DEFAULT 0',
    contentHash: "TEXT DEFAULT ''",
    offlineSave: 'INT DEFAULT 0',
    saveDate: 'INT DEFAULT 0',
    toSubmit: 'INT DEFAULT 0',
  },
  job: {
    id: ID,
    jobID: 'INTEGER',
    parentID: 'INTEGER',
    salesAgent: 'CHAR',
    value: 'CHAR',
    displayValueInApp: 'INTEGER',
    invoiceID: 'INTEGER',
    invoiceNumber: 'CHAR',
    invoiceAmount: 'FLOAT',
    invoiceAmountPaid: 'FLOAT',
    leadID: 'INTEGER',
    dateModified: 'INTEGER DEFAULT 0',
    crmid: 'INTEGER DEFAULT 0',
    contactid: 'INTEGER DEFAULT 0',
    crmlocationid: 'INTEGER DEFAULT 0',
    orderNumber: 'CHAR',
    jobNumber: 'CHAR',
    companyID: 'INTEGER',
    assignedTo: 'INTEGER',
    title: 'CHAR',
    description: 'TEXT',
    jobType: 'CHAR',
    forms: 'CHAR',
    doneSafety: 'INTEGER',
    webForms: 'CHAR',
    safetyForms: 'CHAR',
    safetyRule: 'INTEGER',
    dueDate: 'CHAR DEFAULT 0',
    status: 'INTEGER DEFAULT 0',
    priority: 'INTEGER DEFAULT 0',
    singleSubmission: 'INTEGER DEFAULT 0',
    location: 'CHAR',
    deliveryLocation: 'CHAR',
    pickupSiteName: 'CHAR',
    deliveryNotes: 'CHAR',
    siteName: 'CHAR',
    deliveryDate: 'INTEGER DEFAULT 0',
    duration: 'INTEGER',
    deliveryContact: 'CHAR',
    deliveryPhone: 'CHAR',
    syncd: 'INTEGER DEFAULT 0',
    downloaded: 'INTEGER DEFAULT 0',
    zone: 'CHAR',
    zoneID: 'INTEGER DEFAULT 0',
  },
  job_history: {
    id: ID,
    companyID: 'INTEGER',
    userID: 'INTEGER',
    jobID: 'INTEGER',
    externalID: 'INTEGER',
    synced: 'INTEGER',
    date: 'INTEGER',
    status: 'INTEGER',
    lat: 'CHAR',
    lng: 'CHAR',
    note: 'CHAR',
  },
  job_time: {
    id: ID,
    companyID: 'INTEGER',
    userID: 'INTEGER',
    jobID: 'INTEGER',
    externalID: 'INTEGER',
    synced: 'INTEGER',
    startTime: 'INTEGER',
    endTime: 'INTEGER',
    type: 'CHAR',
    note: 'CHAR',
    startLat: 'CHAR',
    startLng: 'CHAR',
    endLat: 'CHAR',
    endLng: 'CHAR',
    extraValue1: 'CHAR',
    extraValue2: '',
  },
  job_type: {
    id: ID,
    dateModified: 'INTEGER DEFAULT 0',
    companyID: 'INTEGER',
    jobTitle: 'CHAR',
    name: 'CHAR',
    description: 'CHAR',
    color: 'CHAR',
    forms: 'CHAR',
    safetyRule: 'INTEGER',
    duration: 'INTEGER',
    priority: 'INTEGER',
    invoice: 'CHAR',
    recurring: 'CHAR',
  },
  logs: {
    id: ID,
    companyID: 'INTEGER',
    userID: 'INTEGER',
    date: 'INTEGER',
    note: 'CHAR',
    synced: 'INTEGER',
  },
  resource_category: {
    id: ID,
    companyID: 'INTEGER',
    title: 'CHAR',
  },
  resource_sub_category: {
    id: ID,
    companyID: 'INTEGER',
    categoryID: 'INTEGER',
    title: 'CHAR',
  },
  timestamps: {
    id: ID,
    userID: 'INTEGER NOT NULL DEFAULT 0',
    type: 'TEXT NOT NULL',
    time: 'TEXT NOT NULL DEFAULT 0',
    companyID: 'INTEGER NOT NULL DEFAULT 0',
  },
  resources: {
    id: ID,
    companyID: 'INTEGER NOT NULL DEFAULT 0',
    name: 'TEXT',
    description: 'TEXT',
    file: 'TEXT',
    url: 'TEXT',
    downloaded: 'NOT NULL DEFAULT 0',
    subCategoryID: 'TEXT',
    categoryID: 'TEXT',
    crmID: 'INTEGER NOT NULL DEFAULT 0',
    jobID: 'INTEGER NOT NULL DEFAULT 0',
    dateModified: 'INTEGER NOT NULL DEFAULT 0',
    required: 'INTEGER NOT NULL DEFAULT 0',
  },
  pipeline: {
    id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
    companyID: 'INTEGER DEFAULT(0)',
    title: "TEXT DEFAULT ''",
  },
  /** On Android only. */
  session: {
    data: 'TEXT',
  },
} as const satisfies Record<string, Record<string, string>>;

/** With which kind of data the server sends the rows of a table. */
export const sentWith: Partial<Record<Table, SyncKey>> = {
  job: 'jobs',
  form: 'forms',
  form_access: 'forms',
  form_list_data: 'forms',
  resources: 'resources',
  resource_category: 'resource_cat',
  resource_sub_category: 'resource_cat',
  job_type: 'jobType',
  lead_status: 'leadStatus',
  pipeline: 'leadStatus',
  crm_settings: 'crm',
  compliance_list: 'compliance',
  db_table: 'tables',
};

/**
 * The names stay exact because the object is declared "as const", and "satisfies" checks its shape
 * without widening it. With plain strings as rules, ValueOf could no longer tell numbers from
 * texts.
 */
export type Table = keyof typeof tables;
/**
 * The intersection with string lets generic code use the names as strings, since keyof of an
 * unresolved type might also be a number or a symbol.
 */
export type ColumnOf<Name extends Table> = keyof (typeof tables)[Name] & string;

/**
 * Draws the line between number and text for the type checker as isText does at run time, so the
 * two must change together. INT also covers INTEGER, and NOT covers rules without a type, such as
 * "NOT NULL DEFAULT 0" for downloaded. An empty rule, as extraValue2 has, gives string.
 */
type ValueOf<Rules> = Rules extends `${'INT' | 'FLOAT' | 'NOT'}${string}` ? number : string;

/** A row with every column of its table. */
export type StoredRow<Name extends Table> = {
  /**
   * Takes off the readonly that "as const" put on the columns, so that code can fill in a row. For
   * form_access this gives a formID and a userID, both numbers.
   */
  -readonly [Column in ColumnOf<Name>]: ValueOf<(typeof tables)[Name][Column]>;
};

/** The names of a table's columns, in their order, but for these. */
export const columnNames = <Name extends Table>(
  table: Name,
  except: readonly ColumnOf<Name>[] = [],
): ColumnOf<Name>[] =>
  (Object.keys(tables[table]) as ColumnOf<Name>[]).filter((name) => !except.includes(name));

/**
 * Only the start of the rule counts, so a quoted default further on makes no text of a number
 * column. The lone $ matches the empty rule of extraValue2, which thereby counts as text.
 * ownColumns relies on this to choose between a quoted default and one in brackets.
 */
export const isText = (rules: string): boolean => /^(CHAR|TEXT|$)/.test(rules);

/** What a column holds where nobody has said anything: its default, else "" or 0. */
export function emptyValue(rules: string): string | number {
  // Reads the three spellings in use: DEFAULT 0, DEFAULT(0) and DEFAULT ''. A quoted default lands
  // in text, a number in number, and a rule without a default leaves both undefined. Only whole
  // numbers without a sign are understood: 1.5 would be read as 1.
  const [, text, number] = /DEFAULT ?\(?(?:'(.*)'|(\d+))/.exec(rules) ?? [];
  // A number wins whatever the column's type is: "TEXT NOT NULL DEFAULT 0" of timestamps gives 0,
  // which ownColumns then writes as '0' because the column is text. The comparison with undefined
  // keeps the found text apart from no match at all.
  if (number !== undefined) return Number(number);
  // For "TEXT DEFAULT ''" the quoted part is an empty text and is returned as it is. Without a
  // default the type decides: "CHAR" gives '' and "INTEGER" gives 0, never null.
  return text ?? (isText(rules) ? '' : 0);
}
