/*
 * Wraps an editor in an object of plain functions through which its host reads and changes the
 * drawing. The methods close over the same editor and pass the work on to it or to a helper. Those
 * that make pictures meet in one inner function, which fills in the sheet size. They act on the
 * live drawing, so an export starts from what is there when it is called.
 */
import type { Editor, TLPage, TLPageId } from 'tldraw';
import { clearDocument, exportDocument, importDocument, type SketchDocument } from './document';
import { type ExportFormat, type ExportSettings, exportSketchPage } from './export/export-page';
import {
  createPage,
  type ImageData,
  type ImageInfo,
  type ImportedImage,
  importImage,
  importImages,
  type NewPage,
} from './photos';
import { fitCameraToGrid } from './sheet/fit-camera';
import { makeStartingSheet, type SketchSheetSize } from './sheet/sheets';

interface PictureRequest {
  page?: TLPageId;
  _settings?: Partial<ExportSettings>;
}

type Picture = Promise<Blob | undefined>;

/** What whoever shows the editor can do with the drawing. */
export interface FormSketchInterface {
  importJson(document: SketchDocument): void;
  exportJson(): Required<SketchDocument>;
  exportImage(request?: PictureRequest & { format?: ExportFormat }): Picture;
  exportPng(request?: PictureRequest): Picture;
  exportJpeg(request?: PictureRequest & { quality?: number }): Picture;
  exportSvg(page?: TLPageId): Picture;
  getPages(): TLPage[];
  getCurrentPage(): TLPage;
  clear(): void;
  removePage(page: TLPageId): void;
  createPage(page?: NewPage): TLPageId;
  updateCamera(): void;
  /** Tells how many of them there was room for. */
  importImages(images: ImportedImage[]): Promise<number>;
  importImage(page: TLPageId, imageData: ImageData, imageInfo: ImageInfo): Promise<void>;
}

export function sketchInterface(
  editor: Editor,
  { sheetSize, displayGrid }: { sheetSize: SketchSheetSize; displayGrid: boolean },
): FormSketchInterface {
  // Settings fall back to the sheet size as a whole, not field by field: a request that gives just
  // a width of 100 gets no height from it. An undefined format or quality is passed on and takes
  // the defaults of the export, png and 1.
  const picture = (
    format: ExportFormat | undefined,
    { page, _settings: settings = sheetSize }: PictureRequest = {},
    quality?: number,
  ): Picture => exportSketchPage({ editor, page, format, settings, quality });
  return {
    importJson: (document) => importDocument(editor, document),
    exportJson: () => exportDocument(editor),
    exportImage: (request) => picture(request?.format, request),
    exportPng: (request) => picture('png', request),
    // A quality of 0 is kept, since only null and undefined give way to 0.92.
    exportJpeg: (request) => picture('jpeg', request, request?.quality ?? 0.92),
    exportSvg: (page) => picture('svg', { page }),
    getPages: () => editor.getPages(),
    getCurrentPage: () => editor.getCurrentPage(),
    // Clearing takes away the sheet too, so a new one is made afterwards if the grid is to be
    // shown.
    clear() {
      clearDocument(editor);
      if (displayGrid) makeStartingSheet(editor, sheetSize);
    },
    removePage: (page) => void editor.deletePage(page),
    createPage: (page) => createPage(editor, page),
    updateCamera: () => fitCameraToGrid(editor),
    importImages: (images) => importImages(editor, images),
    importImage: (page, imageData, imageInfo) => importImage(editor, page, imageData, imageInfo),
  };
}
