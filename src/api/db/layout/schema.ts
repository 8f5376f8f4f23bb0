import { isMobile } from '../../../core/device-kind';
import type { Transaction } from '../../../platform/database/types';
import { modules } from '../modules';
import { quoteIdentifier } from '../rows/quote-identifier';

/** The tables of a new device, in the order in which they are made. An existing one stays as it is. */
const tables = {
  db_table: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, name TEXT, title TEXT, type INTEGER,
    schema TEXT`,
  lead_status: `
    id INTEGER PRIMARY KEY NOT NULL, dateModified INTEGER DEFAULT 0, percentage INTEGER DEFAULT 0,
    pipelineID INTEGER DEFAULT 0, companyID INTEGER, title TEXT`,
  offline_sync: `
    id INTEGER PRIMARY KEY NOT NULL, date INTEGER DEFAULT 0, companyID INTEGER, payload TEXT`,
  crm_settings: `
    id INTEGER PRIMARY KEY NOT NULL, defaultSalesDueDate TEXT, defaultQuoteExpiry TEXT,
    quoteTitle TEXT, quoteSummary TEXT, quoteTC TEXT, settings TEXT, variables TEXT,
    purchaseTerms TEXT`,
  compliance_list: `id INTEGER PRIMARY KEY NOT NULL, userID INTEGER, title TEXT, icon TEXT`,
  form: `
    id INTEGER PRIMARY KEY NOT NULL, dateModified INTEGER DEFAULT 0, companyID INTEGER,
    safetyFirst INTEGER, version CHAR, kiosk INTEGER, title CHAR, description CHAR,
    downloaded INTEGER, isWeb INTEGER`,
  form_access: `formID INTEGER NOT NULL, userID INTEGER NOT NULL`,
  form_list_data: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER NOT NULL, listID INTEGER NOT NULL,
    id1 INTEGER NOT NULL, id2 INTEGER NOT NULL, value CHAR`,
  form_file: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, formID INTEGER, file CHAR, md5 CHAR`,
  user: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, companyName CHAR, username CHAR,
    password CHAR, tradingName CHAR, countryCode CHAR, colourCode CHAR, securityKey CHAR,
    userVars CHAR, companyVars CHAR, flags INTEGER, crmFlags INTEGER, companyFlags INTEGER,
    timezone CHAR`,
  config: `key CHAR NOT NULL UNIQUE PRIMARY KEY, value CHAR`,
  user_form: `
    id INTEGER PRIMARY KEY NOT NULL, userID INTEGER NOT NULL, jobID INTEGER NOT NULL DEFAULT 0,
    timezone CHAR, status INTEGER NOT NULL DEFAULT 0, formID INTEGER NOT NULL, title CHAR,
    timestamp CHAR, description CHAR, latitude CHAR, longitude CHAR, dateCreated CHAR,
    timeCreated CHAR, location CHAR, version INTEGER DEFAULT 0, data TEXT,
    startTime INTEGER DEFAULT 0, syncSFID INTEGER DEFAULT 0, synced INTEGER DEFAULT 0,
    contentHash TEXT DEFAULT '', offlineSave INT DEFAULT 0, saveDate INT DEFAULT 0,
    toSubmit INT DEFAULT 0`,
  job: `
    id INTEGER PRIMARY KEY NOT NULL, jobID INTEGER, parentID INTEGER, salesAgent CHAR, value CHAR,
    displayValueInApp INTEGER, invoiceID INTEGER, invoiceNumber CHAR, invoiceAmount FLOAT,
    invoiceAmountPaid FLOAT, leadID INTEGER, dateModified INTEGER DEFAULT 0,
    crmid INTEGER DEFAULT 0, contactid INTEGER DEFAULT 0, crmlocationid INTEGER DEFAULT 0,
    orderNumber CHAR, jobNumber CHAR, companyID INTEGER, assignedTo INTEGER, title CHAR,
    description TEXT, jobType CHAR, forms CHAR, doneSafety INTEGER, webForms CHAR,
    safetyForms CHAR, safetyRule INTEGER, dueDate CHAR DEFAULT 0, status INTEGER DEFAULT 0,
    priority INTEGER DEFAULT 0, singleSubmission INTEGER DEFAULT 0, location CHAR,
    deliveryLocation CHAR, pickupSiteName CHAR, deliveryNotes CHAR, siteName CHAR,
    deliveryDate INTEGER DEFAULT 0, duration INTEGER, deliveryContact CHAR, deliveryPhone CHAR,
    syncd INTEGER DEFAULT 0, downloaded INTEGER DEFAULT 0, zone CHAR, zoneID INTEGER DEFAULT 0`,
  job_history: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, userID INTEGER, jobID INTEGER,
    externalID INTEGER, synced INTEGER, date INTEGER, status INTEGER, lat CHAR, lng CHAR,
    note CHAR`,
  job_time: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, userID INTEGER, jobID INTEGER,
    externalID INTEGER, synced INTEGER, startTime INTEGER, endTime INTEGER, type CHAR, note CHAR,
    startLat CHAR, startLng CHAR, endLat CHAR, endLng CHAR, extraValue1 CHAR, extraValue2`,
  job_type: `
    id INTEGER PRIMARY KEY NOT NULL, dateModified INTEGER DEFAULT 0, companyID INTEGER,
    jobTitle CHAR, name CHAR, description CHAR, color CHAR, forms CHAR, safetyRule INTEGER,
    duration INTEGER, priority INTEGER, invoice CHAR, recurring CHAR`,
  logs: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, userID INTEGER, date INTEGER, note CHAR,
    synced INTEGER`,
  resource_category: `id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, title CHAR`,
  resource_sub_category: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER, categoryID INTEGER, title CHAR`,
  timestamps: `
    id INTEGER PRIMARY KEY NOT NULL, userID INTEGER NOT NULL DEFAULT 0, type TEXT NOT NULL,
    time TEXT NOT NULL DEFAULT 0, companyID INTEGER NOT NULL DEFAULT 0`,
  resources: `
    id INTEGER PRIMARY KEY NOT NULL, companyID INTEGER NOT NULL DEFAULT 0, name TEXT,
    description TEXT, file TEXT, url TEXT, downloaded NOT NULL DEFAULT 0, subCategoryID TEXT,
    categoryID TEXT, crmID INTEGER NOT NULL DEFAULT 0, jobID INTEGER NOT NULL DEFAULT 0,
    dateModified INTEGER NOT NULL DEFAULT 0, required INTEGER NOT NULL DEFAULT 0`,
};

/** Makes what is missing, also the tables that modules bring along. */
export async function createSchema(tx: Transaction): Promise<void> {
  for (const [name, columns] of Object.entries(tables)) await createTable(tx, name, columns);
  if (isMobile.Android()) await createTable(tx, 'session', 'data TEXT');
  for (const module of Object.values(modules)) await module.populate?.(tx);
}

async function createTable(tx: Transaction, name: string, columns: string): Promise<void> {
  const declared = columns.split(',').map((column) => {
    const [columnName = '', ...rules] = column.trim().split(' ');
    return [quoteIdentifier(columnName), ...rules].join(' ');
  });
  await tx.run(`CREATE TABLE IF NOT EXISTS ${quoteIdentifier(name)} (${declared.join(', ')})`);
}
