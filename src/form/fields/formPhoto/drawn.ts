/** What comes back from the sketch tool: photos with something drawn on them. */
import { inFolder } from '../../../api/file-tree/data-files';
import { paths } from '../../../api/file-tree/paths';
import { currentOpening, type Opening } from '../../../api/formsync/opening';
import { download } from '../../../api/network/download';
import { type Id, isSetId } from '../../../core/values';
import { findMedium, writeMedium } from '../../media';
import { openForm } from '../../open-form';
import type { RepeatIndex } from '../../types';
import { tellDrawingNotKept } from '../formCanvas/not-kept';
import { drawnNameOf, originalOf } from './annotate';
import { showAgain } from './gallery';
import { type Photo, photoAnswer } from './photos';

export interface SketchMessage {
  type: string;
  event: string;
  data: {
    formData: { objectId: Id; repeatedIndex: RepeatIndex };
    pageData: {
      meta?: { refreshGallery?: Id };
      imagePayload: Record<string, { imageData: BlobPart; meta: { fileName: string } }>;
    };
  };
}

/** Keeps the pictures beside their originals, and lets the photos show them. */
export async function keepDrawn({ formData, pageData }: SketchMessage['data']): Promise<void> {
  const opening = currentOpening();
  const { objectId: id, repeatedIndex: repeatedCount } = formData;
  const photos = photoAnswer({ id, repeatedCount })?.value.img ?? {};
  for (const { imageData, meta } of Object.values(pageData.imagePayload)) {
    const name = drawnNameOf(meta.fileName);
    try {
      await writeMedium(opening.storeID, name, new Blob([imageData]));
    } catch (error) {
      tellDrawingNotKept(error);
      continue;
    }
    if (opening.signal.aborted) return;
    const has = (file: string) => (photo: Photo) => photo.file === file;
    const photo =
      Object.values(photos).find(has(meta.fileName)) ?? Object.values(photos).find(has(name));
    if (photo) adopt(opening, photo, name);
  }
  const slot = String(pageData.meta?.refreshGallery);
  if (photos[slot]) void showAgain(slot, photos[slot]);
  openForm.saveForm();
}

/**
 * The picture lies with this form now. A photo of a copied form lay with the other one; its original
 * comes along, so that it can still be looked at.
 */
function adopt(opening: Opening, photo: Photo, name: string): void {
  const { copyFrom } = photo;
  photo.file = name;
  delete photo.copyFrom;
  delete photo.cacheurl;
  if (isSetId(copyFrom)) bring(opening, originalOf(name), copyFrom).catch(() => {});
}

async function bring(opening: Opening, name: string, copyFrom: Id): Promise<void> {
  const found = await findMedium(opening, name, copyFrom);
  if (typeof found !== 'string') return;
  await download(found, inFolder(paths.dir.formID(opening.storeID), name));
}
