import { isAndroid } from '../../core/device-kind';
import { GLOBAL_TOAST, type Notification, showNotification } from '../../page-kit';
import { DeviceFullError } from '../../platform/device-full';
import { openFile } from '../../platform/open-file';
import { downloadTemporaryFile } from '../network/download';

/**
 * Shows a file that lies on a server. Android has no viewer inside the browser: there the file is
 * downloaded and handed over.
 */
export async function openOnline(
  url: string,
  download: (url: string) => Promise<File> = downloadUnderNotice,
): Promise<void> {
  if (!isOnServer(url)) {
    tellNoDownload();
    return;
  }
  if (!isAndroid) {
    window.open(url, '_blank', 'noopener');
    return;
  }
  try {
    const file = await download(url);
    openFile(file, file.name);
  } catch (error) {
    tellNoDownload(error);
  }
}

/** An address comes from outside: one that lies on no server could act in the app's name. */
const isOnServer = (url: string): boolean =>
  URL.canParse(url, location.href) && /^https?:$/.test(new URL(url, location.href).protocol);

export const tellNoDownload = (reason?: unknown): void =>
  GLOBAL_TOAST.show(reason instanceof DeviceFullError ? reason.message : 'Error downloading file.');

/**
 * Downloads a file that is only looked at, under a notice that shows how far it has come. The notice
 * goes with the download; who wants it away earlier gets hold of it by `onNotice`.
 */
export async function downloadUnderNotice(
  url: string,
  name?: string,
  onNotice?: (notice: Notification) => void,
): Promise<File> {
  const bar = document.createElement('progress');
  bar.max = 100;
  bar.value = 0;
  const notice = showNotification({ title: 'Downloading...', hint: 'Tap to close', content: bar });
  onNotice?.(notice);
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
