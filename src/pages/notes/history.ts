import { date } from '../../core/dates';
import type { Id } from '../../core/values';
import { encoded } from '../../shell/template-helpers';
import tNoteList from './tNoteList.hbs';

/** Something that has happened to a lead or to a quote, an invoice or an expense. */
export interface HistoryEntry {
  /** The kind of entry. */
  idtype: Id;
  /** A text in which "%s" marks the places of what `extra` holds. */
  history: string;
  /** A record, or the JSON text of one. */
  extra?: unknown;
  /** Who did it; empty for what happened by itself. */
  name: string;
  /** In unix seconds, 0 when nobody knows. */
  date: Id;
}

type Value = 'to' | 'client' | 'title' | 'contact' | 'phoneNumber';

/** What fills the places of a text, by the kind of entry. */
const valuesByKind: Record<string, readonly Value[]> = {
  5: ['contact', 'phoneNumber'],
  9: ['contact', 'client', 'to'],
  11: ['to', 'title'],
  13: ['to', 'client', 'title'],
  15: ['contact', 'client', 'to'],
};

const EMAIL = 11;
const ABOUT_CLIENT = 16;

/** An e-mail is sent a while after people have written it. */
const SENT_EMAIL = 'Sent Email to %s (%s %s)';
const QUEUED_EMAIL = 'Queued email %s (<b>%s</b>) for sending';

/** What a row needn't say again. */
const shorter: Record<string, readonly [text: string, instead: string]> = {
  1: ['Added a note to %s - ', ''],
  5: ['Called %s ', 'Called '],
};

/**
 * Rows for a list of notes, in the order of the entries. `clientName` is whose lead or document it is.
 * An entry that can't be read is left out.
 */
export const historyRows = (
  entries: readonly HistoryEntry[] | Record<string, HistoryEntry>,
  clientName: unknown,
): string =>
  Object.values(entries)
    .map((entry) => {
      const note = historyText(entry, clientName);
      if (note === undefined) return '';
      const dateFormat = Number(entry.date) ? date('d M Y h:ia', entry.date) : '';
      return tNoteList({ createdbyname: entry.name, dateFormat, note });
    })
    .join('');

/** Markup of what an entry tells; nothing when it can't be read. */
export function historyText(
  { idtype, history, extra }: HistoryEntry,
  clientName: unknown,
): string | undefined {
  const known = recordOf(extra);
  if (!known) return undefined;
  const kind = Number(idtype);
  const [text, instead] = shorter[kind] ?? ['', ''];
  const markup =
    kind === EMAIL && history === SENT_EMAIL
      ? QUEUED_EMAIL
      : encoded(String(history ?? '').replace(text, () => instead));
  const names = valuesByKind[kind] ?? [];
  const values = kind === ABOUT_CLIENT ? [clientName] : names.map((name) => known[name]);
  return markup.replace(/%s/g, (place) => (values.length > 0 ? encoded(values.shift()) : place));
}

function recordOf(extra: unknown): Record<string, unknown> | undefined {
  try {
    return (typeof extra === 'string' && extra ? JSON.parse(extra) : extra) || {};
  } catch {
    return undefined;
  }
}
