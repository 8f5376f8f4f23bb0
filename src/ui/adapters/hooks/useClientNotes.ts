/*
 * Keeps the notes of a client as a list that is filled by a page from the server and then grows
 * with newly written notes. Listing, creating and deleting go through `run`, which updates the
 * list after success; reading a single note goes past the list.
 */
import type { Fields } from '../../host-page';
import type { AdapterNote, ClientNoteAdapter, Id } from '../types';
import useRecords, { type KeptList, offered } from './useRecords';

interface ClientNotes extends KeptList<AdapterNote>, Pick<ClientNoteAdapter, 'read' | 'list'> {
  create(note: AdapterNote, clientID?: Id, meta?: Fields): Promise<AdapterNote>;
  del(ids: readonly Id[]): Promise<void>;
  /** Notes stay as they were written. */
  update(note: AdapterNote): Promise<void>;
  /** The rows of the last page, and what has been written since. */
  data: AdapterNote[];
  loading: boolean;
}

export default function useClientNotes(): ClientNotes {
  const { records, ready, loading, set, reset, withAdapter, run, listed, created, deleted } =
    useRecords('clientNote');
  return {
    reset,
    set,
    create: (note, clientID, meta = {}) =>
      run(
        (adapter) => adapter.create(note, clientID, meta),
        (stored) => {
          // In whole seconds, so 5,999 milliseconds become 5.
          const dateCreated = Math.floor(Date.now() / 1000);
          // The text is taken from what was written, as the reply may lack it. An empty reply is
          // handed on as it is, without a made-up row.
          created(stored && { ...stored, note: note.note, dateCreated });
          return stored as AdapterNote;
        },
      ),
    del: (ids) => run((adapter) => offered(adapter, 'delete')(ids), deleted(ids)),
    async update() {},
    read: (id) => withAdapter((adapter) => adapter.read(id)),
    list: (filter, page, pageSize) =>
      run((adapter) => adapter.list(filter, page, pageSize), listed),
    data: records,
    ready,
    loading,
  };
}
