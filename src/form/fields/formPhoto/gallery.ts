/** The photos of a field, one at a time over the whole screen. */
import { currentOpening } from '../../../api/formsync/opening';
import { PhotoBrowser } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { pageAddress } from '../../../platform/files/page-address';
import { openForm } from '../../open-form';
import { annotate, isDrawnOn, originalOf } from './annotate';
import { findPhoto, type Photo, photoAnswer, showCount } from './photos';
import tPhotoToolbar from './tPhotoToolbar.hbs';

/** What the action has beside its handlers. */
export const viewing = {
  /** The photos are being looked up. A back press ends that. */
  inLoading: false,
};

/** Holds as long as the gallery is open. */
let shown = new AbortController();

/**
 * Looks up the addresses of all photos first, then opens the gallery and stays pending until it is
 * closed.
 */
export async function viewPhotos(node: HTMLElement): Promise<void> {
  if (viewing.inLoading || openForm.photoBrowserDark) return;
  const photos = Object.entries(photosOf(node));
  if (photos.length === 0) {
    void dialogs.alert('No Photos in library.', 'Error');
    return;
  }
  const opening = currentOpening();
  // Set before the first await, so that a second tap during the lookup is turned away above.
  viewing.inLoading = true;
  openForm.photoViewEle = node;
  // An aborted controller can't be used again, so each gallery gets its own.
  shown = new AbortController();
  const slides = await Promise.all(
    photos.map(async ([index, photo]) => ({ index, url: await pictureOf(photo) })),
  );
  // The flag may have been cleared during the wait, so it is read before it is reset. The form may
  // have been closed as well.
  const isWanted = viewing.inLoading && !opening.signal.aborted;
  viewing.inLoading = false;
  if (isWanted) {
    const toolbar = tPhotoToolbar({ canChange: !openForm.readOnly });
    openForm.photoBrowserDark = new PhotoBrowser({ photos: slides, toolbar });
    await openForm.photoBrowserDark.closed;
    openForm.photoBrowserDark = null;
  }
  // Reached also when the gallery wasn't opened, so the signal given to pageAddress ends either
  // way.
  shown.abort();
}

/**
 * Gives the record inside the answer, not a copy: deleteShown deletes straight from it.
 */
const photosOf = (node: HTMLElement): Record<string, Photo> =>
  photoAnswer(openForm.getElement(node))?.value.img ?? {};

async function pictureOf(photo: Photo): Promise<string> {
  const found = await findPhoto(currentOpening(), photo);
  // A string is an address already; anything else is a file that needs one for as long as the
  // gallery is open.
  return typeof found === 'string' ? found : pageAddress(found, shown.signal);
}

/** The picture of a photo has changed. */
export async function showAgain(slot: string, photo: Photo): Promise<void> {
  // Without an open gallery the picture isn't even looked up, as ?. skips the arguments too.
  openForm.photoBrowserDark?.replace(slot, await pictureOf(photo));
}

/** Takes the photo on show out of the answer. */
export function deleteShown(): void {
  const { photoBrowserDark: browser, photoViewEle: field } = openForm;
  if (!browser?.active || !field) return;
  // Must come before removeActive, which may change what is active. The other photos keep their
  // slots: without 2, slots 1 and 3 remain.
  delete photosOf(field)[browser.active.index];
  browser.removeActive();
  showCount(openForm.getElement(field));
}

export async function annotateShown(): Promise<void> {
  const { photoBrowserDark: browser, photoViewEle: field } = openForm;
  // With nothing on show this is 'undefined', which is no slot, so the function ends below.
  const slot = String(browser?.active?.index);
  const photo = field && photosOf(field)[slot];
  if (!photo) return;
  // Taken before the question, so that annotate notices when the form is closed while the dialog
  // waits.
  const opening = currentOpening();
  const { file, copyFrom } = photo;
  // Asked only of a photo that has been drawn on. The answer counts the buttons from 1, so 2 is
  // the original.
  const wantsOriginal =
    isDrawnOn(file) &&
    (await dialogs.confirm(
      'Do you wish to view the annotated version or the original?',
      'View Image',
      'Annotated Version,Original Version',
    )) === 2;
  // The original goes without the cacheurl, so that the lookup goes by its own file name and
  // copyFrom.
  const wanted = wantsOriginal ? { file: originalOf(file), copyFrom } : photo;
  await annotate(opening, openForm.getElement(field), [wanted], slot);
}
