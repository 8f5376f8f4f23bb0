import { log_error } from '../../../api/base/log-error';
import { lead } from '../../../api/db/lead';
import { leadCommands } from '../../../api/network/catalogue/leads';
import type { Failure } from '../../../api/network/gateway';
import { Latest } from '../../../core/latest';
import { type Id, isOn, sameId } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import {
  find,
  GLOBAL_TOAST,
  loadedPage,
  on,
  pageOf,
  pages,
  searchBar,
  VirtualList,
} from '../../../page-kit';
import { currentSession } from '../../../records/session';
import { followChanges } from '../../../shell/follow-changes';
import { OFF_LINE, offerAnotherTry, SPINNER } from '../../../shell/server-list';
import { encoded } from '../../../shell/template-helpers';
import { backButton, closeModal, isRefused, openModalPicker } from './picker';
import { loadLead, rowActions, smsModal } from './row-actions';
import { type ListedLead, leadRow, readLead } from './rows';
import { clear, computeFilter, inList, tellWhyEmpty } from './show';
import { listArea, stagesOnShow, state } from './state';
import { statusPicker } from './status-picker';
import '../leads.css';
import tLeadFilters from './tLeadFilters.hbs';
import tLeadListPage from './tLeadListPage.hbs';

/** About how high a row is with what most leads have. */
const ROW_HEIGHT = 144;

/**
 * The leads of a pipeline: on a page, on a client's card, or in a popup in which people pick one for
 * another screen. One of these at a time is the list's host, and `init` fills it.
 */
export const leadlistPage = Object.assign(state, {
  open(): void {
    if (isRefused()) return;
    Object.assign(state, { inModal: false, clientID: 0, leadStatusID: 'all' });
    pages.open('leadlist', tLeadListPage());
  },

  init,
  render,
  fetchLeads,
  generateLeadOptions,
  _generateHeaderBar,
  _headerBarEvents,
  initVirtualList,
  initListEvents,
  computeFilter,
  newLead,
  loadLead,
  smsModal,
  statusPicker,

  openModalPicker,
  closeModal,
  backButton,
});

/** Each visit begins with the stages, pipelines and leads as they are now. */
async function init(): Promise<void> {
  const area = listArea();
  const page = pageOf(area ?? null);
  if (!area || !page) return;
  on(page.element, 'click', '.leadlist-newlead', (_event, button) => newLead(button));
  state.leadStatusID = 'all';
  GLOBAL_TOAST.show('Swipe for more actions.', page);
  const read = Promise.all([lead.list.promise(), lead.pipeline.list.promise()]);
  const lists = await read.catch(log_error);
  // People may have left, or opened the list elsewhere.
  if (!lists || page.signal.aborted || listArea() !== area) return;
  [state.list, state.pipelines] = lists;
  if (!Object.hasOwn(state.pipelines, state.selectedPipeline)) {
    state.selectedPipeline = Object.keys(state.pipelines)[0] ?? 0;
  }
  render();
}

function render(): void {
  _generateHeaderBar();
  _headerBarEvents();
  initVirtualList();
  initListEvents();
  void fetchLeads();
}

const filters = (): HTMLElement =>
  find(pageOf(listArea() ?? null)?.element ?? document, '#leadlist_navbar');

const option = (value: Id, text: string, isChosen = false): string =>
  `<option value="${encoded(value)}"${isChosen ? ' selected' : ''}>${encoded(text)}</option>`;

/** The stages that the pipeline on show has, as markup. */
function generateLeadOptions(): string {
  const stages = stagesOnShow().map(({ id, title }) => option(id, title));
  return option('all', 'ALL') + stages.join('');
}

function _generateHeaderBar(): void {
  const pipelines = Object.entries(state.pipelines).map(([id, title]) =>
    option(id, title, sameId(id, state.selectedPipeline)),
  );
  filters().innerHTML = tLeadFilters({
    pipelines: pipelines.join(''),
    stages: generateLeadOptions(),
  });
}

function _headerBarEvents(): void {
  const bar = filters();
  on(bar, 'change', '.pipeline-list', (_event, select) => {
    state.selectedPipeline = (select as HTMLSelectElement).value;
    state.leadStatusID = 'all';
    find(bar, '.leadstatus-list').innerHTML = generateLeadOptions();
    // The rows are another pipeline's, whether or not those of this one can be had.
    clear();
    void fetchLeads();
  });
  on(bar, 'change', '.leadstatus-list', (_event, select) => {
    state.leadStatusID = (select as HTMLSelectElement).value;
    computeFilter();
  });
}

function initVirtualList(): void {
  const { inModal } = state;
  state.vList = new VirtualList<ListedLead>(inList('#leadlistOpen_newContent'), {
    items: [],
    rowHeight: ROW_HEIGHT,
    renderRow: (row) => leadRow(row, inModal),
  });
  clear();
  searchBar(inList('.searchbar'), () => {
    computeFilter();
    return undefined;
  });
}

function initListEvents(): void {
  const area = listArea();
  for (const [name, act] of Object.entries(rowActions)) {
    if (area) on(area, 'click', `.${name}`, (_event, link) => act(link));
  }
}

/** An earlier answer may be of another client or pipeline. */
const listing = new Latest();

async function fetchLeads(): Promise<void> {
  const session = currentSession();
  const signal = listing.begin(session.signal);
  if (isOn(quillavenState.offlineMode)) {
    tellWhyEmpty((end) => end.replaceChildren(OFF_LINE));
    return;
  }
  // The list itself shows that it waits; nothing keeps people from going back.
  tellWhyEmpty((end) => {
    end.innerHTML = SPINNER;
  });
  const asked = { clientID: state.clientID, pipelineID: state.selectedPipeline };
  try {
    const { data } = await leadCommands.fetchLeadList.for(session, asked, false);
    if (signal.aborted) return;
    state.listdata = Object.values(data ?? []).map((row) => readLead(row, state.list));
    computeFilter();
  } catch (failure) {
    log_error((failure as Failure | undefined)?.msg ?? failure);
    if (signal.aborted) return;
    tellWhyEmpty((end) => offerAnotherTry(end, fetchLeads, failure));
  }
}

/** For the client on whose card the button stands, else in the pipeline on show. */
function newLead(button: HTMLElement): void {
  const client = button.classList.contains('client-view') && loadedPage('clientviewPage')?.viewData;
  if (!client) {
    window.leadnewPage?.open(0, { pipelineID: state.selectedPipeline });
    return;
  }
  const { id: clientID, companyName, name: contactName, primaryContact } = client.details;
  window.leadnewPage?.open(0, {
    clientID,
    clientName: companyName,
    contactID: primaryContact,
    contactName,
  });
}

pages.onInit('leadlist', (page) => {
  on(page.element, 'click', '.leadlist-back', () =>
    state.inModal ? leadlistPage.backButton() : void window.dashboardPage?.open(),
  );
  void leadlistPage.init();
  // On a new phone they arrive while people wait here.
  followChanges(['stages'], page.signal, async () => {
    if (Object.keys(state.list).length === 0) await leadlistPage.init();
  });
  followChanges(['records'], page.signal, fetchLeads);
});
