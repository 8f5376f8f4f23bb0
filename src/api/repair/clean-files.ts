import { type Id, isOn, isSetId } from '../../core/values';
import { quillavenState } from '../../namespace';
import type { FilePath } from '../../platform/files/path';
import type { Entry } from '../../platform/files/types';
import { currentSession } from '../../records/session';
import { log_error } from '../base/log-error';
import { saved } from '../db/form/saved';
import { clearDownloaded } from '../db/job/write-jobs';
import { resources } from '../db/resources/resources';
import { dataFiles, getListOfFiles } from '../file-tree/data-files';
import { JOB_CLOCK } from '../file-tree/paths';
import {
  ANSWERS,
  areAnswersSent,
  deleteStoreFolder,
  selectFiles,
  storeFileKind,
  storeIDOf,
} from '../file-tree/store-folder';
import { form } from '../form';
import { processNondownloadedForms } from '../job/missing-answers';
import { lacksSignal } from '../network/server-address';
import { uploadQueue } from '../upload/upload-queue';
import { LOG_ARCHIVE, logs } from './submit-logs';

const KEPT = ['misc', 'forms', JOB_CLOCK];

/** Job answers, signatures and documents: they come again, but only with a signal. */
const FETCHED = /^(jobs|user|r\d+)$/;

/**
 * Deletes what the device can have anew or needs no more. Forms that aren't submitted yet stay, and so
 * does whatever is on its way to the server. Tells how far it is, in per cent, and rejects when
 * something couldn't be deleted.
 */
export async function cleanFiles(tell: (percent: number) => void): Promise<void> {
  tell(0);
  const isOffLine = isOn(quillavenState.offlineMode) || lacksSignal();
  // A form that is begun from here on isn't in the list.
  const found = await dataFiles.list();
  // In a basement the worker goes on with what is there.
  const entries = isOffLine ? found.filter(({ name }) => !FETCHED.test(name)) : found;
  const begun = namesOf(await saved.listAll.promise());
  // Marked before and after: neither a break in between nor a late download leaves a wrong mark.
  if (!isOffLine) await forgetDownloads();
  let failure: unknown;
  for (const [position, entry] of entries.entries()) {
    tell(Math.ceil((position / entries.length) * 100));
    try {
      if (!(await isNeeded(entry.name, begun))) await remove(entry);
    } catch (error) {
      failure = error;
      log_error(error);
    }
  }
  if (!isOffLine) await forgetDownloads();
  // The next job may be in a basement.
  if (isSetId(currentSession().userID)) processNondownloadedForms().catch(log_error);
  if (failure) throw new Error('Some files could not be deleted. Please try again.');
}

const forgetDownloads = (): Promise<unknown> =>
  Promise.all([resources.clearDownloaded.promise(), clearDownloaded.promise()]);

/** The store folders of these forms, under every name that they have had, and their archives. */
function namesOf(forms: readonly { id: Id; timestamp: Id; startTime: Id }[]): Set<string> {
  const folders = forms.flatMap((row) => [row.id, row.timestamp, row.startTime, storeIDOf(row)]);
  return new Set(folders.flatMap((name) => [`${name}`, `${name}.zip`]));
}

async function isNeeded(name: string, begun: Set<string>): Promise<boolean> {
  if (KEPT.includes(name) || begun.has(name)) return true;
  if (name === LOG_ARCHIVE) return logs.state.isRunning;
  if ((form.inForm || form.isOpening) && String(form.storeID) === name) return true;
  const uploads = [...uploadQueue.waiting, ...uploadQueue.active];
  if (uploads.some(({ file }) => file.split('/')[0] === name)) return true;
  return name.startsWith('submitted-') && holdsChanges(name);
}

/** Changes to a form that the server holds have no row. */
async function holdsChanges(storeID: string): Promise<boolean> {
  const files = await getListOfFiles(storeID);
  const isUnsent =
    files.some(({ name }) => storeFileKind(name) === 'autosave') ||
    selectFiles('background', files).length > 0;
  const hasAnswers = files.some(({ name }) => name === ANSWERS);
  return isUnsent || (hasAnswers && !(await areAnswersSent(storeID)));
}

const remove = ({ name, kind }: Entry): Promise<void> =>
  kind === 'folder' ? deleteStoreFolder(name) : dataFiles.removeFile(name as FilePath);
