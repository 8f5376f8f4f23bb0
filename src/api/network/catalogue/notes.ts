import type { Id } from '../../../core/values';
import { quillaven } from '../../../namespace';
import { log_error } from '../../log-error';
import { type Asks, emptyOffLine, family, pageNumber, type Row } from './command';

/** What a note belongs to. */
interface NoteOwner {
  clientID?: Id;
  locationID?: Id;
  jobID?: Id;
}

const note = family('note');

const add = note.once.callback(
  'addV2',
  (options: NoteOwner, text: string, leadID: Id, other: Row) => ({
    options,
    leadID,
    other,
    note: text,
  }),
);

const addToClient = note.once.callback(
  'add',
  (clientID: Id, text: string, leadID: Id, other: Row): Asks<Row & { date: Id }> => ({
    clientID,
    leadID,
    other,
    note: text,
  }),
);

const list = (
  page: number,
  /** `nolimit` asks for all notes of a location at once. */
  options: NoteOwner & { nolimit?: boolean },
  searchValue: string,
): Asks<{ data: Row[] }> => ({ page: pageNumber(page), options, searchValue });

/** The device shows a note as soon as it is on its way. Off line it would be shown and never arrive. */
function showLatest(clientID: Id, latestnote: string): void {
  quillaven.api.db.crm.client.update.promise(clientID, { latestnote }).catch(log_error);
}

export const notes = {
  addNoteV2(...args: Parameters<typeof add>): ReturnType<typeof add> {
    const sending = add(...args);
    if (!sending) return false;
    const [{ clientID, jobID }, text] = args;
    if (clientID) showLatest(clientID, text);
    if (jobID) quillaven.api.db.job.updateEx(jobID, { description: text }).catch(log_error);
    return sending;
  },
  addNote(...args: Parameters<typeof addToClient>): ReturnType<typeof addToClient> {
    const sending = addToClient(...args);
    if (!sending) return false;
    const [clientID, text] = args;
    showLatest(clientID, text);
    const shown = document.getElementById('clientViewLatestNote');
    if (shown) shown.textContent = text;
    return sending;
  },
  fetchNotes: note.quietly.callback('listV2', list),
  fetchNotesPromise: emptyOffLine(note.quietly.promise('listV2', list)),
};
