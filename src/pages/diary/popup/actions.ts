/** What people do with the job in the popup. All of it goes by the job as the server has sent it. */

import { transactionError } from '../../../api/db/error-report';
import { saved } from '../../../api/db/form/saved';
import { isOpenTo } from '../../../api/db/job/job-row';
import { close as takeOffDevice } from '../../../api/db/job/write-jobs';
import { jobCommands } from '../../../api/network/catalogue/jobs';
import { errorAlert, tellFailure } from '../../../api/network/catalogue/notices';
import { type Id, isSetId, sameId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { onTap, type Popup, pageObject, pageToShow } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { lineOf } from '../../job/invoice/edit';
import { beginVisit, type OpenJob } from '../../job/visit';
import { editorData } from '../../job-editor/fetched-job';
import { refetchEvents } from '../frame';
import { onSaveJobFromModal, POPUP } from '../moves';
import type { EventType } from '../protocol';
import { diary } from '../state';
import { fillDetails, type JobDetails } from './details';

const INVOICE = 0;
const QUOTE = 2;
/**
 * The number of the first button in `dialogs.confirm`, counted from 1: of 'Delete Job,Cancel' it
 * is 'Delete Job'. Any other answer leaves the job as it is.
 */
const YES = 1;
/** Tells the accounts screens that they lie over the diary's job. */
const FROM_POPUP = 'job-view-modal-cal';

type Action = (popup: Popup, job: JobDetails) => unknown;

/**
 * Takes the job once, when the popup is bound, so `diary.viewJobData` must be set by then. The
 * handlers keep this very object: later changes reach them only if made in place. Each key is also
 * the end of a button's class, as in `calendar-job-archive`.
 */
export function bindActions(popup: Popup, eventType: EventType): void {
  const job = diary.viewJobData;
  const actions: Record<string, Action> = {
    open,
    invoice,
    archive,
    complete,
    edit: () => edit(job, eventType),
  };
  for (const [name, act] of Object.entries(actions)) {
    onTap(popup.element, `.calendar-job-${name}`, () => act(popup, job));
  }
}

async function open({ close }: Popup, job: JobDetails): Promise<void> {
  if (!isOpenTo(myNS.session.userID, job)) {
    await dialogs.alert('Unable to open this job as it is not assigned to you.', 'Job');
    return;
  }
  const list = await pageToShow('joblistPage').catch(() => undefined);
  list?.openJob(job.id as Id, 'calendar').catch((failure) => tellFailure(failure));
  if (list) close();
}

async function invoice({ close }: Popup, job: JobDetails): Promise<void> {
  const { id, invoiceID, invoiceType, crmid, billingName } = job;
  // An ID above 0 means that an invoice or a quote exists, which is shown while the popup stays. A
  // missing ID compares as false, and a new invoice begins.
  if (Number(invoiceID) > 0) {
    const kind = Number(invoiceType) === QUOTE ? 'quote' : 'invoice';
    const view = await pageToShow('invoiceviewPage').catch(() => undefined);
    view?.openModal(invoiceID as Id, kind, FROM_POPUP);
    return;
  }
  const values = {
    lineitems: { 0: lineOf(job) },
    reference: id,
    clientid: crmid,
    billingname: billingName,
  };
  const editor = await pageToShow('invoiceEditPage').catch(() => undefined);
  if (!editor) return;
  // The visit begins only now that the editor is there, so a page that fails to load leaves the
  // former visit alone. The copy keeps changes to the visit's job out of the popup's.
  beginVisit({ job: structuredClone(job) as unknown as OpenJob, jobID: id as Id });
  editor.openInvoiceModal(0, 'invoice', FROM_POPUP, values, 0);
  close();
}

/** The job's quote may become an invoice above the popup. */
window.addEventListener('quote.converted', ({ detail: { quoteID, invoice } }) => {
  const job = diary.viewJobData;
  if (!sameId(job.invoiceID, quoteID)) return;
  const { id: invoiceID, invoiceNumber } = invoice;
  // Changed in place, since the popup's handlers hold this object. When quote 12 has become
  // invoice 40, the next tap on the invoice button opens 40 as an invoice.
  Object.assign(job, { invoiceID, invoiceNumber, invoiceType: INVOICE });
  const popup = document.getElementById(POPUP);
  if (popup) fillDetails(popup, { invoiceNumber, invoiceType: INVOICE });
});

async function archive({ close }: Popup, { id }: JobDetails): Promise<void> {
  const question = 'Are you sure you wish to archive this job?';
  if ((await dialogs.confirm(question, 'Delete Job', 'Delete Job,Cancel')) !== YES) return;
  try {
    await jobCommands.deleteJob.promise(id as Id, {});
  } catch (failure) {
    errorAlert(failure);
    return;
  }
  // The server has agreed by now; had it refused, the popup and the device's copy would both have
  // stayed. A failure on the device is reported, and the calendar is fetched anew all the same.
  close();
  await takeOffDevice.promise(id as Id).catch(transactionError);
  refetchEvents();
}

async function complete({ close }: Popup, { id }: JobDetails): Promise<void> {
  const question = 'Are you sure you wish to complete this job?';
  if ((await dialogs.confirm(question, 'Complete Job', 'Complete Job,Cancel')) !== YES) return;
  const jobPage = await pageObject('jobeditPage');
  const savedList = await saved.jobLoad.promise(id as Id);
  // `submit` gets no arguments, so the page is given the job's saved forms beforehand. If it
  // rejects, the popup stays open.
  Object.assign(jobPage, { savedList, stopGeoCoords: true });
  const isDone = await jobPage.submit().then(
    () => true,
    () => false,
  );
  if (!isDone) return;
  refetchEvents();
  close();
}

async function edit(job: JobDetails, eventType: EventType): Promise<void> {
  // The next date goes before the start date wherever it is set. The popup stays under the editor
  // until `onSaveJobFromModal` closes it.
  const begins = isSetId(job.nextDate) ? job.nextDate : job.startDate;
  const editor = await pageToShow('jobnewPage').catch(() => undefined);
  const data = editorData(structuredClone(job), begins);
  await editor?.openModal(job.id as Id, data, eventType, onSaveJobFromModal);
}
