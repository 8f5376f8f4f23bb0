/*
 * Turns short texts into lists of columns with a name and a type, one list for each table in the
 * object. The tag function reads each text while the object is being built; it can stand below its
 * first use because function declarations are hoisted. Types stay the plain words of the text,
 * such as integer, and are not SQL rules.
 */
import type { Column } from './table-layout';

/**
 * What the columns of a table have come to be. Migrations and repairs bring an existing table to
 * its layout; a new device starts with the tables of the schema, which hold the same columns.
 */
export const layouts = {
  user_form: columns`
    id integer, userID integer, jobID integer, timezone text, status integer, formID integer,
    title text, timestamp text, description text, latitude text, longitude text, dateCreated text,
    timeCreated text, location text, version integer, data text, startTime integer,
    syncSFID integer, synced integer, contentHash text, offlineSave integer, saveDate integer,
    toSubmit integer`,
  form: columns`
    id integer, dateModified integer, companyID integer, safetyFirst integer, version text,
    kiosk integer, title text, description text, downloaded integer, isWeb integer`,
  job: columns`
    id integer, jobID integer, parentID integer, invoiceID integer, invoiceNumber text,
    invoiceAmount float, invoiceAmountPaid float, value text, displayValueInApp integer,
    salesAgent text, dateModified integer, crmid integer, crmlocationid integer, zone text,
    zoneID integer, leadID integer, contactid integer, orderNumber text, jobNumber text,
    companyID integer, assignedTo integer, title text, description text, jobType text, forms text,
    doneSafety integer, safetyForms text, safetyRule text, webForms text, dueDate integer,
    status integer, priority integer, singleSubmission integer, location text,
    pickupSiteName text, deliveryLocation text, deliveryNotes text, siteName text,
    deliveryDate integer, deliveryContact text, deliveryPhone text, syncd integer,
    downloaded integer, duration integer`,
  job_time: columns`
    id integer, companyID integer, jobID integer, userID integer, externalID integer,
    synced integer, startTime integer, endTime integer, type text, note text, startLat text,
    startLng text, endLat text, endLng text, extraValue1 text, extraValue2 text`,
  user: columns`
    id integer, companyID integer, companyName text, username text, password text,
    tradingName text, countryCode text, colourCode text, securityKey text, userVars text,
    companyVars text, flags integer, crmFlags integer, companyFlags integer, timezone text`,
  resources: columns`
    id integer, companyID integer, name text, description text, file text, url text,
    downloaded integer, subCategoryID text, categoryID text, crmID integer, jobID integer,
    dateModified integer, required integer`,
  lead_status: columns`
    id integer, dateModified integer, companyID integer, percentage integer, pipelineID integer,
    title text`,
  pipeline: columns`id integer, companyID integer, title text`,
  crm_settings: columns`
    id integer, defaultSalesDueDate text, defaultQuoteExpiry text, quoteTitle text,
    quoteSummary text, quoteTC text, settings text, variables text, purchaseTerms text`,
};

/**
 * Covers just the tables listed above, so it is narrower than the type of the same name in
 * tables.ts: config and job_history, for instance, are not in it.
 */
export type Table = keyof typeof layouts;

/** Columns as a text lists them: `id integer, title text`. */
export function columns([text = '']: TemplateStringsArray): Column[] {
  // Only the first piece of the template is read, so a text with an inserted value would lose all
  // that follows the value. Each comma starts a new column: a trailing one would add a column with
  // an empty name. Trimming takes off the line breaks and indentation of the longer lists.
  return text.split(',').map((column) => {
    // Name and type must be one space apart: "id integer" gives id and integer, but with two
    // spaces the type would be empty. A name alone leaves the type undefined.
    const [name = '', type] = column.trim().split(' ');
    return { name, type };
  });
}
