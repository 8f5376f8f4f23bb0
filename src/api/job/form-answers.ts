import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { preloader } from '../../page-kit';
import { transactionError } from '../db/error-report';
import { formLists } from '../db/job/workers-jobs';
import { setDownloaded } from '../db/job/write-jobs';
import { dataFiles } from '../file-tree/data-files';
import { getJSON } from '../file-tree/json-file';
import { writeJson } from '../file-tree/json-text';
import { paths } from '../file-tree/paths';
import { downloadJSON } from '../network/download';
import { lackingForms, noteArrival } from './job-forms';

declare global {
  interface WindowEventMap {
    /** The job with this id can be done without a signal. */
    'job.downloaded': CustomEvent<Id>;
  }
}

/**
 * Fetches the answers with which a form of a job begins. With the last one's the job counts as on the
 * device: sooner, a phone that is switched off in between would never fetch the others.
 */
export async function downloadAnswers(jobID: Id, formID: Id, mark = true): Promise<void> {
  const path = paths.load.job(jobID, formID);
  const before = formLists(jobID).catch(() => undefined);
  await downloadJSON(paths.url.job(jobID, formID), path, { reconfirm: false, nothing: {} });
  if (mark) markIfWhole(jobID, formID, (await before)?.id).catch(transactionError);
}

async function markIfWhole(jobID: Id, formID: Id, rowBefore?: Id): Promise<void> {
  const job = await formLists(jobID);
  if (job && job.id !== rowBefore) {
    // The server has sent the job anew meanwhile. These answers may be out of date, and may have come last.
    await downloadAnswers(jobID, formID).catch(() => {});
    return;
  }
  if (job) noteArrival(job, formID);
  if (!job || (await lackingForms(job)).length === 0) await markDownloaded(jobID);
}

/** Notes that a job can be done without a signal. */
export async function markDownloaded(jobID: Id): Promise<void> {
  await setDownloaded(jobID);
  window.dispatchEvent(new CustomEvent('job.downloaded', { detail: jobID }));
}

/**
 * Keeps answers that the phone itself has written for the forms of a job. Those of the forms in `newer`
 * take the place of what is there; others are kept where there is nothing yet.
 */
export async function keepAnswers(
  jobID: Id,
  answers: Readonly<Record<string, object>>,
  newer: readonly string[],
): Promise<void> {
  for (const [formID, ofForm] of Object.entries(answers)) {
    const path = paths.load.job(jobID, formID);
    const isKept = newer.includes(formID) || !(await dataFiles.kind(path));
    if (isKept) await dataFiles.write(path, writeJson(ofForm));
  }
}

export const storedAnswers = (jobID: Id, formID: Id): Promise<unknown> =>
  getJSON(paths.load.job(jobID, formID), {});

/** Off line, answers that aren't on the device stay missing. */
export async function loadAnswers(jobID: Id, formID: Id): Promise<unknown> {
  try {
    return await storedAnswers(jobID, formID);
  } catch (error) {
    if (isOn(quillavenState.offlineMode)) throw error;
    await downloadAnswers(jobID, formID);
    preloader.hide();
    return storedAnswers(jobID, formID);
  }
}
