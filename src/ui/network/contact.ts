/*
 * Turns contacts into commands for the company server, and keeps a searchable copy of a client's
 * contacts for React components. `create` and `update` share `store`, which builds the payload,
 * sends it to `PATH` and puts the answer through `accepted`. In the hook, `fetch` must have run
 * before `filter` finds anything, because it puts the search index on each contact.
 */
import { useEffect, useState } from 'react';
import type { AdapterContact, ChangeReply, Id, SearchQuery } from '../adapters/types';
import { cleanDirtyProperties, searchIndex } from '../helpers/contact-names';
import { DbTableHelpers, type TableReply } from '../helpers/dbtable-helpers';
import { generateCustomFieldsPayload } from '../helpers/detail-rows';
import type { Fields } from '../host-page';
import { accepted, readRecord, sendCommand } from './answers';
import { searchText } from './lists';
import { clientRowAction } from './row-action';

const PATH = '/crm/client/';

/**
 * A client ID of 0 or an empty one becomes undefined, so it isn't passed on as a client's number.
 */
export const listRaw = (clientID?: Id, query?: SearchQuery): Promise<TableReply> =>
  DbTableHelpers.fetchJson({
    type: 'universal',
    post: 'crm_contact_list',
    data: { search: searchText(query), clientID: clientID || undefined },
  });

export const list = async (
  clientID?: Id,
  query?: SearchQuery,
): Promise<AdapterContact[] | undefined> =>
  (await listRaw(clientID, query)).payload as AdapterContact[] | undefined;

/** Nothing when the contact can't be had. */
export const read = (id: Id): Promise<AdapterContact | undefined> =>
  readRecord<AdapterContact>(`/api/rest/v2/crm/contact/${encodeURIComponent(id)}`).catch(
    () => undefined,
  );

/**
 * The result is a copy with the server's ID in place of any that the contact had; the contact
 * passed in stays as it was.
 */
export async function create(contact: AdapterContact, clientID?: Id): Promise<AdapterContact> {
  const { id } = await store(contact, clientID);
  return { ...contact, id: id as Id };
}

/**
 * Gives back the very object it was passed, not what the server has stored.
 */
export async function update(contact: AdapterContact, clientID?: Id): Promise<AdapterContact> {
  await store(contact, clientID);
  return contact;
}

const store = async (contact: AdapterContact, clientID?: Id): Promise<ChangeReply> =>
  accepted(await sendCommand(PATH, generateStoreContactPayload(contact, clientID)));

/** The server knows a stored contact by the `id` at the end. */
export function generateStoreContactPayload(contact: AdapterContact, clientID?: Id): Fields {
  // The server would take a false back as a name.
  const { firstName, lastName, title } = cleanDirtyProperties(contact);
  // The test turns away only rows whose value is an empty string; a value of 0 passes it.
  const detail = generateCustomFieldsPayload(contact, ({ value }) => value !== '');
  return {
    type: 'client/contact',
    post: 'edit',
    clientID,
    contact: [{ id: 0, firstName, lastName, title, detail }],
    id: contact.id || undefined,
    _ajax: 'true',
  };
}

export async function makePrimary(contact: AdapterContact, clientID?: Id): Promise<AdapterContact> {
  const command = { type: 'client/contact', post: 'makePrimary', clientID, id: contact.id };
  accepted(await sendCommand(PATH, { ...command, _ajax: 'true' }));
  return contact;
}

export const del = (contactIDs: readonly Id[] = [], clientID?: Id): Promise<ChangeReply> =>
  clientRowAction('crm_client_person_action', 'delete person', contactIDs, clientID);

/** A client's contacts, read once and searched on the device. */
export function useContacts(clientID?: Id): {
  fetch(): Promise<void>;
  filter(query: { search?: string }): void;
  data: AdapterContact[];
  isReady: boolean;
} {
  // `all` keeps what the server sent and `data` what is shown, so a new search starts from the
  // whole list and not from the last result.
  const [all, setAll] = useState<AdapterContact[]>([]);
  const [data, setData] = useState<AdapterContact[]>([]);
  const [isReady, setReady] = useState(false);

  async function fetch(): Promise<void> {
    // After a failure this stays false, while the contacts of an earlier read remain in `data`.
    setReady(false);
    try {
      const contacts = (await list(clientID)) ?? [];
      for (const contact of contacts) contact.searchIndex = searchIndex(contact);
      setAll(contacts);
      setData(contacts);
      setReady(true);
    } catch (error) {
      console.error(error);
    }
  }
  useEffect(() => void fetch(), []);

  function filter({ search }: { search?: string }): void {
    const wanted = search?.toLowerCase() ?? '';
    // Only the query is lowered here, so "Ann" looks for "ann". An empty query brings back each
    // contact that has an index, since a text includes the empty string.
    setData(all.filter((contact) => contact.searchIndex?.includes(wanted)));
  }

  return { fetch, filter, data, isReady };
}
