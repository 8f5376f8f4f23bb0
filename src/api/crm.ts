import { type Id, isSetId } from '../core/values';
import { callBack, promiseOrCallbacks } from './base/callbacks';
import { type Client, client as clients } from './db/crm/client';
import type { ListedClient } from './db/crm/client-lists';
import { location as locations } from './db/crm/location';
import { missingClientTable } from './db/crm/table-names';
import { transactionError, withReport } from './db/error-report';

/** Whether the device has the company's clients; also told to one of two callbacks. */
async function exists(yes?: () => void, no?: (missingTable: string) => void): Promise<boolean> {
  const missing = await withReport(missingClientTable());
  if (missing) no?.(missing);
  else yes?.();
  return !missing;
}

const readClients = (allContacts?: unknown): Promise<ListedClient[]> =>
  allContacts === true ? clients.listContactsEx.promise() : clients.list.promise();

/** One row for each client with its primary contact, or, with `allContacts`, for every contact. */
function loadClientList(allContacts?: boolean): Promise<ListedClient[]>;
function loadClientList(done: (rows: ListedClient[]) => void, allContacts?: boolean): undefined;
function loadClientList(
  first?: boolean | ((rows: ListedClient[]) => void),
  allContacts?: boolean,
): Promise<ListedClient[]> | undefined {
  if (typeof first !== 'function') return readClients(first);
  void callBack(readClients(allContacts), first, transactionError);
}

/** Rejects without a reason when the contact has no e-mail address. */
async function getEmailFromContactIDPromise(contactID: Id): Promise<string> {
  const contact = await clients.contact.load.promise(contactID);
  const details = contact ? contact.cacheData : [];
  const email = details.find(({ type }) => type === 'Email');
  return email ? email.value : Promise.reject();
}

/** The company's clients, their contacts and their locations, as screens read them. */
export const crm = {
  exists,
  loadClient: promiseOrCallbacks(clients.load.promise, transactionError),
  /** The client's own row. Rejects without a reason when no client is named. */
  loadClientSimplePromise: async (clientID?: Id | null | false): Promise<Partial<Client>> =>
    isSetId(clientID) ? clients.load.simple(clientID) : Promise.reject(),
  loadContact: promiseOrCallbacks(clients.contact.load.promise),
  getEmailFromContactIDPromise,
  loadLocation: promiseOrCallbacks(locations.load.promise),
  loadClientLocations: promiseOrCallbacks(locations.fetchWithBillingName.promise),
  loadClientLocationList: promiseOrCallbacks(clients.listLocations.promise, transactionError),
  loadClientContactList: promiseOrCallbacks(() => clients.listContacts.promise(), transactionError),
  loadClientList,
};
