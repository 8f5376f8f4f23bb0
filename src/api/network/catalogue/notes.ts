import type { Id } from '../../../core/values';
import { log_error } from '../../base/log-error';
import { client } from '../../db/crm/client';
import { job } from '../../db/job';
import { type Asks, emptyOffLine, family, pageNumber, type Row } from './command';

/** What a note belongs to. */
export interface NoteOwner {
  clientID?: Id;
  locationID?: Id;
  jobID?: Id;
}

/** A note as the server lists it. */
export interface Note {
  note: string;
  /** Empty when no person wrote it. */
  createdbyname: string;
  dateCreated: Id;
  /** A sum of bits: 2 for a job's note, 4 for a location's. */
  type: Id;
  /** The job's number, or the location as JSON text. */
  extra1: string;
}

declare global {
  interface WindowEventMap {
    /** The worker has written a note about the client on screen. */
    'client.note': CustomEvent<string>;
  }
}

const note = family('note');

/** The device shows a note at once. Off line it would be shown and never arrive. */
function showLatest(clientID: Id, latestnote: string): void {
  client.update.promise(clientID, { latestnote }).catch(log_error);
  window.dispatchEvent(new CustomEvent('client.note', { detail: latestnote }));
}

const fetchNotes = note.repeatable.quietly.command(
  'listV2',
  (
    page: number,
    /** `nolimit` asks for all notes of a location at once. */
    options: NoteOwner & { nolimit?: boolean },
    searchValue: string,
  ): Asks<{ data: Note[] }> => ({ page: pageNumber(page), options, searchValue }),
);

export const noteCommands = {
  addNoteV2: note.once.command(
    'addV2',
    (options: NoteOwner, text: string, leadID: Id, other: Row) => ({
      options,
      leadID,
      other,
      note: text,
    }),
    ({ clientID, jobID }, text) => {
      if (clientID) showLatest(clientID, text);
      if (jobID) job.updateEx(jobID, { description: text }).catch(log_error);
    },
  ),
  addNote: note.once.command(
    'add',
    (
      clientID: Id,
      text: string,
      leadID: Id,
      other: Row,
    ): Asks<Pick<Note, 'note' | 'createdbyname'> & { date: Id }> => ({
      clientID,
      leadID,
      other,
      note: text,
    }),
    showLatest,
  ),
  fetchNotes,
  fetchNotesPromise: emptyOffLine(fetchNotes),
};
