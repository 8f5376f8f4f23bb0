import type { Id } from '../../../core/values';
import { promiseExecuteQuery, transaction } from '../connection';
import { withReport } from '../error-report';
import { procedure, sessionProcedure } from '../operation';
import { ownCompanyID } from '../own-company';
import type { ServerRecord } from '../rows/server-records';
import { billingAddress, list, listContacts, listContactsEx, listLocations } from './client-lists';
import { type Contact, contactColumns, load as loadContact } from './contact';
import { type ContactDetail, withDetails } from './contact-details';
import type { StoredAddress } from './location';
import { columnsOf, selectBy } from './sources';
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

async function loadRecord(clientID: Id): Promise<ClientRecord> {
  const contacts = selectBy('contact', 'clientID', contactColumns);
  const locations = selectBy('location', 'clientID', siteColumns);
  const details = selectBy('client', 'id', clientColumns);
  return transaction(async (tx) => ({
    contacts: (await tx.run<Contact>(contacts, [clientID])).map(withDetails),
    locations: (await tx.run<SiteRecord>(locations, [clientID])).map(withDetails),
    details: (await tx.run<Client>(details, [clientID]))[0] ?? {},
    notes: [],
  }));
}

/** The client alone; empty when the device hasn't got it. */
async function loadRow(clientID: Id): Promise<Partial<Client>> {
  const statement = selectBy('client', 'id', clientColumns);
  const [row = {}] = await withReport(promiseExecuteQuery<Partial<Client>>(statement, [clientID]));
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
