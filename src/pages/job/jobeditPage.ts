/*
 * Joins the pieces of the job screen into one object and keeps the screen in step with changed
 * data. jobeditPage is the visit object itself with actions added, so a field set on either is
 * seen through both. A synced job, or a change to forms, jobs or tables, leads to showAnew, while
 * a change to records reloads only the document. Following is tied to the signal of the page; the
 * sync event is registered as the module loads.
 */
import { log_error } from '../../api/base/log-error';
import { getList } from '../../api/db/form/catalogue';
import { events } from '../../api/events';
import { pages } from '../../page-kit';
import { followChanges } from '../../shell/follow-changes';
import { jobStart, startOnRoute } from './clock/buttons';
import { addSession, addSessionEx, calculate } from './clock/time-entries';
import * as timer from './clock/timer';
import { geoCoords } from './clock/trail';
import { submit } from './completion/complete';
import { changeSubmitToAbort } from './completion/progress';
import { loadAdditionalDetails } from './details/additional-users';
import { emailModal } from './details/documents';
import { exit } from './exit';
import { emailWebFormModal } from './forms/email-web-forms';
import { attachForms } from './forms/lists';
import { checkDoneSafetyFirst, getSaveList } from './forms/safety-first';
import { selectForm } from './forms/select-form';
import { loadInvoiceDetails } from './invoice/panel';
import { invoiceAddPayment, invoiceShareModal } from './invoice/pay';
import { invoiceViewPDF } from './invoice/pdf';
import { openMapProgram, popupMap, showMap } from './map/job-map';
import { load, open } from './open';
import { init } from './screen';
import { isOnScreen, visit } from './visit';

/** The screen on which a worker does a job. `visit.ts` tells of its fields, `screen.ts` of its pieces. */
export const jobeditPage = Object.assign(visit, {
  open,
  load,
  init,
  exit,
  jobStart,
  attachForms,
  selectForm,
  getSaveList,
  checkDoneSafetyFirst,
  startOnRoute,
  submit,
  changeSubmitToAbort,
  onRoutePause: timer.onRoutePause,
  onRouteResume: timer.onRouteResume,
  onPauseResume: timer.onPauseResume,
  onRouteCancel: timer.onRouteCancel,
  arrived: timer.arrived,
  stopOnRoute: timer.stopOnRoute,
  onRouteInterval: timer.onRouteInterval,
  timerPauseResume: timer.timerPauseResume,
  leaveTimer: timer.leaveTimer,
  geoCoords,
  showMap,
  popupMap,
  openMapProgram,
  // The imported function takes a load as asked for unless told otherwise; callers of the page
  // object get the quiet one.
  loadInvoiceDetails: () => loadInvoiceDetails(false),
  loadAdditionalDetails,
  modals: {
    emailWebFormModal,
    emailModal,
    invoiceViewPDF,
    invoiceAddPayment,
    invoiceShareModal,
  },
  time: { addSession, addSessionEx, calculate, updateDriveTimer: timer.updateDriveTimer },

  /** The server has sent a job anew. */
  OnJobSyncedCallback({ detail }: CustomEvent): void {
    // Nobody awaits this, so a failure has to be caught here and goes to the log.
    if (isOnScreen(detail.id)) showAnew().catch(log_error);
  },
});

/** Shows the open job as the device has it now; one that it has no more stays as it was. */
async function showAnew(): Promise<void> {
  // The catalogue comes before init, so that forms which arrived after the opening can be drawn.
  visit.forms = await getList.promise();
  // A read that fails counts as a job that isn't there, and init is skipped.
  const isThere = await load(visit.jobID).catch(() => false);
  if (isThere) init();
}

pages.onInit('jobedit', ({ signal }) => {
  followChanges(['forms', 'jobs', 'tables'], signal, showAnew);
  followChanges(['records'], signal, () => loadInvoiceDetails(false));
});

events.register.OnJobSynced(jobeditPage.OnJobSyncedCallback);
