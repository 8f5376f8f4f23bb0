import { log_error } from '../../../api/base/log-error';
import { continiousSyncMethod } from '../../../api/continuous-send-back';
import { transactionError } from '../../../api/db/error-report';
import { type SavedForm, SUBMITTED, saved } from '../../../api/db/form/saved';
import { job as jobs } from '../../../api/db/job';
import { formLists } from '../../../api/db/job/workers-jobs';
import { events } from '../../../api/events';
import { deleteStoreFolder, storeIDOf } from '../../../api/file-tree/store-folder';
import { form as openForm } from '../../../api/form';
import { formsOf } from '../../../api/job/job-forms';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import { errorAlert } from '../../../api/network/catalogue/notices';
import { errors } from '../../../api/network/errors';
import type { Failure } from '../../../api/network/gateway';
import { lacksSignal } from '../../../api/network/server-address';
import { transfers } from '../../../api/upload/abort';
import { endSending } from '../../../api/upload/send-form';
import { submitJobForm } from '../../../api/upload/submit-saved-form';
import { asyncLIB, type Cancellation, walkAlone } from '../../../core/task-runner';
import { unixTime } from '../../../core/unix-time';
import { type Id, isOn, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { currentSession, type Session } from '../../../records/session';
import { SEND_BACK_AFTER } from '../clock/buttons';
import { addSession, storeTimeEntry } from '../clock/time-entries';
import { isOnScreen, visit } from '../visit';
import { planCompletion } from './plan';
import { changeSubmitToAbort, clearProgress, showProgress, showSubmitted } from './progress';

/** Impatient taps within this time are one. */
const DOUBLE_TAP = 250;
const STEP = 'forms';

const INCOMPLETE = 'All required forms must be Submitted before Job can be Completed.';

const NO_SIGNAL = 'There is no connection';
const NO_ANSWER = "The server doesn't answer";
const NOT_SENT = 'A form could not be sent';

/** The completion of a job. It goes on when the worker leaves the job's screen. */
interface Completion {
  session: Session;
  jobID: Id;
  title: string;
  savedList: Record<string, SavedForm>;
  /** The forms that it takes, as far as they were known when it began. */
  forms: Promise<Id[]>;
  runner: asyncLIB;
  /** The sending of the latest form. It may go on when the rest has ended. */
  step?: Promise<void>;
}

/** The latest completion of each job, by the job's id. */
const completions = new Map<string, Completion>();

const isRunning = (jobID: Id): boolean =>
  completions.get(String(jobID))?.runner.cancelled === false;

/** Whether the job is being completed: the next press on its button ends that. */
export const isCompleting = (jobID: Id): boolean =>
  isRunning(jobID) || sameId(visit.completingJob, jobID);

let tap: ReturnType<typeof setTimeout> | undefined;

/**
 * Hands in the forms of the open job and closes it; pressed again meanwhile, it stops. What has gone
 * in stays in, and the next press goes on from there. Rejects, without a reason, when the job stays open.
 */
export function submit(): Promise<void> {
  clearTimeout(tap);
  return new Promise((resolve, reject) => {
    const act = (): Promise<void> => (isCompleting(visit.jobID) ? abort() : complete());
    tap = setTimeout(() => act().then(resolve, reject), DOUBLE_TAP);
  });
}

function abort(): Promise<never> {
  const { jobID, savedList } = visit;
  completions.get(String(jobID))?.runner.stop();
  for (const { id } of Object.values(savedList)) void endSending(id);
  setCompleting(jobID, false);
  void dialogs.alert('Aborted upload.', 'Job');
  return Promise.reject();
}

export function setCompleting(jobID: Id, isOn: boolean): void {
  // The worker may be at another job by now.
  if (!sameId(visit.jobID, jobID)) return;
  visit.completingJob = isOn ? jobID : 0;
  changeSubmitToAbort(isOn);
}

async function complete(): Promise<void> {
  const { job, jobID, savedList } = visit;
  const plan = job && planCompletion(job, Object.values(savedList));
  if (!plan) return refuse();

  const runner = new asyncLIB();
  const { title } = job;
  const forms = formsOnDevice(jobID).then((ids) => [...ids, ...formsOf(job)]);
  const completion = { session: currentSession(), jobID, title, savedList, forms, runner };
  const before = completions.get(String(jobID));
  completions.set(String(jobID), completion);
  setCompleting(jobID, true);
  // What somebody has stopped before is no reason to stop now.
  transfers.aborted = false;
  try {
    if (isOn(quillavenState.offlineMode) || lacksSignal()) {
      tellOpen(completion, NO_SIGNAL);
      return Promise.reject();
    }
    await before?.step?.catch(() => {});
    await sendForms(completion, plan.ready);
    if (!plan.isWhole || (await hasNewAnswers(completion)) || (await hasNewForms(completion))) {
      setCompleting(jobID, false);
      return plan.isWhole ? refuse() : Promise.reject();
    }
    if (runner.cancelled) return Promise.reject();
    await closeJob(completion);
  } finally {
    runner.stop();
  }
}

function refuse(): Promise<never> {
  void dialogs.alert(INCOMPLETE, 'Incomplete');
  return Promise.reject();
}

/** Whoever drives off has to know that the office still waits for the job. */
function tellOpen({ session, title }: Completion, reason: string): void {
  if (session.signal.aborted) return;
  const text = `${reason}, so the job "${title}" is not completed. Please complete it again later.`;
  void dialogs.alert(text, 'Job');
}

/** One after the other. The first that fails or takes too long ends it; that one may still arrive. */
async function sendForms(completion: Completion, forms: SavedForm[]): Promise<void> {
  const { runner } = completion;
  const send = (form: SavedForm): Promise<void> => {
    completion.step = sendForm(completion, form);
    return completion.step;
  };
  try {
    await walkAlone(runner, STEP, forms, send);
  } catch (failure) {
    const isStopped = runner.cancelled && !(failure as Cancellation | undefined)?.timeout;
    if (!isStopped) tellOpen(completion, navigator.onLine ? NOT_SENT : NO_SIGNAL);
    throw failure;
  } finally {
    clearProgress();
  }
}

async function sendForm(completion: Completion, form: SavedForm): Promise<void> {
  completion.session.signal.throwIfAborted();
  const { id, formID, title } = form;
  // One that was stopped too late has arrived.
  if (Number((await saved.get.promise(id)).status) !== SUBMITTED) {
    record(completion, 'job-form-submit-start', `Started to submit form ${title}`, formID);
    const { syncSFID } = await submitJobForm(id, (progress) => {
      // Photos take long on a slow line. Only one that stands still takes too long.
      completion.runner.goOnWaiting(STEP);
      showProgress(id, progress);
    });
    const note = `Successfully submitted form ${title}`;
    record(completion, 'job-form-submit-success', note, formID, syncSFID);
  }
  form.status = SUBMITTED;
  showSubmitted(id);
}

/** For a worker who isn't at the job, on its screen, it takes no time. */
function record(
  { session, jobID }: Completion,
  type: string,
  note: string,
  formID: Id = '',
  submission: Id = '',
): void {
  const now = unixTime();
  if (isOnScreen(jobID)) addSession(type, note, formID, submission);
  else {
    const entry = { type, note, startTime: now, endTime: now };
    storeTimeEntry(session, jobID, entry, { extraValue1: formID, extraValue2: submission });
  }
}

/** Closing takes the job's forms off the device: none may go that has been begun or changed meanwhile. */
async function hasNewAnswers({ jobID, savedList }: Completion): Promise<boolean> {
  if (openForm.inForm && !openForm.submittedMode && sameId(openForm.jobID, jobID)) return true;
  const forms = Object.values(await saved.jobLoad.promise(jobID));
  return forms.some(
    ({ id, status, contentHash }) =>
      Number(status) !== SUBMITTED && contentHash !== savedList[id]?.contentHash,
  );
}

/** The office may ask for more while the forms go up. */
async function hasNewForms({ jobID, forms }: Completion): Promise<boolean> {
  const known = (await forms).map(String);
  return (await formsOnDevice(jobID)).some((formID) => !known.includes(String(formID)));
}

const formsOnDevice = async (jobID: Id): Promise<Id[]> =>
  formsOf((await formLists(jobID).catch(() => undefined)) ?? {});

async function closeJob(completion: Completion): Promise<void> {
  const { session, jobID, savedList } = completion;
  try {
    await jobCommands.closeJob.for(session, jobID);
  } catch (failure) {
    const { type } = Object(failure) as Partial<Failure>;
    if (type === errors.NO_NETWORK) tellOpen(completion, NO_SIGNAL);
    else if (type === errors.TRANSPORT) tellOpen(completion, NO_ANSWER);
    else if (!session.signal.aborted) errorAlert(failure);
    return Promise.reject();
  }
  record(completion, 'job', 'Job Closed.');
  setTimeout(continiousSyncMethod, SEND_BACK_AFTER);
  // The worker hears of a failure; the next synchronisation takes the job away.
  await jobs.close.promise(jobID).catch(transactionError);
  const submitted = Object.values(savedList).filter(({ status }) => Number(status) === SUBMITTED);
  for (const form of submitted) deleteStoreFolder(storeIDOf(form)).catch(log_error);
  // Whoever has gone back to the list of jobs sees it go.
  events.OnJobSynced({ id: jobID });
  void dialogs.alert('Job submission successful.', 'Success');
  if (sameId(visit.jobID, jobID)) visit.stopGeoCoords = true;
  setCompleting(jobID, false);
}
