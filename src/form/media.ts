/** Files that belong to answers. They lie in the form's store folder, and go to the server from there. */

import { log_form_error } from '../api/base/log-error';
import { events } from '../api/events';
import { deleteFile, exists, writeFile } from '../api/file-tree/data-files';
import { paths } from '../api/file-tree/paths';
import { lockStoreFolder, markerOf } from '../api/file-tree/store-folder';
import { type Opening, serverIDOf } from '../api/formsync/opening';
import { type Id, isSetId } from '../core/values';
import { preloader } from '../page-kit';
import { DeviceFullError } from '../platform/device-full';
import { dialogs } from '../platform/dialogs';
import { KeyedLock } from '../platform/files/keyed-lock';
import { mendValue } from './answers/mend';
import { openForm } from './open-form';
import type { AnswerRecord, FormElement, Instance } from './types';

/** Writes a file, or another content for it; then the server lacks it again. */
export const writeMedium = (storeID: Id, name: string, content: Blob | string): Promise<void> =>
  lockStoreFolder(storeID, async () => {
    const folder = paths.dir.formID(storeID);
    await deleteFile(folder, markerOf(name));
    await writeFile(folder, name, content);
  });

/**
 * A file of the form: as it is on this device, else its address with the server. The files of a
 * copied form may still lie with the one from which it was copied.
 */
export async function findMedium(
  opening: Opening,
  name: string,
  copyFrom?: Id,
): Promise<File | string> {
  const kept = await exists(paths.dir.formID(opening.storeID), name);
  if (kept) return kept;
  const holder = isSetId(copyFrom) ? copyFrom : await serverIDOf(opening);
  try {
    return paths.url.upload(holder, name);
  } catch {
    return NOWHERE;
  }
}

/** What a browser can't load: the name was a way out of the folder. */
const NOWHERE = '';

/** The worker has added a file to an answer: it goes to the server, and the answer is saved soon. */
export function tellNewMedium(): void {
  events.StartSync();
  openForm.saveForm();
  openForm.writeMeta();
}

const coming = new Set<Promise<unknown>>();

/** For a medium that is on its way into an answer: nobody hands the form in without it. */
export async function untilKept<Result>(work: Promise<Result>): Promise<Result> {
  coming.add(work);
  return work.finally(() => coming.delete(work));
}

/** Settles when everything that the worker has added is in its answer, or can't be kept. */
export async function allMediaKept(): Promise<void> {
  if (coming.size === 0) return;
  const endPreloader = preloader.show('Adding files...');
  await mediaSettled();
  endPreloader();
}

/** The same, without a word to the worker. */
export async function mediaSettled(): Promise<void> {
  while (coming.size > 0) await Promise.allSettled(coming);
}

const lock = new KeyedLock();

/** Files are added to an answer one after the other: two at once would take the same place. */
export const lockAnswer = <Result>(
  { id, repeatedCount }: Instance,
  work: () => Promise<Result>,
): Promise<Result> => lock.run([`${id}/${repeatedCount}`], work);

type Answer = AnswerRecord & { value: object };

/** The answer of an instance, ready to take something; none when the form has no such element. */
export function answerOf({ id, repeatedCount }: Instance): Answer | undefined {
  if (!openForm.checkIfObjectIsValid(id, repeatedCount)) return undefined;
  const { id: own, objecttype: type, name: objectname } = openForm.formFlat[id] as FormElement;
  const answers = openForm.storeData[id] ?? {};
  openForm.storeData[id] = answers;
  answers[repeatedCount] ??= { id: own, repeatedCount, type, objectname, visible: true };
  mendValue(answers[repeatedCount], {});
  return answers[repeatedCount] as Answer;
}

/** Tells the worker that something wasn't kept. */
export function tellNotKept(error: unknown, text: string): void {
  const isFull = error instanceof DeviceFullError;
  if (!isFull) log_form_error(error);
  void dialogs.alert(isFull ? error.message : text, 'Error', 'Ok');
}
