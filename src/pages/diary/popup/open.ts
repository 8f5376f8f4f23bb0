/*
 * Fetches the details of a job or a recurring job from the scheduler and shows them in a popup
 * whose buttons act on them. The reply has its lists of forms parsed first and is then kept in
 * `diary.viewJobData`, which the button handlers, the late filling-in of names and the refresh of
 * the forms read, so it has to be set before they run. Names and forms may arrive after the popup
 * stands, so these late steps first ask whether it is still connected.
 */
import { log_error } from '../../../api/base/log-error';
import { diaryAlert } from '../../../api/network/catalogue/notices';
import { schedulerCommands } from '../../../api/network/catalogue/scheduler';
import type { Failure } from '../../../api/network/gateway';
import { type Id, recordIn } from '../../../core/values';
import { myNS } from '../../../namespace';
import { activePage, closePopup, find, openPopup, pageObject } from '../../../page-kit';
import { appFlags } from '../../../records/permissions';
import { beginVisit, type OpenJob } from '../../job/visit';
import { POPUP } from '../moves';
import type { EventType } from '../protocol';
import { mayEdit } from '../rights';
import { diary } from '../state';
import { hasUsers, knowUsers } from '../users';
import { bindActions } from './actions';
import { fillDetails, isCompleted, type JobDetails, statusName } from './details';
import { showForms } from './forms';
import tCalendarJobDetails from './tCalendarJobDetails.hbs';
import tCalendarMaintenanceDetails from './tCalendarMaintenanceDetails.hbs';
import '../../job/job-page.css';
import './job-popup.css';

/**
 * What the caller leaves out of its options stays allowed.
 */
const everything = { canOpen: true, canEdit: true, canComplete: true, canArchive: true };

type Options = Partial<typeof everything> & {
  /** Gets the popup once it is filled. */
  onReady?(popup: HTMLElement, isCompleted: boolean): void;
};

/** Shows what the server knows of a job, or of a recurring one, with all that the worker may do with it. */
export async function openCalendarPopup(
  eventType: EventType,
  jobID: Id,
  options: Options = {},
): Promise<void> {
  const from = activePage();
  // Begun before the request so that both run side by side, and not awaited, so that slow names
  // don't hold up the popup.
  const names = knowUsers();
  // The screen on which jobs are done lists their forms and completes them.
  const [reply, jobPage] = await Promise.all([
    schedulerCommands.getJobDetails
      .promise(eventType, jobID)
      .catch((failure: Failure) => diaryAlert(failure)),
    pageObject('jobeditPage').catch(() => undefined),
  ]);
  // No popup without both the details and the job page, nor after the screen that asked has been
  // left.
  if (!reply || !jobPage || from?.signal.aborted) return;

  // `jobStatus` holds the words, while `status` keeps the number that `isCompleted` needs: 3 gives
  // 'In-Progress', and a number without a name, such as 5, gives 'Dispatched'.
  const job: JobDetails = { ...readLists(reply.data), jobStatus: statusName(reply.data) };
  diary.viewJobData = structuredClone(job);
  if (eventType === 'job') {
    beginVisit({ job: diary.viewJobData as unknown as OpenJob, jobID: job.id as Id });
  }

  // The popup is looked up by this one ID later on, so the former one goes first.
  closePopup(POPUP);
  const draw = eventType === 'maintenance' ? tCalendarMaintenanceDetails : tCalendarJobDetails;
  const isDone = eventType !== 'maintenance' && isCompleted(job);
  const canDelete = appFlags(myNS.flags.PHONE_CALENDAR_DELETE);
  const popup = openPopup(draw({ canComplete: job.canComplete, canDelete }));
  const { element } = popup;
  showControls(element, eventType, job, isDone, { ...everything, ...options });
  fillWithNames(element, job, names);
  if (eventType === 'job') showForms(element, job).catch(log_error);
  bindActions(popup, eventType);
  // The forms may still be loading when the caller gets the popup.
  options.onReady?.(element, isDone);
}

/** Nobody waits for the names of people: who has the job is told once they are known. */
function fillWithNames(popup: HTMLElement, job: JobDetails, names: Promise<void>): void {
  if (hasUsers()) {
    fillDetails(popup, job);
    return;
  }
  // Without the names `fillDetails` would write the bare user ID, so this field waits.
  const { assignedTo: _later, ...told } = job;
  fillDetails(popup, told);
  void names.then(() => {
    // Goes by the shared job, not by `job`: a quote converted meanwhile has changed only the
    // shared one.
    if (popup.isConnected) fillDetails(popup, diary.viewJobData);
  });
}

/** The lists of forms may come as text. */
function readLists(job: JobDetails): JobDetails {
  // Only lists that came as text are parsed. Records pass through as they are, and a missing list
  // stays missing.
  const lists = ['forms', 'safetyForms', 'webForms']
    .map((name) => [name, job[name]] as const)
    .filter((list): list is [string, string] => typeof list[1] === 'string');
  return { ...job, ...Object.fromEntries(lists.map(([name, text]) => [name, recordIn(text)])) };
}

/** A form over the popup has been closed: its row tells how far it is by now. */
export async function refreshForms(): Promise<void> {
  const popup = document.getElementById(POPUP);
  if (!popup?.querySelector('.calendar-job-form-attached')) return;
  const { data } = await schedulerCommands.getJobDetails.promise(
    'job',
    diary.viewJobData.id as Id,
    false,
  );
  if (popup.isConnected) await showForms(popup, readLists(data));
}

function showControls(
  popup: HTMLElement,
  eventType: EventType,
  { assignedTo }: JobDetails,
  isDone: boolean,
  { canOpen, canEdit, canComplete, canArchive }: typeof everything,
): void {
  const control = (name: string): HTMLButtonElement | null =>
    popup.querySelector(`.calendar-job-${name}`);
  const show = (name: string, isShown: boolean): void => {
    const button = control(name);
    if (button) button.hidden = !isShown;
  };
  show('open', canOpen);
  show('edit', canEdit && mayEdit(eventType, assignedTo));
  show('complete', canComplete && !isDone);
  show('archive', canArchive);
  // Once the job is done, `open` and `edit` may stay visible but can't be tapped, while `archive`
  // keeps working.
  if (!isDone) return;
  find(popup, '.calendar-job-status').textContent = 'This job has been completed.';
  for (const name of ['open', 'edit', 'complete']) {
    const button = control(name);
    if (button) button.disabled = true;
  }
}
