import { isAndroid } from '../../core/device-kind';
import { preloader } from '../../page-kit';
import { extensionOf } from '../../platform/files/content-type';
import { openFile } from '../../platform/open-file';
import { showPdf } from '../../shell/pdf-viewer';

/** Shows a PDF in the app, and whatever else in the phone's own viewer. Android has one for PDFs too. */
export async function openDocument(file: File, title: string): Promise<void> {
  if (isAndroid || extensionOf(file.name) !== 'pdf') {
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
