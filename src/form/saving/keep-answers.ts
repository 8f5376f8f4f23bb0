/**
 * Phones end pages without a word, so whatever has been answered is in the store folder a moment
 * later. It goes into the autosave that is there, and nobody is told.
 */
import { saved } from '../../api/db/form/saved';
import { lockStoreFolder } from '../../api/file-tree/store-folder';
import { inFormPage } from '../../api/form/in-form-page';
import { idle } from '../../core/idle';
import { isOn } from '../../core/values';
import { openForm } from '../open-form';
import { readAutosave, removeAutosaves, writeAutosave } from './answers-file';
import { noteDrawn, textToKeep } from './answers-text';
import { autosaveName } from './autosave';

const PAUSE = 1000;

/** The open form's answers when they were last looked at. Cheaper to compare than what is written. */
let seen = '';
/** What has been written of them last. */
let written: string | undefined;
/** What an earlier opening has left, as long as it isn't saved. */
let found: Promise<string | undefined> = Promise.resolve(undefined);
let nextLook: ReturnType<typeof setTimeout> | undefined;

/** Begins to look after the answers of the form that has just been drawn. */
export function keepAnswers(): void {
  const { storeID, signal } = openForm;
  seen = noteDrawn();
  written = undefined;
  found = lockStoreFolder(storeID, () => readAutosave(storeID));
  lookSoon(signal);
}

export function noteSaved(text: string): void {
  written = text;
  found = Promise.resolve(undefined);
}

/** Puts the answers back as they were saved last, or as they were found when the form was opened. */
export function dropChanges(): Promise<void> {
  const { storeID, formSaveID, submittedMode } = openForm;
  const before = found;
  return lockStoreFolder(storeID, async () => {
    const text = await before;
    // A form that waits to be handed in goes as it was saved.
    const isWaiting =
      text && !submittedMode && isOn((await saved.get.promise(formSaveID)).toSubmit);
    if (text && !isWaiting) await writeAutosave(storeID, autosaveName(), text);
    else await removeAutosaves(storeID);
  });
}

function lookSoon(signal: AbortSignal): void {
  clearTimeout(nextLook);
  nextLook = setTimeout(async () => {
    await idle();
    if (signal.aborted) return;
    await writeChanges().catch(console.error); // the next autosave tries again
    if (!signal.aborted) lookSoon(signal);
  }, PAUSE);
}

async function writeChanges(): Promise<void> {
  const { storeID, storeData } = openForm;
  const now = JSON.stringify(storeData);
  if (now === seen || !inFormPage()) return;
  seen = now;
  const text = textToKeep();
  if (text === undefined || text === written) return;
  await lockStoreFolder(storeID, async () => {
    // A save that was on its way has them already.
    if (text === written) return;
    await writeAutosave(storeID, autosaveName(), text);
    written = text;
  });
}
