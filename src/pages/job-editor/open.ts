import { log_error } from '../../api/base/log-error';
import { crm } from '../../api/crm';
import { clientName } from '../../api/db/crm/client';
import { loadByLeadID } from '../../api/db/job/lead-job';
import { leadCommands, madeFromLead } from '../../api/network/catalogue/leads';
import { diaryAlert, failureText, tellFailure } from '../../api/network/catalogue/notices';
import { schedulerCommands } from '../../api/network/catalogue/scheduler';
import { Latest } from '../../core/latest';
import { type Id, isOn, isSetId, recordIn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { activePage, closePopup, openPopup, pageObject, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { currentSession } from '../../records/session';
import { numbersOf } from './customer/client';
import { leadOpening } from './customer/lead';
import { changeLocationIntoDropdown } from './details/location';
import { beginAnew, editor, type JobMode, type Listing, noClient, type Row } from './editor';
import { editorData } from './fetched-job';
import { fill } from './fill';
import { init } from './init';
import { readLists } from './lists';
import { POPUP } from './return';
import tJobNewPage from './tJobNewPage.hbs';
import tJobNewPopup from './tJobNewPopup.hbs';

type Opening = Parameters<typeof beginAnew>[0];

/** The editor that was asked for last is the one that opens. */
const openings = new Latest();

/**
 * Every way into the editor ends here: it begins anew with what the opening brings, and `show` puts
 * the form on the screen once the company's types of job and forms are there.
 */
async function openEditor(
  opening: Opening | Promise<Opening>,
  listing: Listing,
  show: () => Promise<void>,
): Promise<void> {
  const place = show === showPage ? pages.beginNavigation() : activePage()?.signal;
  const signal = openings.begin(currentSession().signal, place);
  const brought = await opening;
  const lists = await readLists(listing);
  if (!lists || signal.aborted) return;
  beginAnew({ ...brought, listing, ...lists });
  await show();
}

/** The page's own handler draws the form. */
async function showPage(): Promise<void> {
  pages.open('jobnew', tJobNewPage());
  const { leadID } = editor;
  await changeLocationIntoDropdown(isSetId(leadID));
}

async function showPopup(): Promise<void> {
  // One form at a time: another one's fields would be taken for this one's.
  activePage()?.element.querySelector('.job-editor')?.replaceChildren();
  closePopup(POPUP);
  openPopup(tJobNewPopup());
  init();
  await fill(editor.jobData);
}

async function isRefused(): Promise<boolean> {
  if (!isOn(quillavenState.offlineMode)) return false;
  await dialogs.alert('Unable to create Jobs in offline mode.', 'Offline Mode');
  return true;
}

/** A new job, on a page of its own. */
export async function open(_jobID: Id = 0, leadID: Id = 0, backpage: string = ''): Promise<void> {
  if (await isRefused()) return;
  const opening: Opening = { backpage: backpage || 'joblist' };
  if (isSetId(leadID)) Object.assign(opening, leadOpening(leadID, editor.leadDetails));
  await openEditor(opening, 'page', showPage);
}

/** Any job over the page: `data` is what is known of it, its dates as the fields show them. */
export async function openModal(
  _jobID: Id,
  data: object = {},
  jobMode: JobMode = 'job',
  modalSaveCallback?: Opening['modalSaveCallback'],
  leadID: Id = 0,
  backpage: string = 'modal',
): Promise<void> {
  if (await isRefused()) return;
  const jobData = { ...data } as Row;
  const opening: Opening = {
    jobMode,
    jobData,
    formData: { ...recordIn(jobData.formData) },
    maintenanceID: isSetId(jobData.maintenanceID) ? jobData.maintenanceID : 0,
    modalSaveCallback,
    backpage,
  };
  if (isSetId(leadID)) Object.assign(opening, leadOpening(leadID, editor.leadDetails));
  await openEditor(opening, 'popup', showPopup);
}

/**
 * What a new job takes over from a client of the device, with what else is known of it. A client that
 * isn't there leaves it open.
 */
async function clientOpening(
  clientID: Id,
  contactID: Id,
  known: Opening,
  details?: Opening['details'],
): Promise<Opening> {
  const [client, contact] = await Promise.all([
    crm.loadClientSimplePromise(clientID).catch(log_error),
    crm.loadContact(contactID).catch(log_error),
  ]);
  return {
    ...known,
    crmDetails: {
      ...noClient,
      crmID: clientID,
      contactID,
      billingName: client ? clientName(client) : '',
      contactName: contact ? contact.name : '',
      ...numbersOf(client || undefined),
    },
    details: {
      jobBillingID: clientID,
      jobContactID: contactID,
      jobnew_leadID: 0,
      jobLocation: client?.primaryAddress ?? '',
      ...details,
    },
  };
}

/** A new job for a client. */
export async function newFromCRM(clientID: Id, contactID: Id, backpage = ''): Promise<void> {
  await openEditor(clientOpening(clientID, contactID, { backpage }), 'client', showPage);
}

/** A new job for a quote or an invoice that has none yet. */
export async function newFromInvoice(
  documentID: Id,
  clientID: Id,
  contactID: Id,
  backpage: string,
  number: Id,
): Promise<void> {
  const invoice = { id: documentID, text: `#${number}` };
  const { selectedInvoice } = editor;
  const opening = clientOpening(clientID, contactID, { selectedInvoice, backpage }, { invoice });
  await openEditor(opening, 'popup', showPage);
}

/** The job that a lead has become, or a new one. */
export async function openFromLead(leadID: Id): Promise<void> {
  const session = currentSession();
  const job = await loadByLeadID.promise(leadID).catch(log_error);
  if (job) {
    editor.leadID = leadID;
    const list = await pageObject('joblistPage');
    await list.openJob(job.jobID).catch(tellFailure);
    return;
  }
  try {
    editor.leadDetails = await leadCommands.loadLead.for(session, leadID);
  } catch (failure) {
    if (!session.signal.aborted) await dialogs.alert(failureText(failure));
    return;
  }
  const [related] = madeFromLead(editor.leadDetails.relatedto, 'job');
  if (related === undefined) {
    await openModal(0, {}, 'job', undefined, leadID, 'leadlist');
    return;
  }
  try {
    const { data } = await schedulerCommands.getJobDetails.for(session, 'job', related);
    const begins = isSetId(data.nextDate) ? data.nextDate : data.startDate;
    await openModal(related, editorData(data, begins));
  } catch (failure) {
    if (!session.signal.aborted) diaryAlert(failure);
  }
}
