/*
 * Loads photos one after the other and pairs each with its size and name for the sketch editor.
 * Web, `data:` and `blob:` addresses load directly; others are read as device files and turned
 * into data addresses first.
 */
import { quillaven } from '../../namespace';
import type { FilePath } from '../../platform/files/path';
import type { ImportedImage } from '../../quillaven-2.5-canvas';
import { dataAddress } from '../../ui/helpers/data-address';

/** Photos in their order, each named by its place. Those that can't be had are left out. */
export async function readPhotos(addresses: string[], meta: object): Promise<ImportedImage[]> {
  const photos: ImportedImage[] = [];
  for (const [index, address] of addresses.entries()) {
    const fileName = address.slice(address.lastIndexOf('/') + 1);
    const photo = await readPhoto(address).catch(() => undefined);
    if (!photo) continue;
    const [imageData, { naturalWidth: w, naturalHeight: h }] = photo;
    // Numbered by place in the request: when the second of three fails, "Photo 1" and "Photo 3"
    // remain.
    const name = `Photo ${index + 1}`;
    photos.push({
      imageData,
      imageInfo: { w, h, name, mimeType: '', meta: { fileName, ...meta } },
    });
  }
  return photos;
}

async function readPhoto(address: string): Promise<[ImportedImage['imageData'], HTMLImageElement]> {
  if (/^(https?|data|blob):/i.test(address)) {
    const image = await loadImage(address);
    return [image, image];
  }
  const file = await quillaven.api.file.openFileRead(address as FilePath);
  const data = await dataAddress(file);
  return [data, await loadImage(data)];
}

async function loadImage(address: string): Promise<HTMLImageElement> {
  const image = new Image();
  // Set before `src`, which starts the loading. Without it a canvas with a photo from another
  // origin couldn't be exported.
  image.crossOrigin = 'anonymous';
  image.src = address;
  await image.decode();
  return image;
}
