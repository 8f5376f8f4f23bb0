import type { Id } from '../../../core/values';
import type { Transaction } from '../../../platform/database/types';
import { transaction } from '../connection';
import { withReport } from '../error-report';
import { storedStatement } from '../layout/table-layout';
import { procedure, sessionProcedure } from '../operation';
import { ownCompanyID } from '../own-company';
import type { Selection } from '../rows/read-many';
import type { ServerRecord } from '../rows/server-records';
import { billingAddress, list, listContacts, listContactsEx, listLocations } from './client-lists';
import { type Contact, contactColumns, load as loadContact } from './contact';
import { type ContactDetail, withDetails } from './contact-details';
import type { StoredAddress } from './location';
import { columnsOf, type Source, selectBy } from './sources';
import { tableNames } from './table-names';
import { emptyTexts, replaceRow, updateRow } from './write-row';

export interface Client {
  id: number;
  /** May be empty when the client is a person. */
  companyName: string;
  /** Several are separated by commas, the main one first; types too. */
  status: string;
  source: string;
  clientType: string;
  /** When invoices are due: "On Completion", "14 Days" and others. */
  billingTerms: string;
  primaryAddress: string;
  /** The location at that address. */
  primaryAddressID: number;
  /** The same under another name. */
  billingAddress: string;
  billingAddressID: number;
  primaryContact: number;
  primaryContactName: string;
  primaryContactPhone: string;
  primaryContactEmail: string;
  latestNote: string;
}

/** A person without a company goes by their own name. */
export const clientName = ({ companyName, primaryContactName }: Partial<Client>): string =>
  companyName || primaryContactName || '';

export interface SiteRecord extends StoredAddress {
  id: number;
  contactID: number;
  dateCreated: number;
  dateModified: number;
  attentionTo: string;
  /** A sum: 1 billing, 2 shipping. */
  type: number | string;
  email: string;
  siteName: string;
  province: string;
  telephone: string;
  notes: string;
  cacheData: ContactDetail[];
}

/** All that the device knows of a client. */
export interface ClientRecord {
  /** Empty when the device hasn't got the client. */
  details: Partial<Client>;
  contacts: Contact[];
  locations: SiteRecord[];
  /** Notes are asked of the server. */
  notes: [];
}

const clientColumns = {
  ...columnsOf('client', 'id companyName status source clientType billingTerms latestNote'),
  ...columnsOf('client', 'primaryAddress primaryAddressID primaryContact primaryContactName'),
  ...columnsOf('client', 'primaryContactPhone primaryContactEmail'),
  ...billingAddress,
};
const siteColumns = columnsOf(
  'location',
  `id contactID dateCreated dateModified attentionTo type email siteName address1 address2 city
   postcode state province country telephone notes cacheData`,
);

/**
 * Reads the rows in which one column has the value. A new phone gets the company's tables one after
 * another: one that is still to come has no rows yet.
 */
function rowsBy<R>(
  source: Source,
  column: string,
  columns: Selection,
  value: Id,
): (tx: Transaction) => Promise<R[]> {
  const table = tableNames[source]();
  const statement = selectBy(source, column, columns);
  return async (tx) => ((await storedStatement(tx, table)) ? tx.run<R>(statement, [value]) : []);
}

const rowOf = (clientID: Id): ((tx: Transaction) => Promise<Partial<Client>[]>) =>
  rowsBy('client', 'id', clientColumns, clientID);

async function loadRecord(clientID: Id): Promise<ClientRecord> {
  const contacts = rowsBy<Contact>('contact', 'clientID', contactColumns, clientID);
  const locations = rowsBy<SiteRecord>('location', 'clientID', siteColumns, clientID);
  const details = rowOf(clientID);
  return transaction(async (tx) => ({
    contacts: (await contacts(tx)).map(withDetails),
    locations: (await locations(tx)).map(withDetails),
    details: (await details(tx))[0] ?? {},
    notes: [],
  }));
}

/** The client alone; empty when the device hasn't got it. */
async function loadRow(clientID: Id): Promise<Partial<Client>> {
  const [row = {}] = await withReport(transaction(rowOf(clientID)));
  return row;
}

const texts = emptyTexts(`companyName status source primaryAddress primaryContactName
  primaryContactPhone primaryContactEmail clientType billingTerms latestNote`);

/** Replaces the whole client. */
const edit = sessionProcedure((session, clientID: Id, data: ServerRecord): Promise<void> => {
  const kind = { isCustomer: '1', isSupplier: '0' };
  const defaults = { id: clientID, ...texts, primaryContact: 0, primaryAddressID: 0, ...kind };
  return replaceRow(tableNames.client.for(session), defaults, data, {
    companyID: ownCompanyID.for(session),
  });
});

export const client = {
  tableName: tableNames.client,
  load: { ...procedure(loadRecord), simple: loadRow },
  list,
  listContacts,
  listContactsEx,
  listLocations,
  contact: { load: loadContact },
  edit,
  /** Takes `companyname` and `latestnote`. */
  update: sessionProcedure(
    (session, clientID: Id, data: ServerRecord): Promise<void> =>
      updateRow(tableNames.client.for(session), clientID, ['companyname', 'latestnote'], data),
  ),
};
