/** Documents as their clients get them. The company server draws them. */

import { log_error } from '../../api/base/log-error';
import { downloadUnderNotice, tellNoDownload } from '../../api/file/open-online';
import type { DocumentWord } from '../../api/network/catalogue/accounts';
import { type Id, isOn, isSetId } from '../../core/values';
import { myNS, quillavenState } from '../../namespace';
import { type Notification, preloader } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { printer } from '../../platform/printer';
import { openDocument } from '../documents/open-document';
import { documentKinds } from './documents';
import { viewing } from './view/viewing';

/** Whether the server gives documents to this session; tells people when it doesn't. */
function mayGetPDF(): boolean {
  if (isSetId(myNS.session.sessionID) && !isOn(quillavenState.offlineMode)) return true;
  void dialogs.alert('Please login online mode to view PDF.', 'Error');
  return false;
}

export async function promiseDownloadPDF(word: DocumentWord, id: Id): Promise<File> {
  const { sessionID, companyID } = myNS.session;
  // The address opens the document to whoever has it: it goes into no message and no report.
  const address = `${myNS.config.server}file/crm/${companyID}/${word}/${id}/?sid=${sessionID}`;
  let own: Notification | undefined;
  try {
    return await downloadUnderNotice(address, `${id}${word}.pdf`, (notice) => {
      own = notice;
      viewing.invoiceResourceNotification = notice;
    });
  } finally {
    if (viewing.invoiceResourceNotification === own) viewing.invoiceResourceNotification = null;
  }
}

/** Nothing once people have been told why there is none. */
async function downloaded(word: DocumentWord, id: Id): Promise<File | undefined> {
  if (!mayGetPDF()) return undefined;
  try {
    return await promiseDownloadPDF(word, id);
  } catch (reason) {
    tellNoDownload(reason);
    return undefined;
  }
}

export async function viewPDF(word: DocumentWord, id: Id, title: string): Promise<void> {
  const file = await downloaded(word, id);
  if (file) await openDocument(file, title);
}

export async function printPDF(word: DocumentWord, id: Id): Promise<void> {
  const file = await downloaded(word, id);
  if (!file) return;
  const done = preloader.show('Printing...');
  try {
    await printer.print(file, `${documentKinds[word].title}.pdf`);
  } catch (error) {
    log_error(error);
  } finally {
    done();
  }
}
