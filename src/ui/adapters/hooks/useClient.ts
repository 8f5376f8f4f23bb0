/*
 * Reads and changes clients through the adapter and keeps those it has met in a list. Each
 * operation hands its reply to a second function that brings the list up to date, so a failed
 * operation leaves the list as it was. What goes into the list may be tidied first.
 */
import { useState } from 'react';
import { cleanse } from '../../helpers/client-helpers';
import type { AdapterClientDef, AdapterContact, Id } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

interface Clients extends KeptList<AdapterClientDef> {
  create(client: AdapterClientDef): Promise<AdapterClientDef>;
  /** As the server has it; the list keeps a tidied copy. */
  read(id: Id): Promise<AdapterClientDef>;
  update(client: AdapterClientDef): Promise<AdapterClientDef>;
  del(ids: readonly Id[]): Promise<void>;
  list(): Promise<AdapterClientDef[]>;
  filter(query: { search: string }): void;
  data: AdapterClientDef[];
}

/** The clients that this screen has asked for. */
export default function useClient(): Clients {
  const [, filter] = useState({ search: '' });
  const { records, ready, set, reset, run, listed, created, updated, placed, deleted } =
    useRecords('client');
  return {
    reset,
    set,
    create: (client) => run((adapter) => adapter.create(client), created),
    read: (id) =>
      run(
        (adapter) => adapter.read(id),
        (stored) => {
          // Thrown before `placed`, so an empty reply never gets into the list.
          if (!stored) throw new Error("This client couldn't be loaded.");
          placed(cleanse(stored));
          return stored;
        },
      ),
    update: (client) =>
      run(
        (adapter) => adapter.update(client),
        (stored) => updated(stored && asStored(stored)),
      ),
    // `offered` is asked within the operation, so an adapter without `delete` fails like any other
    // operation, with a message.
    del: (ids) => run((adapter) => offered(adapter, 'delete')(ids), deleted(ids)),
    list: () => run((adapter) => offered(adapter, 'list')(), listed),
    filter,
    data: records,
    ready,
  };
}

/** A saved client as the server keeps it: one list of statuses, and the contact as it was edited. */
function asStored({ statusDefault, ...client }: AdapterClientDef): AdapterClientDef {
  const { primaryContact } = client;
  const contact = client.contact ?? [];
  // Ids come as numbers or texts: the edited contact '3' takes the place of contact 3. Without a
  // match the place is -1 and the contacts stay as they are.
  const place = contact.findIndex(({ id }) => String(id) === String(primaryContact?.id));
  return {
    ...client,
    ...(statusDefault && { status: [statusDefault, ...(client.status ?? [])] }),
    contact: primaryContact && place >= 0 ? contact.with(place, filledIn(primaryContact)) : contact,
  };
}

/**
 * `custom` may be an array or an object with keys; the result is an array without the entries
 * whose value is `false` or empty.
 */
const filledIn = (contact: AdapterContact): AdapterContact => ({
  ...contact,
  custom: Object.values(contact.custom ?? {}).filter(
    ({ value }) => value !== false && value !== '',
  ),
});
