/**
 * For "back" browsers keep a page that people have left. When they return it goes on in the middle of its
 * work, and must not put it in the place of what another page has written meanwhile. So pages leave a note
 * for each folder in which people change something; it goes with the folder.
 */
import { storageRoot } from '../storage-root';

const page = String(Math.random());

/** The notes as this page knows them, since people have left it. */
let known: Record<string, string> | undefined;

export function rememberWriters(): void {
  known ??= { ...localStorage };
}

const noteOf = (folder: string): string => `${storageRoot()}/${folder}`;

const isOvertaken = (folder: string): boolean =>
  known !== undefined && known[noteOf(folder)] !== localStorage[noteOf(folder)];

/**
 * Call it before what people have changed is written, and when they hand it in. What isn't new leaves an older
 * note, but needs one too: it tells that the folder has gone.
 */
export function noteWriter(folder: string, isNew = true): void {
  const note = noteOf(folder);
  if (isOvertaken(folder) || (!isNew && localStorage[note])) return;
  try {
    localStorage[note] = page;
    if (known) known[note] = page;
  } catch {
    // A full device.
  }
}

/** Call it in the same step as what changes something there: between two the page may be stopped. */
export function refuseWhenOvertaken(folder: string): void {
  if (isOvertaken(folder)) throw new Error(`Another page has written in "${folder}" since.`);
}

export function forgetWriter(folder: string): void {
  localStorage.removeItem(noteOf(folder));
}
