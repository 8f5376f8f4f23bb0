import type { Id } from '../../core/values';
import { quillaven } from '../../namespace';
import { currentSession } from '../../records/session';
import { getNonDownloadedItems, type PendingJob } from '../db/job/workers-jobs';
import { markDownloaded } from './form-answers';
import { lackingForms } from './job-forms';

/**
 * Queues the download of the answers with which forms of a job begin, and gives a promise for each,
 * for whoever wants to wait. Those that wait in the queue already are left out.
 */
export function queueAnswers(jobID: Id, title: string, forms: readonly Id[]): Promise<void>[] {
  const { downloader } = quillaven;
  const downloads = forms
    .filter((formID) => !downloader.isJobFormInQueue(jobID, formID))
    .map((formID) => downloader.job(jobID, formID, `${title} - Form ID #${formID}`));
  for (const download of downloads) download.catch(() => {});
  return downloads;
}

/**
 * Goes through the jobs that aren't on the device yet, the most urgent first, and on to the next as
 * soon as one form of a job has been tried. A later pass tries again what has failed.
 */
export async function processNondownloadedForms(): Promise<void> {
  const session = currentSession();
  const taken = new Set<number>();
  const missing = async (): Promise<PendingJob[]> =>
    (await getNonDownloadedItems.for(session)).filter(({ jobID }) => !taken.has(jobID));

  let jobs = await missing();
  for (let job = jobs.shift(); job && !session.signal.aborted; job = jobs.shift()) {
    taken.add(job.jobID);
    const forms = await lackingForms(job);
    const downloads = queueAnswers(job.jobID, job.title, forms);
    if (forms.length === 0) {
      await markDownloaded(job.jobID);
    } else if (downloads.length === forms.length) {
      await Promise.race(downloads).catch(() => {});
      // While it waited, other jobs may have come onto the device.
      jobs = await missing();
    }
  }
}
