import { dialogs } from '../platform/dialogs';
import type { TransferOptions } from '../platform/transfer';
import { promiseOrCallbacks } from './base/callbacks';
import { ownCompanyID } from './db/own-company';
import { type CompanyDocument, fileNameOf } from './db/resources/document';
import { resources } from './db/resources/resources';
import { createDirectory, inFolder } from './file-tree/data-files';
import { paths } from './file-tree/paths';
import { download } from './network/download';

/** Brings a document's file into the company's folder. Its row stays as it is. */
async function downloadDocument(
  document: Pick<CompanyDocument, 'file' | 'url'>,
  options?: TransferOptions,
): Promise<File> {
  const name = fileNameOf(document);
  if (!name) {
    const text = 'Error with resource, please contact your supervisor to re-upload this document.';
    void dialogs.alert(text, 'Error');
    throw new Error(text);
  }
  const folder = paths.dir.resource(ownCompanyID());
  await createDirectory(folder);
  return download(document.url, inFolder(folder, name), options);
}

/** The company's documents, as `quillaven.api.resource`. */
export const resource = {
  /** Writes the row of a document, or takes it away when the server has removed the document. */
  update: promiseOrCallbacks(resources.update.promise),
  download: promiseOrCallbacks(downloadDocument),
};
