import { pageAddress } from '../../../platform/files/page-address';
import { limitSize } from '../../report/pictures';
import type { Report } from '../../report/report';
import type { AnswerRecord, FormElement } from '../../types';
import { findPhoto, type Photo, type PhotoValue } from './photos';

/** The photos that an answer holds, if it is one of a photo field. */
export const photosIn = (value: unknown): Photo[] =>
  Object.values((value as Partial<PhotoValue> | undefined)?.img ?? {});

/** The place is copied until all photos have found one of its pictures. */
export function showPhotos(
  place: HTMLElement,
  { value, repeatedCount }: AnswerRecord,
  _element: FormElement,
  report: Report,
): void {
  const photos = photosIn(value);
  const room = place.querySelectorAll('img').length;
  for (let next = 0; room > 0 && next < photos.length; next += room) {
    const copy = place.cloneNode(true) as HTMLElement;
    fillPictures(copy, photos.slice(next), report);
    report.processElements(copy, repeatedCount);
    place.before(copy);
  }
  place.remove();
}

/** Gives each picture a photo, and takes those away for which there is none. */
export function fillPictures(inside: HTMLElement, photos: readonly Photo[], report: Report): void {
  for (const [index, picture] of [...inside.querySelectorAll('img')].entries()) {
    const photo = photos[index];
    if (photo) report.pictures.push(showPhoto(picture, photo, report));
    else picture.remove();
  }
}

async function showPhoto(
  picture: HTMLImageElement,
  photo: Photo,
  { opening, until }: Report,
): Promise<void> {
  limitSize(picture, picture);
  picture.removeAttribute('src');
  const found = await findPhoto(opening, photo);
  picture.src = typeof found === 'string' ? found : pageAddress(found, until);
}
