/** Hands photos to the sketch tool, which works in the same page and is asked by a window message. */
import { inFolder } from '../../../api/file-tree/data-files';
import { paths } from '../../../api/file-tree/paths';
import type { Opening } from '../../../api/formsync/opening';
import { toShow } from '../../../page-kit';
import type { Instance } from '../../types';
import { countOf, findPhoto, type Photo } from './photos';

/** Begins the name of a photo's file once somebody has drawn on it. The original stays beside it. */
const DRAWN = 'annotate.';

export const isDrawnOn = (file: string): boolean => file.startsWith(DRAWN);
export const originalOf = (file: string): string =>
  isDrawnOn(file) ? file.slice(DRAWN.length) : file;
export const drawnNameOf = (file: string): string => DRAWN + originalOf(file);

type Wanted = Pick<Photo, 'file' | 'copyFrom' | 'cacheurl'>;

/** @param refreshGallery the slot of the photo that the gallery shows */
export async function annotate(
  opening: Opening,
  { id, repeatedCount }: Instance,
  photos: Wanted[],
  refreshGallery?: string,
): Promise<void> {
  const imageURIs = await toShow(Promise.all(photos.map((photo) => addressOf(opening, photo))));
  if (opening.signal.aborted) return;
  const payload = {
    imageURIs,
    canvasElement: { objectId: id, repeatedIndex: repeatedCount },
    meta: { storeID: opening.storeID, ...(refreshGallery !== undefined && { refreshGallery }) },
  };
  window.postMessage({ type: 'formSketch', event: 'annotate', payload }, location.origin);
}

/** Its path in the file tree, else where the server has it. */
async function addressOf(opening: Opening, photo: Wanted): Promise<string> {
  const found = await findPhoto(opening, photo);
  return typeof found === 'string'
    ? found
    : inFolder(paths.dir.formID(opening.storeID), photo.file);
}

/** New photos can be drawn on at once. The offer stands beside their number and goes when that changes. */
export function offerToAnnotate(opening: Opening, instance: Instance, files: string[]): void {
  if (files.length === 0) return;
  const offer = document.createElement('button');
  offer.type = 'button';
  offer.className = 'link';
  offer.textContent = 'Draw on the new ones';
  offer.addEventListener('click', () => {
    offer.remove();
    const photos = files.map((file) => ({ file }));
    void annotate(opening, instance, photos);
  });
  countOf(instance)?.append(offer);
}
