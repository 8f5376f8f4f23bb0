import type { Transaction } from '../../../platform/database/types';
import { companyTable, createTable, storedStatement } from '../layout/table-layout';

/** What the app itself reads and writes of the company's tables, by the ends of their names. */
const ownColumns: Record<string, Record<string, 'text' | 'integer'>> = {
  client: {
    companyName: 'text',
    status: 'text',
    source: 'text',
    clientType: 'text',
    billingTerms: 'text',
    primaryAddress: 'text',
    primaryAddressID: 'integer',
    primaryContact: 'integer',
    primaryContactName: 'text',
    primaryContactPhone: 'text',
    primaryContactEmail: 'text',
    latestNote: 'text',
    isCustomer: 'text',
    isSupplier: 'text',
  },
  client_contact: {
    clientID: 'integer',
    name: 'text',
    firstName: 'text',
    lastName: 'text',
    title: 'text',
    note: 'text',
    cacheData: 'text',
  },
  client_location: {
    clientID: 'integer',
    contactID: 'integer',
    type: 'integer',
    attentionTo: 'text',
    siteName: 'text',
    address1: 'text',
    address2: 'text',
    city: 'text',
    postcode: 'text',
    state: 'text',
    province: 'text',
    country: 'text',
    email: 'text',
    telephone: 'text',
    notes: 'text',
    cacheData: 'text',
  },
  client_note: {
    clientID: 'integer',
    note: 'text',
    date: 'integer',
    createdBy: 'text',
  },
};

/**
 * On a new phone people may add a client before the first synchronisation has brought the tables. It
 * finds them then, and gives them the company's own columns.
 */
export async function makeMissingTable(tx: Transaction, table: string): Promise<void> {
  const own = ownColumns[table.replace(/^\d+_crm_/, '')];
  if (!own || (await storedStatement(tx, table))) return;
  const columns = Object.entries(own).map(([name, type]) => ({ name, type }));
  await createTable(tx, table, companyTable(columns));
}
