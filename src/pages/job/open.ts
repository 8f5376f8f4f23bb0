import { log_error } from '../../api/base/log-error';
import type { ListedForm } from '../../api/db/form/catalogue';
import { saved } from '../../api/db/form/saved';
import type { ListedJob } from '../../api/db/job/listed-jobs';
import { load as loadRow } from '../../api/db/job/listed-jobs';
import { time } from '../../api/db/job/time';
import { downloadAnswers } from '../../api/job/form-answers';
import type { Id } from '../../core/values';
import { pages } from '../../page-kit';
import { endClock, keptClock } from './clock/kept-clock';
import { readJob } from './read-job';
import tJobPage from './tJobPage.hbs';
import { beginVisit, type OpenJob, type Visit, visit } from './visit';

/**
 * Shows a job of the device, unless people go elsewhere while it is read. Without one, the job that was
 * open last opens anew.
 */
export async function open(
  row: ListedJob | null = null,
  forms: Record<string, ListedForm> | null = null,
  from: Visit['from'] = 'joblist',
): Promise<void> {
  const job = row ? readJob(row) : visit.job;
  if (!job) return;
  const { jobID } = job;
  const primaryContactPhone = row ? (row.primaryContactPhone ?? '') : visit.primaryContactPhone;
  endClock();
  beginVisit({ job, jobID, from, primaryContactPhone });
  if (forms) visit.forms = forms;
  bringAnswers(job, [job.safetyForms, job.forms]);

  // Whatever is recorded from now on comes after what the device has.
  const { driveSession, signal } = visit;
  time.getTimes.promise(jobID).then((times) => driveSession.unshift(...times), log_error);
  const navigation = pages.beginNavigation();
  const [savedList, clock] = await Promise.all([saved.jobLoad.promise(jobID), keptClock(jobID)]);
  if (signal.aborted || navigation.aborted) return;
  Object.assign(visit, { savedList, ...clock });
  pages.open('jobedit', tJobPage(job));
}

/** Reads a job of the device anew and makes it the open one. What the worker has begun goes on. */
export async function load(jobID: Id): Promise<OpenJob> {
  const { signal } = visit;
  const row = await loadRow.promise(jobID);
  if (!row) throw new Error(`Job ${jobID} isn't on the device.`);
  const job = readJob(row);
  bringAnswers(job, [job.safetyForms, job.forms, job.webForms]);
  if (!signal.aborted) Object.assign(visit, { job, jobID: job.jobID });
  return job;
}

function bringAnswers({ downloaded, jobID }: OpenJob, lists: OpenJob['forms'][]): void {
  if (Number(downloaded) !== 0) return;
  const ids = new Set(lists.flatMap((list) => Object.values(list).map(Number)));
  for (const formID of [...ids].sort((a, b) => a - b)) {
    // The form's own opening tries again.
    downloadAnswers(jobID, formID).catch(() => {});
  }
}
