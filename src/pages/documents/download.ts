/** The copies of documents on the phone: downloads them, and deletes them again. */

import { log_error } from '../../api/base/log-error';
import { fileNameOf } from '../../api/db/resources/document';
import { resources } from '../../api/db/resources/resources';
import { deleteFile, exists } from '../../api/file-tree/data-files';
import { paths } from '../../api/file-tree/paths';
import { resource } from '../../api/resource';
import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';
import type { DocumentRow } from './grouping';

/**
 * Looks on the phone itself, not at what the database says. It needs no more than the `file`
 * field, so a row whose other fields are still to be filled in can be checked too.
 */
export const fileOf = async ({ file }: Pick<DocumentRow, 'file'>): Promise<File | undefined> =>
  exists(paths.dir.resource(), fileNameOf({ file }));

interface Arrival {
  file: Promise<File | undefined>;
  /** Where people wait for it. */
  places: Set<Element>;
}

/** Documents on their way. */
const arriving = new Map<Id, Arrival>();

/**
 * The document's file, downloaded if need be and if people agree. A second tap at the same place gives
 * nothing; whoever has left it gets the file where they tap next.
 */
export async function downloadIfNeeded(
  document: DocumentRow,
  place: Element,
): Promise<File | undefined> {
  const { id } = document;
  // Nothing is awaited between this look and the entry set below, so two quick taps can't both
  // start a download.
  const underWay = arriving.get(id);
  if (underWay?.places.has(place)) return undefined;
  if (underWay) {
    // A tap at another place joins the work under way: it gets the same promise, and people aren't
    // asked twice.
    underWay.places.add(place);
    return underWay.file;
  }
  // The entry goes whether the work ends with a file, a refusal or an error; otherwise the next
  // tap at this place would get nothing. The callback runs later than the `set` below, so it can't
  // delete too early.
  const file = findOrDownload(document).finally(() => arriving.delete(id));
  arriving.set(id, { file, places: new Set([place]) });
  return file;
}

async function findOrDownload(document: DocumentRow): Promise<File | undefined> {
  const file = await fileOf(document);
  const isCurrent = await isDownloaded(document);
  // Offline, an outdated copy is better than none. Online, a copy that is there while `downloaded`
  // is 0 leads to the question about a newer version.
  if (file && (isCurrent || isOn(quillavenState.offlineMode))) return file;
  if (isOn(quillavenState.offlineMode)) {
    void dialogs.alert(
      'This resource is not on your phone. It can be downloaded once you are out of offline mode.',
      'Offline Mode',
    );
    return;
  }
  // Who declines gets the older copy if there is one. Who agrees and then has no luck gets
  // undefined, even with an older copy on the phone.
  return (await wantsDownload(file !== undefined, isCurrent)) ? download(document) : file;
}

/** Since the list was drawn the document may have come by itself. */
async function isDownloaded(document: DocumentRow): Promise<boolean> {
  if (Number(document.downloaded) !== 0) return true;
  const { downloaded = 0 } = await resources.fetchData.promise(document.id);
  // Kept on the row, so that once the document has come, the next tap needs no query.
  document.downloaded = Number(downloaded);
  return document.downloaded !== 0;
}

async function wantsDownload(isThere: boolean, isCurrent: boolean): Promise<boolean> {
  // Nothing but the answer 1 counts as a yes.
  return (await askAboutDownload(isThere, isCurrent)) === 1;
}

function askAboutDownload(isThere: boolean, isCurrent: boolean): Promise<number> {
  if (isThere) {
    return dialogs.confirm(
      'Would you like to download the newer version?',
      'Download new version?',
      'Ok,Cancel',
    );
  }
  if (isCurrent) {
    return dialogs.confirm(
      'This resource can not be found on the phone, would you like to try and download again?',
    );
  }
  return dialogs.confirm(
    'This resource has not been downloaded. Do you wish to download it?',
    'Download',
    'Ok,Cancel',
  );
}

async function download(document: DocumentRow): Promise<File | undefined> {
  const { id } = document;
  tellStatus(id, 'Downloading...');
  try {
    const file = await resource.download(document, {
      onProgress({ lengthComputable, loaded, total }) {
        if (!lengthComputable) return;
        // Rounded down, so that 995 of 1000 bytes show 99% and "Downloaded" waits for the last
        // byte.
        const share = Math.floor((loaded / total) * 100);
        tellStatus(id, share === 100 ? 'Downloaded' : `Downloading...${share}%`);
      },
    });
    document.downloaded = 1;
    tellStatus(id, 'Downloaded');
    // A failure here is only logged: the file has come, and people get it all the same.
    await markDownloaded(document).catch(log_error);
    return file;
  } catch (error) {
    const why = 'Failed to download, please check your internet connection and try again.';
    tellStatus(
      id,
      error instanceof DeviceFullError ? error.message : `${fileNameOf(document)} ${why}`,
    );
  }
}

/** The server's lists don't say from when a document is. */
const markDownloaded = (document: DocumentRow): Promise<void> =>
  document.dateModified === undefined
    ? resources.setDownloaded.promise(document.id, true)
    : resources.fileArrived.promise(document);

export async function deleteDownload(document: DocumentRow): Promise<void> {
  // The database comes first. If it refuses, row and file stay as they were; if only the deletion
  // fails, the document counts as not downloaded and a tap offers it again.
  await resources.setDownloaded.promise(document.id, false);
  document.downloaded = 0;
  await deleteFile(paths.dir.resource(), fileNameOf(document));
  tellStatus(document.id, 'Deleted');
}

/** A document may stand in a list and in another over it. */
function tellStatus(id: Id, status: string): void {
  // Here `document` is the page, not a row. The attribute selector finds every element with this
  // id, where `getElementById` would stop at the first.
  for (const line of document.querySelectorAll(`[id="resource_status_${id}"]`)) {
    line.textContent = `Status: ${status}`;
  }
}
