/*
 * Keeps a screen's contacts in step with the contact adapter and offers them whole and filtered.
 * An operation goes through `run`: the adapter is asked, a refusal ends it, and the second
 * function puts the answer into the list. A search of the whole company fills the same list with
 * entries of another shape, so it takes the place of the contacts listed before. The filter is
 * applied to whatever the list holds at the time, without asking the adapter again.
 */
import { useMemo, useState } from 'react';
import { cleanse, name } from '../../helpers/contact-names';
import { rowsOf } from '../../network/lists';
import type { AdapterContact, ContactSearchResult, Id, SearchQuery } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

/** A client or a contact that a search has found. */
interface ContactEntry {
  clientID?: Id;
  key: string;
  clientName: string;
  name: string | null;
  searchIndex?: string | null;
  hideClient: false;
  isClient: boolean;
}

/** The list has contacts, or after a search of the whole company its entries. */
type Listed = Omit<AdapterContact, 'searchIndex'> & Partial<ContactEntry>;

interface Contacts extends KeptList<Listed> {
  /** These three give back what the adapter gave; the list has it ready for a search. */
  create(contact: AdapterContact, clientID?: Id): Promise<AdapterContact>;
  update(contact: AdapterContact, clientID?: Id): Promise<AdapterContact>;
  makePrimary(contact: AdapterContact, clientID?: Id): Promise<AdapterContact>;
  read(id: Id): Promise<AdapterContact>;
  del(ids: readonly Id[], clientID?: Id): Promise<void>;
  list(clientID?: Id, query?: SearchQuery): Promise<AdapterContact[]>;
  /** Clients and contacts of the whole company. */
  listWithClients(query?: SearchQuery): Promise<ContactEntry[]>;
  filter(query: { search: string }): void;
  data: Listed[];
  /** What the filter leaves of them. */
  filteredData: Listed[];
}

export default function useContacts(): Contacts {
  const [{ search }, filter] = useState({ search: '' });
  const contacts = useRecords<'contact', Listed>('contact');
  const { records, run, listed, created, updated, placed, deleted } = contacts;
  // Computed anew only when the list or the search text changes, so other renders get the very
  // same array.
  const filteredData = useMemo(() => matching(records, search), [records, search]);

  return {
    reset: contacts.reset,
    set: contacts.set,
    create: (contact, clientID) =>
      run(
        (adapter) => adapter.create(contact, clientID),
        (stored) => {
          // An empty answer is passed on as it is, so that `created` throws and no row is added.
          // `deleted: false` comes last and wins over what the record brought along.
          created(stored && { ...cleanse(stored), deleted: false });
          return stored as AdapterContact;
        },
      ),
    read: (id) =>
      run(
        (adapter) => adapter.read(id),
        (stored) => {
          // Thrown before `placed`, so the list stays as it was.
          if (!stored) throw new Error("This contact couldn't be loaded.");
          const contact = cleanse(stored);
          placed(stored, contact);
          return contact;
        },
      ),
    // `deleted(ids)` is called at once but only builds the step that removes the rows. That step
    // runs after an answer without a refusal, so a failed deletion leaves the list alone.
    del: (ids, clientID) =>
      run((adapter) => offered(adapter, 'delete')(ids, clientID), deleted(ids)),
    update: (contact, clientID) =>
      run(
        (adapter) => adapter.update(contact, clientID),
        (stored) => {
          updated(stored && cleanse(stored));
          return stored as AdapterContact;
        },
      ),
    makePrimary: (contact, clientID) =>
      run((adapter) => adapter.makePrimary(contact, clientID), updated),
    list: (clientID, query = {}) =>
      run(
        (adapter) => adapter.list(clientID, query),
        (found) => listed(rowsOf(found).map(cleanse)),
      ),
    // The entries have no `id`, so a later `updated` or `deleted` passes over them.
    listWithClients: (query = {}) =>
      run(
        (adapter) => offered(adapter, 'listAny')(query),
        (results) => listed(results.flatMap(toEntry)),
      ),
    filter,
    data: records,
    filteredData,
    ready: contacts.ready,
  };
}

/**
 * Ignores case, and an empty search keeps every row. Without a `searchIndex` the names are joined:
 * "Ann" and no last name give "ann ", which "AN" finds.
 */
function matching(records: Listed[], search: string): Listed[] {
  const wanted = search.toLowerCase();
  return records.filter(({ searchIndex, firstName, lastName }) =>
    (searchIndex || `${firstName || ''} ${lastName || ''}`).toLowerCase().includes(wanted),
  );
}

/** Results without a text for an id are neither clients nor contacts. */
function toEntry(result: ContactSearchResult): ContactEntry | [] {
  // The empty array for an unusable result vanishes in `flatMap`. Id "c12" with `cID` 12 gets the
  // key "client-12", and id "34" gets "contact-34", so the prefix keeps the two kinds apart even
  // with equal numbers.
  const { id, cID, companyName, firstname, lastname } = result;
  if (typeof id !== 'string' || !id) return [];
  const isClient = id.startsWith('c');
  const fullName = name({ firstName: firstname, lastName: lastname });
  return {
    clientID: cID,
    key: isClient ? `client-${cID}` : `contact-${id}`,
    clientName: companyName,
    name: isClient ? companyName : fullName,
    searchIndex: isClient ? cleanse(result as AdapterContact).searchIndex : fullName,
    hideClient: false,
    isClient,
  };
}
