import { log_error } from '../../../api/base/log-error';
import { crm } from '../../../api/crm';
import { transactionError } from '../../../api/db/error-report';
import { lead } from '../../../api/db/lead';
import { type Lead, leadCommands, madeFromLead } from '../../../api/network/catalogue/leads';
import { failureText } from '../../../api/network/catalogue/notices';
import type { Failure } from '../../../api/network/gateway';
import { date } from '../../../core/dates';
import { type Id, isOn, isSetId, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { activePage, fillForm, find, on, pages, pageToShow, readForm } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession, type Session } from '../../../records/session';
import { followChanges, showNews } from '../../../shell/follow-changes';
import {
  addEmptyDetail,
  detailsChange,
  followDetails,
  typeChange,
} from '../../client/details/detail-editor';
import '../../client/location/location.css';
import '../leads.css';
import { radioClientType, searchBilling, selectBilling, showClient } from './client';
import { prepareCloseDate } from './close-date';
import { newNote, showHistory } from './notes';
import { backButton, save, withSavedLead } from './save';
import {
  leadStatusChange,
  pipelineChange,
  showPipelineAndStage,
  updateLeadStatusDropdown,
} from './stages';
import { editor, inEditor } from './state';
import tLeadNewPage from './tLeadNewPage.hbs';

/** The form in which people add a lead, follow it, and turn it into a job, a quote or an invoice. */
export const leadnewPage = Object.assign(editor, {
  open,
  newFromCRM,
  init,
  save,
  backButton,
  updateLeadStatusDropdown,
  pipelineChange,
  leadStatusChange,
  radioClientType,
  searchBilling,
  selectBilling,
  addCustomDetail,
  detailsChange,
  typeChange,
  newNote,
});

/** A lead, 0 for a new one that begins with these values. */
async function open(id: Id | false = 0, values?: Partial<Lead> | false): Promise<void> {
  if (isOn(quillavenState.offlineMode)) {
    await dialogs.alert('Unable to create Leads in offline mode.', 'Offline Mode');
    return;
  }
  const comesBack = RETURNS.includes(activePage()?.name ?? '');
  if (comesBack && isSetId(id) && sameId(editor.leadData.id, id)) {
    await showAgain(id);
    return;
  }
  const signal = pages.beginNavigation();
  await show(signal, isSetId(id) ? id : 0, async (session) =>
    isSetId(id) ? leadCommands.loadLead.for(session, id) : values || {},
  );
  // Nobody is kept on a document because its lead can't be had.
  if (comesBack && !signal.aborted) backButton();
}

/** From these pages people come back to the lead of a quote or an invoice. */
const RETURNS = ['invoiceview', 'invoiceedit'];

/**
 * The lead as people left it, also without a signal. What has become of it follows, and takes nothing
 * that they have typed since.
 */
async function showAgain(id: Id): Promise<void> {
  const page = pages.open('leadnew', tLeadNewPage());
  const typed = (): string => JSON.stringify(readForm(inEditor('#form-newlead')));
  const before = typed();
  const asking = leadCommands.loadLead.for(currentSession(), id, false);
  await showNews<Partial<Lead>>(page.signal, editor.leadData, asking, (leadData) => {
    editor.leadData = leadData;
    if (typed() === before) {
      pages.open('leadnew', tLeadNewPage(), { animate: false });
    } else {
      showHistory();
      offerDocuments();
    }
  });
}

/** A new lead for a client and one of its contacts. */
async function newFromCRM(clientID: Id, contactID: Id): Promise<void> {
  await show(pages.beginNavigation(), 0, async () => {
    const [client, contact] = await Promise.all([
      crm.loadClientSimplePromise(clientID).catch(log_error),
      crm.loadContact(contactID).catch(log_error),
    ]);
    return {
      clientID,
      contactID,
      ...(client && { clientName: client.companyName }),
      ...(contact && { contactName: contact.name }),
    };
  });
}

/** The company's stages and pipelines. */
const readStages = (session: Session) =>
  Promise.all([lead.list.for(session), lead.pipeline.list.for(session)]);

/** People stay where they are until the lead is there. */
async function show(
  signal: AbortSignal,
  id: Id,
  read: (session: Session) => Promise<Partial<Lead>>,
): Promise<void> {
  const session = currentSession();
  const lists = await readStages(session).catch(transactionError);
  if (!lists || session.signal.aborted) return;
  const [leadStatus, pipeline] = lists;
  const leadData = await read(session).catch((failure: Failure) => {
    if (!session.signal.aborted) window.alert(failureText(failure));
  });
  if (!leadData || signal.aborted) return;
  Object.assign(editor, { id, leadData, leadStatus, pipeline, detailNumber: 0 });
  pages.open('leadnew', tLeadNewPage());
}

function init(): void {
  const page = activePage();
  if (page?.name !== 'leadnew') return;
  const { id, leadData } = editor;
  showPipelineAndStage();
  const dateCreated = date('d M Y h:i a');
  fillForm(inEditor('#form-newlead'), { dateCreated, ...textsOf(leadData), id });
  prepareCloseDate(inEditor('#leadDueDate'), leadData.expectedCloseDate || '');
  showClient();
  showHistory();
  offerDocuments();
  bind(page.element);
}

/** What is missing comes as false. */
const textsOf = (leadData: Partial<Lead>): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(leadData).map(([name, value]) => [name, value === false ? '' : value]),
  );

/** People open the first quote or invoice that there is. With an invoice, no quote is needed. */
function offerDocuments(): void {
  const { relatedto } = editor.leadData;
  const [quoteID = 0] = madeFromLead(relatedto, 'quo');
  const [invoiceID = 0] = madeFromLead(relatedto, 'inv');
  inEditor('.new-lead-quote').dataset.quoteId = String(quoteID);
  inEditor('.new-lead-quote').hidden = isSetId(invoiceID);
  inEditor('.new-lead-invoice').dataset.invoiceId = String(invoiceID);
}

function bind(page: HTMLElement): void {
  const taps: Record<string, (tapped: HTMLElement) => unknown> = {
    '.lead-back': backButton,
    '.new-lead-save': () => save(),
    '.new-lead-job': () =>
      withSavedLead(async (id) => (await pageToShow('jobnewPage')).openFromLead(id)),
    '.new-lead-quote': ({ dataset }) => openDocument('quote', dataset.quoteId),
    '.new-lead-invoice': ({ dataset }) => openDocument('invoice', dataset.invoiceId),
    '#buttonLeadSearchContact': searchBilling,
    '.btn-add-lead-custom': addCustomDetail,
    '.lead-addnote': newNote,
    '.job-client-email': async (link) => (await pageToShow('joblistPage')).swipe.email(link),
    '.job-client-sms': async (link) => (await pageToShow('invoicelistPage')).smsModal(link),
  };
  for (const [selector, act] of Object.entries(taps)) {
    on(page, 'click', selector, (_event, tapped) => void act(tapped));
  }
  on(page, 'change', '[name="clientType"]', radioClientType);
  on(page, 'change', '#leadPipelineStatus', pipelineChange);
  on(page, 'change', '#leadStatus', leadStatusChange);
  followDetails(find(page, '.lead-custom-field-container'));
}

async function openDocument(kind: 'quote' | 'invoice', documentID?: Id): Promise<void> {
  if (isSetId(documentID)) {
    const wantsNew = await window.invoiceviewPage?.open(documentID, kind, 'leadview');
    if (!wantsNew) return;
  }
  withSavedLead(async (id) =>
    (await pageToShow('invoiceEditPage')).openFromLead(id, kind, 'leadview'),
  );
}

function addCustomDetail(): void {
  addEmptyDetail(editor, inEditor('.lead-custom-field-container'));
}

pages.onInit('leadnew', ({ signal }) => {
  init();
  // On a new phone people may write their first lead before its stages are there.
  followChanges(['stages'], signal, async () => {
    if (Object.keys(editor.leadStatus).length > 0) return;
    const [leadStatus, pipeline] = await readStages(currentSession());
    if (signal.aborted) return;
    Object.assign(editor, { leadStatus, pipeline });
    showPipelineAndStage();
  });
});
