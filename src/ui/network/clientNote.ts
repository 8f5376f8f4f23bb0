/*
 * Lists the notes of clients page by page and stores new ones, with the command built apart from
 * its sending.
 */
import type { AdapterNote, Id, ListReply } from '../adapters/types';
import type { Fields } from '../host-page';
import { accepted, sendCommand } from './answers';
import { fetchReply, pageOf } from './lists';

export const list = (
  filter: Fields,
  page: number,
  pageSize: number,
): Promise<ListReply<AdapterNote>> =>
  fetchReply('crm_client_notes', filter, pageOf(page, pageSize));

/**
 * Gives a copy of the note in which id, name and text are the server's. They replace what the
 * caller had, even with undefined where the reply has no payload.
 */
export async function create(
  note: AdapterNote,
  clientID?: Id,
  meta?: Fields,
): Promise<AdapterNote> {
  const command = generateStoreNotePayload(note, clientID, meta);
  const { payload } = accepted(await sendCommand<{ payload?: AdapterNote }>('/', command));
  return { ...note, id: payload?.id, name: payload?.name, note: payload?.note };
}

/** A field of `meta` takes the place of one with its name. */
export const generateStoreNotePayload = (
  { note }: AdapterNote,
  clientID: Id = '',
  meta: Fields = {},
): Fields => ({
  type: 'universal',
  post: 'crm_client_note_store',
  global: true,
  note,
  clientID,
  _ajax: 'true',
  ...meta,
});
