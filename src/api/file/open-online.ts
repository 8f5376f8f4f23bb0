import { isAndroid } from '../../core/device-kind';
import { GLOBAL_TOAST, showNotification } from '../../page-kit';
import { DeviceFullError } from '../../platform/device-full';
import { openFile } from '../../platform/open-file';
import { downloadTemporaryFile } from '../network/download';

/**
 * Shows a file that lies on a server. Android has no viewer inside the browser: there the file is
 * downloaded and handed over.
 */
export async function openOnline(url: string, download = downloadUnderNotice): Promise<void> {
  if (!isAndroid) {
    window.open(url, '_blank', 'noopener');
    return;
  }
  try {
    const file = await download(url);
    openFile(file, file.name);
  } catch (error) {
    const isFull = error instanceof DeviceFullError;
    GLOBAL_TOAST.show(isFull ? error.message : 'Error downloading file.');
  }
}

/** Downloads a file that is only looked at, under a notice that shows how far it has come. */
export async function downloadUnderNotice(url: string, name?: string): Promise<File> {
  const bar = document.createElement('progress');
  bar.max = 100;
  bar.value = 0;
  const notice = showNotification({ title: 'Downloading...', hint: 'Tap to close', content: bar });
  try {
    return await downloadTemporaryFile(url, {
      name,
      onProgress({ lengthComputable, loaded, total }) {
        if (lengthComputable) bar.value = Math.floor((loaded / total) * 100);
      },
    });
  } finally {
    notice.close();
  }
}
