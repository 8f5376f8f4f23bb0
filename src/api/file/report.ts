import { isAndroid } from '../../core/device-kind';
import { myNS } from '../../namespace';
import { openFile } from '../../platform/open-file';
import { GLOBAL_TOAST, showNotification } from '../../shell/page-kit';
import { downloadTemporaryFile } from '../network/download';
import { isCompanyServer } from '../network/server-address';

/** The address with the session's id, which no other server than the company's may see. */
export function withSession(url: string): string {
  if (!isCompanyServer(url)) return url;
  return `${url}${url.includes('?') ? '&' : '?'}sid=${myNS.session.sessionID}`;
}

/** Downloads a report under a notice that shows how far it has come. */
export async function promiseDownloadPDF(url: string): Promise<File> {
  const bar = document.createElement('progress');
  bar.max = 100;
  bar.value = 0;
  const notice = showNotification({ title: 'Downloading...', hint: 'Tap to close', content: bar });
  try {
    return await downloadTemporaryFile(withSession(url), {
      name: `${Math.floor(Date.now() / 1000)}.pdf`,
      onProgress({ lengthComputable, loaded, total }) {
        if (lengthComputable) bar.value = Math.floor((loaded / total) * 100);
      },
    });
  } finally {
    notice.close();
  }
}

/** Android has no viewer inside the browser: there the report is downloaded and handed over. */
export async function openPDFFileWeb(url: string): Promise<void> {
  if (!isAndroid) {
    window.open(url, '_blank');
    return;
  }
  try {
    const report = await promiseDownloadPDF(url);
    openFile(report, report.name);
  } catch {
    GLOBAL_TOAST.show('Error downloading file.');
  }
}
