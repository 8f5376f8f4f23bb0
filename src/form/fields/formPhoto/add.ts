/** New photos: from the camera or the library into the form's folder and into the answer. */
import { copyFileToForm } from '../../../api/file/form-media';
import { deleteFile } from '../../../api/file-tree/data-files';
import { paths } from '../../../api/file-tree/paths';
import { currentOpening, type Opening } from '../../../api/formsync/opening';
import { choosePictures, mostAtOnce, openCamera, tellNoPicture } from '../../../api/pictures';
import { unixTime } from '../../../core/unix-time';
import { GLOBAL_TOAST } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import type { FilePath } from '../../../platform/files/path';
import { containerOf } from '../../instances/containers';
import { lockAnswer, tellNewMedium, tellNotKept, untilKept } from '../../media';
import { openForm } from '../../open-form';
import type { Instance } from '../../types';
import { offerToAnnotate } from './annotate';
import { findEmptyID, photoAnswer, showCount } from './photos';
import { defaultTags } from './tags';

export async function photograph(node: HTMLElement): Promise<void> {
  const opening = currentOpening();
  const taken = await openCamera().catch(tellNoPicture);
  const add = (picture: File): Promise<void> => addPhoto(node, picture, undefined, opening);
  if (taken) await untilKept(taken.picture.then(add));
}

/**
 * Adds a picture to the field around a node. `done` gets the name of its file, or nothing for a picture
 * that was empty. It isn't called after a failure; the worker has been told.
 */
export const addPhoto = (
  node: Element,
  picture: File | FilePath,
  done?: (name?: string) => void,
  opening = currentOpening(),
): Promise<void> => keep(opening, openForm.getElement(node), picture).then(done, tellNotAdded);

const tellNotAdded = (error: unknown): void =>
  tellNotKept(error, 'Unable to add photo. Please try again.');

/** Adds what people choose out of the library. The first picture that can't be kept ends it. */
export async function importPhotos(node: HTMLElement): Promise<void> {
  const opening = currentOpening();
  const instance = openForm.getElement(node);
  const ended = new AbortController();
  const { pictures, left } = await choosePictures(ended.signal);
  if (pictures.length > 0) showCount(instance, 'Processing Photos');
  const names = await untilKept(addAll(opening, instance, pictures).catch(tellNotAdded));
  ended.abort();
  showCount(instance);
  showProgress(instance);
  if (names) offerToAnnotate(opening, instance, names);
  if (left > 0) {
    const { count, megabytes } = mostAtOnce;
    void dialogs.alert(
      `No more than ${count} pictures and ${megabytes} MB can be added at once. Left out: ${left}.`,
    );
  }
}

/** Gives the names of the new files. */
async function addAll(
  opening: Opening,
  instance: Instance,
  pictures: Promise<File>[],
): Promise<string[] | undefined> {
  const names: string[] = [];
  for (const [index, picture] of pictures.entries()) {
    showProgress(instance, index, pictures.length);
    const name = await keep(opening, instance, await picture);
    if (opening.signal.aborted) {
      const missing = pictures.length - index;
      GLOBAL_TOAST.show(`The form was closed before all photos were added. Missing: ${missing}.`);
      return undefined;
    }
    if (name) names.push(name);
  }
  return names;
}

function showProgress({ id, repeatedCount }: Instance, done = 0, total = 0): void {
  const bar = containerOf(id, repeatedCount)?.querySelector('progress');
  if (bar) Object.assign(bar, { max: total || 1, value: done, hidden: total === 0 });
}

/** Gives the name of the new file; none when there is nothing to keep. */
const keep = (
  opening: Opening,
  instance: Instance,
  picture: File | FilePath,
): Promise<string | undefined> =>
  lockAnswer(instance, async () => {
    const answer = opening.signal.aborted ? undefined : photoAnswer(instance);
    if (!answer) return undefined;
    const { id, repeatedCount } = instance;
    const slot = findEmptyID(answer);
    const name = [unixTime(), id, slot, repeatedCount].join('.');
    const file = await copyFileToForm(picture, name, opening.storeID, 'jpg');

    const forget = (): Promise<void> => deleteFile(paths.dir.formID(opening.storeID), file.name);
    if (opening.signal.aborted || openForm.storeData[id]?.[repeatedCount] !== answer) {
      await forget();
      return undefined;
    }
    if (file.size === 0) {
      await dialogs.alert('A photo failed to import, please try again.', 'Error', 'Ok');
      showCount(instance);
      await forget();
      return undefined;
    }
    answer.value.img[slot] = {
      file: file.name,
      notes: '',
      tags: defaultTags(instance),
      date: new Date().toString(),
    };
    showCount(instance);
    tellNewMedium();
    return file.name;
  });
