import { isAndroid } from '../../core/device-kind';
import { PhotoBrowser, preloader } from '../../page-kit';
import { extensionOf } from '../../platform/files/content-type';
import { openFile } from '../../platform/open-file';
import { showPdf } from '../../shell/pdf-viewer/pdf-viewer';

/** What every browser draws. */
const pictures = new Set(['png', 'jpg', 'jpeg', 'gif']);

/**
 * Shows PDFs and pictures in the app: by the time that a file has come, iPhones open no window for it.
 * Whatever else is for the phone's own viewer. Android has one for all.
 */
export async function openDocument(file: File, title: string): Promise<void> {
  const kind = extensionOf(file.name);
  if (!isAndroid && pictures.has(kind)) {
    showPicture(file);
    return;
  }
  if (isAndroid || kind !== 'pdf') {
    openFile(file, file.name);
    return;
  }
  const done = preloader.show('Opening...');
  try {
    await showPdf(file, title);
  } catch {
    // Another program may know more about it, or ask for its password.
    openFile(file, file.name);
  } finally {
    done();
  }
}

function showPicture(file: File): void {
  const url = URL.createObjectURL(file);
  const { closed } = new PhotoBrowser({ photos: [{ url, index: 0 }] });
  void closed.then(() => URL.revokeObjectURL(url));
}
