import { log_error } from '../../api/base/log-error';
import {
  companyCommands,
  type RegisterEntry,
  type RegisterLayout,
} from '../../api/network/catalogue/company';
import { tellFailure } from '../../api/network/catalogue/notices';
import { date } from '../../core/dates';
import { type Id, isOn, isSetId, sameId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { find, markChoice, on, type Page, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { ServerList } from '../../shell/server-list';
import { formloader } from '../form-loader';
import tComplianceList from './tComplianceList.hbs';
import tCompliancePage from './tCompliancePage.hbs';

/** A workflow register of the company: entries on the server, each perhaps with a submitted form. */
export const compliancelistPage = {
  complianceID: 0 as Id,
  /** The tab that is chosen. */
  searchType: 'all' as Id,
  title: 'Compliances',
  /** The tabs in their order. */
  statusList: {} as RegisterLayout['statusList'],
  /** The columns' captions, and the type of each. */
  headerList: {} as RegisterLayout['headers'],
  headerTypeList: {} as RegisterLayout['hlistTypes'],
  firstEntries: [] as RegisterEntry[],

  async open(id: Id = 0): Promise<void> {
    compliancelistPage.complianceID = id;
    if (isRefused()) return;
    const signal = pages.beginNavigation();
    const layout = await companyCommands.fetchComplianceLayout.promise(id).catch(log_error);
    if (!layout || signal.aborted) return;
    open(layout, layout.firstKey);
  },

  /** Back from a form of the register, to the tab from which it was opened. What is known shows at once. */
  async returnHere(): Promise<void> {
    if (!shown || isRefused()) {
      window.formsNLPage?.open();
      return;
    }
    const { complianceID, searchType } = compliancelistPage;
    const before = JSON.stringify(shown);
    const { signal } = open(shown, searchType);
    const layout = await companyCommands.fetchComplianceLayout
      .promise(complianceID)
      .catch(log_error);
    if (layout && !signal.aborted && JSON.stringify(layout) !== before) open(layout, searchType);
  },

  init({ element }: Page): void {
    const { complianceID, firstEntries, changeTab, loadcompliance } = compliancelistPage;
    list = new ServerList(find(element, '#compliancelistOpen_pageContent'), {
      async fetch(page, text) {
        const tab = compliancelistPage.searchType;
        return (await companyCommands.fetchCompliance.promise(page, complianceID, text, tab)).data;
      },
      renderRow: (entry) => tComplianceList({ ...entry, display: linesOf(entry) }),
      searchForm: find(element, '.searchbar'),
    });
    on(element, 'click', '#compliancelist_navbar button', (_event, tab) => changeTab(tab));
    on(element, 'click', '.compliance-load', (_event, row) => loadcompliance(row));
    on(element, 'click', '.compliance-back', () => void window.dashboardPage?.open());
    compliancelistPage.getcomplianceListProc({ data: firstEntries }, true);
  },

  changeTab(tab: HTMLElement): void {
    markChoice(tab);
    compliancelistPage.searchType = tab.dataset.id ?? '';
    list?.clear();
    compliancelistPage.getcomplianceList(0, true);
  },

  /** Asks for a page of the list, which begins anew with it if `isNew` is set. */
  getcomplianceList(page = 0, isNew = false): void {
    list?.load(page, isNew);
  },

  getcomplianceListProc({ data }: { data: readonly RegisterEntry[] }, isNew = false): void {
    list?.show(data, isNew);
  },

  renderList(entries: readonly RegisterEntry[]): void {
    list?.append(entries);
  },

  loadcompliance({ dataset }: HTMLElement): void {
    if (isSetId(dataset.sfid)) {
      formloader.openSubmittedForm(dataset.sfid, { inCompliance: true }).catch(tellFailure);
    } else if (isSetId(dataset.jobid)) {
      void dialogs.alert(
        'This compliance is attached to a job and can not be opened here at this point in time.',
        'Error',
      );
    }
  },
};

/** The list on the page that was opened last. */
let list: ServerList<RegisterEntry> | undefined;

/** Off line there are no registers, and people hear so. */
function isRefused(): boolean {
  if (!isOn(quillavenState.offlineMode)) return false;
  void dialogs.alert('Unable to access compliances in offline mode currently.', 'Offline Mode');
  return true;
}

/** The register that was opened last, as the server described it. */
let shown: RegisterLayout | undefined;

function open(layout: RegisterLayout, searchType: Id): Page {
  shown = layout;
  const { title, statusList, headers, hlistTypes, entries, firstKey } = layout;
  Object.assign(compliancelistPage, {
    title,
    searchType,
    statusList,
    headerList: headers,
    headerTypeList: hlistTypes,
    firstEntries: Object.values(entries),
  });
  const tabs = Object.values(statusList).map((tab) => ({
    ...tab,
    isActive: sameId(tab.id, searchType),
  }));
  const page = pages.open('compliancelist', tCompliancePage({ title, tabs }));
  if (!sameId(searchType, firstKey)) {
    // The layout has the entries of its first tab only.
    list?.clear();
    list?.reload();
  }
  return page;
}

const DATE = 4;

/** What a row says, by the captions of the columns. */
function linesOf(entry: RegisterEntry): Record<string, unknown> {
  const { headerList, headerTypeList } = compliancelistPage;
  return Object.fromEntries(
    Object.entries(headerList).map(([column, caption]) => {
      const value = entry[column];
      return [caption, Number(headerTypeList[column]) === DATE ? dayOf(value) : value];
    }),
  );
}

const dayOf = (moment: unknown): string =>
  Number(moment) === 0 ? '-' : date('d M Y', Number(moment));

pages.onInit('compliancelist', compliancelistPage.init);
