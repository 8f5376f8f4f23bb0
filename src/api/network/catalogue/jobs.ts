/*
 * Builds the commands on jobs, from fetching and listing to editing, closing and e-mailing web
 * forms. Each pairs an operation name with a function that makes its fields, and the maker it
 * comes from decides whether it may be sent again. Two wrappers settle what happens off line: one
 * gives an empty record, the other rejects.
 */
import { type Id, isOn, isSetId, recordIn, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import {
  type Asks,
  type Command,
  emptyOffLine,
  family,
  pageNumber,
  promiseCommand,
  type Row,
  whenNew,
} from './command';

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

/**
 * The reply to `editJob`; of `editRecurringJob` only `id` and `data` are declared.
 */
interface EditedJob {
  id: Id;
  data: Row & { jobNumber: Id; orderNumber: string };
  invoiceID: Id;
  serverTime: Id;
}

/**
 * Sets the `type` of the commands below except `acceptJob`, which travels as type `request` with
 * the operation `job`.
 */
const job = family('job');

/** A job that is new, gets an invoice made or moves the rest of its series would do so again. */
function makesMore(command: Row): boolean {
  // The edit commands carry their payload as JSON text, so its fields have to be read back out of
  // that.
  const { invoiceID, updateJobType, startUnixDueTime }: Row = {
    ...recordIn(command.payload),
  };
  const movesSeries = sameId(updateJobType, 1) && isSetId(startUnixDueTime);
  // The job's own id stands beside the payload, not in it. Editing job 7 with `invoiceID:
  // 'automatic'` gives true, so it is never sent again; with no invoice and no series move it
  // gives false, and the worker may be asked to retry. A missing invoice becomes the text
  // "undefined", which doesn't match.
  return whenNew('id')(command) || movesSeries || /^automatic/.test(String(invoiceID));
}
/**
 * As `once` is a function here, the choice is made for each command after its fields are complete.
 */
const editor = job.sent({ once: makesMore });

const fetched = (id: Id): Asks<{ job: Row }> => ({ id });

/** Refuses a command that makes sense only on line. */
const refusedOffLine = <Own extends unknown[], Reply>(
  { promise }: Command<Own, Reply>,
  reason?: string,
): Command<Own, Reply>['promise'] =>
  promiseCommand((...own) =>
    isOn(quillavenState.offlineMode) ? Promise.reject(reason) : promise(...own),
  );

/**
 * Shared by two entries of the table: off line `fetchJob.promise` rejects, while `fetchJobAsync`
 * gives an empty record.
 */
const fetchJob = job.repeatable.command('fetch', fetched);

/**
 * Only the two edits send their payload as JSON text; rejecting, rescheduling and deleting send it
 * as an object.
 */
export const jobCommands = {
  fetchJob,
  fetchJobAsync: emptyOffLine(fetchJob),
  fetchCompletedJobs: job.repeatable.quietly.promise(
    'listCompleted',
    (page: number, searchValue: string, searchOptions: Row): Asks<{ data: Row[] }> => ({
      page: pageNumber(page),
      searchValue,
      searchOptions,
    }),
  ),
  fetchAdditionalAssignees: job.repeatable.quietly.promise(
    'additionalAssignees',
    (id: Id): Asks<{ payload: Assignee[] }> => ({ id }),
  ),
  checkJobWebFormsPromise: refusedOffLine(
    job.repeatable.quietly.command(
      'checkWebforms',
      (id: Id): Asks<{ payload: WebForm[] }> => ({ id }),
    ),
  ),
  emailWebFormsPromise: refusedOffLine(
    job.sent({ preloader: false, once: true }).command(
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
  acceptJob: family('request').repeatable.command('job', (id: Id) => ({ id })),
  /** Gives the job back to the dispatcher, unassigned. */
  rejectJob: job.repeatable.command('reject', (id: Id, data: { reason: string }) => ({
    id,
    payload: data,
  })),
  rescheduleJob: job.repeatable.command(
    'reschedule',
    (id: Id, data: { date: string; time: string; reason: string }) => ({ id, payload: data }),
  ),
  /** Archives the job. */
  deleteJob: job.repeatable.command('delete', (id: Id, data: { reason?: string }) => ({
    id,
    payload: data,
  })),
  closeJob: job.sent({ once: false, asksNobody: true }).command('close', (id: Id) => ({ id })),
  editJob: editor.command(
    'edit',
    (id: Id, data: Row): Asks<EditedJob> => ({ id, payload: JSON.stringify(data) }),
  ),
  editRecurringJob: editor.command(
    'editRecurring',
    (id: Id, data: Row): Asks<Pick<EditedJob, 'id' | 'data'>> => ({
      id,
      payload: JSON.stringify(data),
    }),
  ),
  editJobAttachInvoice: job.repeatable.command('attachInvoice', (id: Id, invoiceID: Id) => ({
    id,
    invoiceID,
  })),
};
