import type { Id } from '../../core/values';
import { promiseOrCallbacks } from '../base/callbacks';
import { file } from '../file/file';
import { paths } from '../file-tree/paths';
import { downloadAnswers, loadAnswers, storedAnswers } from './form-answers';
import { processNondownloadedForms } from './missing-answers';
import { syncJobs } from './refresh';
import { addJobHistory, status } from './status-change';
import { storeJob } from './store-job';

/** What screens do with the worker's jobs, as `quillaven.api.job`. */
export const job = {
  status,
  addJobHistory,
  update: promiseOrCallbacks(storeJob),
  updatePromise: storeJob,
  downloadPromise: downloadAnswers,
  /** The answers with which a form of a job begins. */
  loadJobData: {
    exists: (jobID: Id, formID: Id, yes?: (file: File) => void, no?: () => void) =>
      file.exists(paths.dir.jobs(), `${jobID}.${formID}.json`, yes, no),
    begin: promiseOrCallbacks(storedAnswers),
    promise: loadAnswers,
  },
  processNondownloadedForms,
  syncJobs,
};
