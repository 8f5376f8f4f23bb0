import { type Id, isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { type Asks, emptyOffLine, family, pageNumber, type Row, whenNew } from './command';

interface Assignee {
  name: string;
  userName: string;
}

/** A form of the job that the client fills in on the web. */
export interface WebForm {
  formID: Id;
  title: string;
  isWeb: Id;
  finished: Id;
  /** The submission, when there is one. */
  id?: Id;
  lastEmailUnixTimestamp: Id;
  lastEmailDateFormat: string;
}

interface EditedJob {
  id: Id;
  data: Row & { jobNumber: Id; orderNumber: string };
  invoiceID: Id;
  serverTime: Id;
}

const job = family('job');
const editor = job.sent({ once: whenNew('id') });

const fetched = (id: Id): Asks<{ job: Row }> => ({ id });

/** Refuses a command that makes sense only on line. */
const refusedOffLine =
  <Own extends unknown[], Reply>(
    ask: (...own: Own) => Promise<Reply>,
    reason?: string,
  ): ((...own: Own) => Promise<Reply>) =>
  (...own) =>
    isOn(quillavenState.offlineMode) ? Promise.reject(reason) : ask(...own);

export const jobs = {
  fetchJob: job.callback('fetch', fetched),
  fetchJobAsync: emptyOffLine(job.promise('fetch', fetched)),
  fetchCompletedJobs: job.quietly.promise(
    'listCompleted',
    (page: number, searchValue: string, searchOptions: Row): Asks<{ data: Row[] }> => ({
      page: pageNumber(page),
      searchValue,
      searchOptions,
    }),
  ),
  fetchAdditionalAssignees: job.quietly.promise(
    'additionalAssignees',
    (id: Id): Asks<{ payload: Assignee[] }> => ({ id }),
  ),
  checkJobWebFormsPromise: refusedOffLine(
    job.quietly.promise('checkWebforms', (id: Id): Asks<{ payload: WebForm[] }> => ({ id })),
  ),
  emailWebFormsPromise: refusedOffLine(
    job.sent({ preloader: false, once: true }).promise(
      'emailWebForms',
      (
        jobID: Id,
        webForms: Id[],
        to: string,
        subject: string,
        content: string,
      ): Asks<{ emailDates: Record<string, { formatted: string }> }> => ({
        jobID,
        webForms,
        email: { to, subject, content },
      }),
    ),
    'Cannot send email, in offline mode.',
  ),
  /** The user takes a queued job, or starts one. */
  acceptJob: family('request').callback('job', (id: Id) => ({ id })),
  /** Gives the job back to the dispatcher, unassigned. */
  rejectJob: job.callback('reject', (id: Id, data: { reason: string }) => ({ id, payload: data })),
  rescheduleJob: job.callback(
    'reschedule',
    (id: Id, data: { date: string; time: string; reason: string }) => ({ id, payload: data }),
  ),
  /** Archives the job. */
  deleteJob: job.callback('delete', (id: Id, data: { reason?: string }) => ({ id, payload: data })),
  closeJob: job.callback('close', (id: Id) => ({ id })),
  editJob: editor.callback(
    'edit',
    (id: Id, data: Row): Asks<EditedJob> => ({ id, payload: JSON.stringify(data) }),
  ),
  editRecurringJob: editor.callback(
    'editRecurring',
    (id: Id, data: Row): Asks<Pick<EditedJob, 'id' | 'data'>> => ({
      id,
      payload: JSON.stringify(data),
    }),
  ),
  editJobAttachInvoice: job.callback('attachInvoice', (id: Id, invoiceID: Id) => ({
    id,
    invoiceID,
  })),
};
