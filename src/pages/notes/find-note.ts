import { type Note, type NoteOwner, notes } from '../../api/network/catalogue/notes';
import { date } from '../../core/dates';
import type { Id } from '../../core/values';

type SavedNote = Pick<Note, 'note' | 'createdbyname'> & { date: Id };

/** The newest note of that text about a client, a job or a place. */
export async function findNote(
  owner: NoteOwner,
  text: string,
): Promise<{ name: string; reply: SavedNote } | undefined> {
  const { data } = await notes.fetchNotes.promise(0, owner, '');
  const found = Object.values(data).find(({ note }) => note.trim() === text.trim());
  if (!found) return undefined;
  const { note, createdbyname, dateCreated } = found;
  const reply = { note, createdbyname, date: dateCreated };
  return { name: foundNote(date('d M Y h:ia', dateCreated)), reply };
}

/** What people are told of it. */
export const foundNote = (written: string): string =>
  `a note with this text, written on ${written}`;
