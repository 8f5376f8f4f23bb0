import { type SavedForm, SUBMITTED } from '../../../api/db/form/saved';
import { ANYONE } from '../../../api/db/job/job-row';
import { syncJobs } from '../../../api/job/refresh';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import { tellFailure } from '../../../api/network/catalogue/notices';
import { oneAtATime } from '../../../core/one-at-a-time';
import { type Id, isOn, isSetId } from '../../../core/values';
import { myNS, quillavenState } from '../../../namespace';
import { dialogs } from '../../../platform/dialogs';
import { companyFlags } from '../../../records/permissions';
import { formloader } from '../../form-loader';
import { addSession } from '../clock/time-entries';
import { isOnScreen, visit } from '../visit';
import { hasToWait } from './safety-first';

const SAFETY_FIRST = 'For your safety, please complete Safety forms first to access Job Forms.';

const alone = oneAtATime();

/** A tap on a form of the open job: takes it up again, or begins it. */
export const selectForm = (row: HTMLElement): Promise<void> =>
  alone(() => openForm(row).catch((failure) => tellFailure(failure, 'Job')));

async function openForm(row: HTMLElement): Promise<void> {
  const { jobID, savedList } = visit;
  const formID = row.getAttribute('formID') ?? '';
  if (!row.closest('#safetyFirstForms') && (await hasToWait())) {
    await dialogs.alert(SAFETY_FIRST, 'Safety First');
    return;
  }
  const isQueued = Number(visit.job?.assignedTo) === ANYONE;
  // Nobody works on a job that others may still take.
  if (isQueued) {
    await jobCommands.acceptJob.promise(jobID);
    // Until the office has confirmed whose job it is, its forms open on line only.
    syncJobs().catch(() => {});
  }
  // Whoever has left meanwhile, perhaps for another job, doesn't want the form any more.
  if (!isOnScreen(jobID)) return;
  const begun = savedList[row.getAttribute('saveID') ?? ''];
  if (begun) await resume(begun);
  else if (isSetId(formID)) await begin(formID, isQueued);
}

async function resume({ id, formID, title, status, syncSFID }: SavedForm): Promise<void> {
  if (Number(status) === SUBMITTED) return;
  if (!companyFlags(myNS.companyFlags.FLAG_TRACKING)) visit.stopGeoCoords = true;
  addSession('job', `Resumed ${title}`);
  await formloader.show(id, formID, visit.jobID, syncSFID);
}

async function begin(formID: Id, isAccepted: boolean): Promise<void> {
  const { job, jobID, forms } = visit;
  // Nobody waits for the reply: a worker without a signal isn't asked whether to send it again.
  if (!isAccepted && !isOn(quillavenState.offlineMode)) {
    jobCommands.acceptJob.promise(jobID, false).catch(() => {});
  }
  const titles = [job?.title, forms[`_${formID}`]?.title];
  const title = titles.filter((part) => part !== undefined).join(' - ');
  addSession('job', `Started ${title}`);
  const own = await formloader.extractTitle(0, formID, jobID);
  if (!isOnScreen(jobID)) return;
  await formloader.show(0, formID, jobID, 0, { title: own || title });
}
