import { unixTime } from '../../core/unix-time';
import { myNS } from '../../namespace';
import { isCompanyServer } from '../network/server-address';
import { downloadUnderNotice, openOnline } from './open-online';

/** The address with the session's id, which no other server than the company's may see. */
export function withSession(url: string): string {
  if (!isCompanyServer(url)) return url;
  return `${url}${url.includes('?') ? '&' : '?'}sid=${myNS.session.sessionID}`;
}

export const promiseDownloadPDF = async (url: string): Promise<File> =>
  downloadUnderNotice(withSession(url), `${unixTime()}.pdf`);

export const openPDFFileWeb = (url: string): Promise<void> => openOnline(url, promiseDownloadPDF);
