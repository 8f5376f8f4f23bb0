import type { Note } from '../../api/network/catalogue/notes';
import { date } from '../../core/dates';
import { type Id, recordIn } from '../../core/values';
import { encoded } from '../../shell/template-helpers';
import tNoteList from './tNoteList.hbs';

/** Bits of a note's `type`: what the note was written about. */
const JOB = 2;
const LOCATION = 4;

/** A row of a list of notes. Among notes of one location nobody needs to be told which it is. */
export function noteRow(note: Note, tellsLocation: boolean): string {
  const { createdbyname, dateCreated } = note;
  const dateFormat = Number(dateCreated) === 0 ? '' : date('d M Y h:ia', dateCreated);
  return tNoteList({ createdbyname, dateFormat, note: textOf(note, tellsLocation) });
}

/** A row for the note that people have just added to what happened to a lead or a document. */
export const addedNoteRow = (saved: { createdbyname: string; date: Id; note: string }): string =>
  tNoteList({
    createdbyname: saved.createdbyname,
    dateFormat: date('d M Y h:ia', saved.date),
    note: encoded(saved.note),
  });

/** Markup: the note, and in front of it what it is about. */
function textOf({ note, type, extra1 }: Note, tellsLocation: boolean): string {
  const about: string[] = [];
  if (Number(type) & LOCATION && tellsLocation) {
    const { location } = recordIn(extra1) as { location?: unknown };
    if (location) about.push(encoded(location));
  }
  if (Number(type) & JOB) about.push(`Job #${encoded(extra1)}`);
  return about.map((subject) => `(<b>${subject}</b>) `).join('') + encoded(note);
}
