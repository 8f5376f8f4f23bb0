import { callBack } from '../../base/callbacks';
import { transactionError } from '../error-report';
import { procedure } from '../operation';
import { readMany } from '../rows/read-many';
import { type ContactDetail, withDetails } from './contact-details';
import type { StoredAddress } from './location';
import { aliased, columnsOf } from './sources';

/** What every list tells of a client. Invoices go to the billing address. */
interface ClientColumns {
  /** The client's. */
  id: number;
  companyName: string;
  status: string;
  source: string;
  billingTerms: string;
  primaryAddress: string;
  /** The location at that address. */
  primaryAddressID: number;
  billingAddress: string;
  billingAddressID: number;
}

/** A client with one of its contacts. Where it has no company name, the contact's stands there. */
export interface ListedClient extends ClientColumns {
  primaryContact: number;
  primaryContactName: string;
  primaryContactPhone?: string;
  primaryContactEmail?: string;
  latestNote: string;
  cacheData: ContactDetail[];
}

export interface ListedContact extends ClientColumns {
  contactID: number;
  name: string;
  cacheData: ContactDetail[];
}

/** Here the primary address is the location's, in one line. */
interface ListedLocation extends ClientColumns, StoredAddress {
  locationID: number;
  /** The client's primary contact. */
  contactID: number;
}

export const billingAddress = {
  billingAddress: '"client"."primaryAddress"',
  billingAddressID: '"client"."primaryAddressID"',
};
const ofClient = { ...columnsOf('client', 'id status source billingTerms'), ...billingAddress };
const primaryAddress = columnsOf('client', 'primaryAddress primaryAddressID');

const contactsWithClients = (): string =>
  `${aliased('contact')} JOIN ${aliased('client')} ON "client"."id" = "contact"."clientID"`;

/** One row for each client whose primary contact is on the device. */
export const list = procedure(async (): Promise<ListedClient[]> => {
  const rows = await readMany<ListedClient>(
    {
      ...ofClient,
      ...primaryAddress,
      ...columnsOf('client', 'primaryContact primaryContactName primaryContactPhone'),
      ...columnsOf('client', 'primaryContactEmail latestNote'),
      ...columnsOf('contact', 'cacheData'),
      companyName: nameOr('"client"."primaryContactName"'),
    },
    `${aliased('client')} JOIN ${aliased('contact')}
       ON "contact"."id" = "client"."primaryContact"`,
    '"companyName" COLLATE NOCASE',
  );
  return rows.map(withDetails);
});

/** One row for each contact, as if it were its client's primary one. */
export const listContactsEx = procedure(async (): Promise<ListedClient[]> => {
  const rows = await readMany<ListedClient>(
    {
      ...ofClient,
      ...primaryAddress,
      ...columnsOf('client', 'latestNote'),
      ...columnsOf('contact', 'cacheData'),
      companyName: nameOr('"contact"."name"'),
      primaryContact: '"contact"."id"',
      primaryContactName: '"contact"."name"',
    },
    contactsWithClients(),
    '"companyName", "primaryContactName"',
  );
  return rows.map((row) => withPhoneAndEmail(withDetails(row)));
});

/** What stands for the company name of a client that has none. */
const nameOr = (other: string): string => `ifnull(nullif("client"."companyName", ''), ${other})`;

const phoneTypes = ['Mobile', 'Phone', 'Work Phone', 'Home Phone'];

function withPhoneAndEmail(row: ListedClient): ListedClient {
  const phone = row.cacheData.find(({ type }) => phoneTypes.includes(type));
  const email = row.cacheData.find(({ type }) => type === 'Email');
  if (phone) row.primaryContactPhone = phone.value;
  if (email) row.primaryContactEmail = email.value;
  return row;
}

async function readContacts(parseDetails = true): Promise<ListedContact[]> {
  const rows = await readMany<ListedContact>(
    {
      ...ofClient,
      ...primaryAddress,
      ...columnsOf('client', 'companyName'),
      ...columnsOf('contact', 'name cacheData'),
      contactID: '"contact"."id"',
    },
    contactsWithClients(),
    '"companyName", "name"',
  );
  return rows.map(parseDetails ? withDetails : (row) => ({ ...row, cacheData: [] }));
}

export const listContacts = {
  /** One row for each contact. Where only names are wanted, the details may stay unread. */
  promise: readContacts,
  query(done: (contacts: ListedContact[]) => void, parseDetails?: boolean): void {
    void callBack(readContacts(parseDetails), done, transactionError);
  },
};

const address = columnsOf('location', 'address1 address2 city postcode state country');

/** One row for each location. */
export const listLocations = procedure(
  (): Promise<ListedLocation[]> =>
    readMany(
      {
        ...ofClient,
        ...columnsOf('client', 'companyName'),
        ...address,
        contactID: '"client"."primaryContact"',
        locationID: '"location"."id"',
        primaryAddressID: '"location"."id"',
        primaryAddress: Object.values(address).join(` || ' ' || `),
      },
      `${aliased('location')} JOIN ${aliased('client')}
         ON "client"."id" = "location"."clientID"`,
      '"companyName", "primaryAddress"',
    ),
);
