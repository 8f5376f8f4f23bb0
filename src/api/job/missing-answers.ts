import { type Id, isSetId } from '../../core/values';
import { quillaven } from '../../namespace';
import { getNonDownloadedItems, type PendingJob } from '../db/job/workers-jobs';
import { recordIn } from '../db/record-in';
import { markDownloaded } from './form-answers';

interface JobForms {
  title: string;
  /** Form ids as a list or as the values of a record, mostly as JSON text. */
  forms?: unknown;
  safetyForms?: unknown;
}

/**
 * Queues the download of the answers with which a job's forms begin, each form once. Gives a
 * promise for each, for whoever wants to wait; one that was queued already is refused.
 */
export function queueAnswers(jobID: Id, job: JobForms): Promise<void>[] {
  const downloads = formsOf(job).map((formID) =>
    quillaven.downloader.job(jobID, formID, `${job.title} - Form ID #${formID}`),
  );
  for (const download of downloads) download.catch(() => {});
  return downloads;
}

const formsOf = ({ forms, safetyForms }: JobForms): Id[] => {
  const ids = [forms, safetyForms].flatMap((list): unknown[] =>
    Object.values(typeof list === 'string' ? recordIn(list) : (list ?? {})),
  );
  return [...new Map(ids.filter(isSetId).map((id) => [String(id), id])).values()];
};

/**
 * Goes through the jobs that aren't on the device yet, the most urgent first, and on to the next as
 * soon as one form of a job has been tried. A later pass tries again what has failed.
 */
export async function processNondownloadedForms(): Promise<void> {
  const taken = new Set<number>();
  const missing = async (): Promise<PendingJob[]> =>
    (await getNonDownloadedItems()).filter(({ jobID }) => !taken.has(jobID));

  let jobs = await missing();
  for (let job = jobs.shift(); job; job = jobs.shift()) {
    taken.add(job.jobID);
    const downloads = queueAnswers(job.jobID, job);
    if (downloads.length === 0) await markDownloaded(job.jobID);
    // While it waited, other jobs may have come onto the device.
    else if (await Promise.race(downloads.map(hasWaited))) jobs = await missing();
  }
}

/** Ends with the download. One that the queue refuses, because it has it already, took no time. */
const hasWaited = (download: Promise<void>): Promise<boolean> =>
  download.then(
    () => true,
    (reason) => reason !== 'In queue.',
  );
