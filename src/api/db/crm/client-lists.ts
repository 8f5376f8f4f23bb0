import { promiseExecuteQuery } from '../connection';
import { transactionError } from '../error-report';
import { namedColumns } from '../named-columns';
import { procedure } from '../operation';
import { aliased } from './aliased';
import { type ContactDetail, withDetails } from './contact-details';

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
export interface ListedLocation extends ClientColumns {
  locationID: number;
  /** The client's primary contact. */
  contactID: number;
  address1: string;
  address2: string;
  city: string;
  postcode: string;
  state: string;
  country: string;
}

export const billingAddress = `"client"."primaryAddress" AS "billingAddress",
  "client"."primaryAddressID" AS "billingAddressID"`;
const clientColumns = `${namedColumns(['id', 'status', 'source', 'billingTerms'], 'client')},
  ${billingAddress}`;
const primaryAddress = namedColumns(['primaryAddress', 'primaryAddressID'], 'client');
const addressParts = ['address1', 'address2', 'city', 'postcode', 'state', 'country'];

const contactsWithClients = (): string =>
  `FROM ${aliased('contact')} JOIN ${aliased('client')} ON "client"."id" = "contact"."clientID"`;

/** One row for each client whose primary contact is on the device. */
export const list = procedure(async (): Promise<ListedClient[]> => {
  const rows = await promiseExecuteQuery<ListedClient>(
    `SELECT ${clientColumns}, ${primaryAddress}, ${namedColumns(['cacheData'], 'contact')},
       ifnull(nullif("client"."companyName", ''), "client"."primaryContactName") AS "companyName",
       ${namedColumns(['primaryContact', 'primaryContactName', 'latestNote'], 'client')},
       ${namedColumns(['primaryContactPhone', 'primaryContactEmail'], 'client')}
     FROM ${aliased('client')}
     JOIN ${aliased('contact')} ON "contact"."id" = "client"."primaryContact"
     ORDER BY "companyName" COLLATE NOCASE`,
  );
  return rows.map(withDetails);
});

/** One row for each contact, as if it were its client's primary one. */
export const listContactsEx = procedure(async (): Promise<ListedClient[]> => {
  const rows = await promiseExecuteQuery<ListedClient>(
    `SELECT ${clientColumns}, ${primaryAddress}, ${namedColumns(['latestNote'], 'client')},
       ifnull(nullif("client"."companyName", ''), "contact"."name") AS "companyName",
       "contact"."id" AS "primaryContact", "contact"."name" AS "primaryContactName",
       ${namedColumns(['cacheData'], 'contact')}
     ${contactsWithClients()} ORDER BY "companyName", "primaryContactName"`,
  );
  return rows.map((row) => withPhoneAndEmail(withDetails(row)));
});

const phoneTypes = ['Mobile', 'Phone', 'Work Phone', 'Home Phone'];

function withPhoneAndEmail(row: ListedClient): ListedClient {
  const phone = row.cacheData.find(({ type }) => phoneTypes.includes(type));
  const email = row.cacheData.find(({ type }) => type === 'Email');
  if (phone) row.primaryContactPhone = phone.value;
  if (email) row.primaryContactEmail = email.value;
  return row;
}

async function readContacts(parseDetails = true): Promise<ListedContact[]> {
  const rows = await promiseExecuteQuery<ListedContact>(
    `SELECT ${clientColumns}, ${primaryAddress}, ${namedColumns(['companyName'], 'client')},
       "contact"."id" AS "contactID", ${namedColumns(['name', 'cacheData'], 'contact')}
     ${contactsWithClients()} ORDER BY "client"."companyName", "contact"."name"`,
  );
  return rows.map(parseDetails ? withDetails : (row) => ({ ...row, cacheData: [] }));
}

export const listContacts = {
  /** One row for each contact. Where only names are wanted, the details may stay unread. */
  promise: readContacts,
  query(done: (contacts: ListedContact[]) => void, parseDetails?: boolean): void {
    readContacts(parseDetails).then(done, transactionError);
  },
};

/** One row for each location. */
export const listLocations = procedure(
  (): Promise<ListedLocation[]> =>
    promiseExecuteQuery(
      `SELECT ${clientColumns}, ${namedColumns(['companyName'], 'client')},
         "client"."primaryContact" AS "contactID", "location"."id" AS "locationID",
         "location"."id" AS "primaryAddressID", ${namedColumns(addressParts, 'location')},
         ${addressParts.map((name) => `"location"."${name}"`).join(` || ' ' || `)} AS "primaryAddress"
       FROM ${aliased('location')}
       JOIN ${aliased('client')} ON "client"."id" = "location"."clientID"
       ORDER BY "client"."companyName", "primaryAddress"`,
    ),
);
