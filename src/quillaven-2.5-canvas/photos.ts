/*
 * Gives pictures pages of their own to be drawn on. The picture's size becomes the size of a
 * locked grid with no lines, and the picture lies locked inside that grid as its child.
 * importImages builds the new pages one after another, and only when there is at least one does it
 * delete the earlier pages, show the first new one and fit the camera to it.
 */
import {
  AssetRecordType,
  createShapeId,
  type Editor,
  type JsonObject,
  PageRecordType,
  type TLPageId,
} from 'tldraw';
import { fitCameraToGrid } from './sheet/fit-camera';

export type ImageData = HTMLImageElement | Blob | string;

export interface ImageInfo {
  w: number;
  h: number;
  name: string;
  mimeType: string;
  meta?: JsonObject;
}

export interface ImportedImage {
  imageData: ImageData;
  imageInfo: ImageInfo;
}

export interface NewPage {
  name?: string;
  meta?: JsonObject;
}

export function createPage(editor: Editor, { name = '', meta = {} }: NewPage = {}): TLPageId {
  const id = PageRecordType.createId();
  editor.createPage({ id, name, meta });
  return id;
}

/**
 * Text passes through as the address, a Blob gets an object URL, and an image element is painted
 * on a canvas at its own width and height and becomes a PNG data URL.
 */
function addressOf(image: ImageData): string {
  if (typeof image === 'string') return image;
  if (image instanceof Blob) return URL.createObjectURL(image);
  const surface = document.createElement('canvas');
  surface.width = image.width;
  surface.height = image.height;
  surface.getContext('2d')?.drawImage(image, 0, 0, image.width, image.height);
  return surface.toDataURL('image/png');
}

/** Lays a picture on a page, to be drawn on. */
export async function importImage(
  editor: Editor,
  page: TLPageId,
  imageData: ImageData,
  { w, h, mimeType }: ImageInfo,
): Promise<void> {
  const src = addressOf(imageData);
  const grid = createShapeId();
  const image = createShapeId();
  const assetId = AssetRecordType.createId(`image-${image}`);
  editor.run(() => {
    editor.createAssets([
      AssetRecordType.create({
        id: assetId,
        type: 'image',
        meta: { assetType: 'image' },
        props: { name: 'image', src, w, h, fileSize: 1, mimeType, isAnimated: false },
      }),
    ]);
    // The asset has to exist before the image that names it, and the grid comes before the image
    // that has it as parent. sheetOf finds this grid, so the camera takes its bounds from the
    // picture.
    editor.createShapes([
      {
        id: grid,
        type: 'grid',
        parentId: page,
        x: 0,
        y: 0,
        isLocked: true,
        props: { w, h, renderType: 'none', showRuler: false },
      },
      {
        id: image,
        type: 'image',
        parentId: grid,
        x: 0,
        y: 0,
        isLocked: true,
        props: { assetId, w, h },
      },
    ]);
  });
}

/** Gives each picture a page of its own, in place of the pages before. Tells how many there was room for. */
export async function importImages(editor: Editor, images: ImportedImage[]): Promise<number> {
  const before = editor.getPages();
  // The earlier pages still count here, as they go only at the end: with a limit of 40 and 3 pages
  // present, 37 pictures fit and the rest are left out.
  const room = editor.options.maxPages - before.length;
  const pages: TLPageId[] = [];
  for (const { imageData, imageInfo } of images.slice(0, room)) {
    const page = createPage(editor, imageInfo);
    pages.push(page);
    await importImage(editor, page, imageData, imageInfo);
  }
  const [first] = pages;
  // With no pictures or no room, the earlier pages stay as they were.
  if (!first) return 0;
  for (const { id } of before) editor.deletePage(id);
  editor.setCurrentPage(first);
  fitCameraToGrid(editor);
  // Undo can't bring the deleted pages back after this.
  editor.clearHistory();
  return pages.length;
}
