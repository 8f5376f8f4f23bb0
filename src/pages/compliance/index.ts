import { log_error } from '../../api/log-error';
import {
  company,
  type RegisterEntry,
  type RegisterLayout,
} from '../../api/network/catalogue/company';
import { date } from '../../core/dates';
import { type Id, isOn, isSetId, sameId } from '../../core/values';
import { quillavenState } from '../../namespace';
import { activePage, find, on, pages } from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { ServerList } from '../../shell/server-list';
import { formloader, openingFailed } from '../form-loader';
import tComplianceList from './tComplianceList.hbs';
import tCompliancePage from './tCompliancePage.hbs';

/** A workflow register of the company: entries on the server, each perhaps with a submitted form. */
export const compliancelistPage = {
  complianceID: 0 as Id,
  /** The tab that is chosen. */
  searchType: 'all' as Id,

  async open(id: Id = 0): Promise<void> {
    await show(id);
  },

  /** From a form of the register, back to the same tab. That form is closed: nobody stays on it. */
  async returnHere(): Promise<void> {
    const { complianceID, searchType } = compliancelistPage;
    await show(complianceID, searchType, () => window.formsNLPage?.open());
  },

  loadcompliance({ dataset }: HTMLElement): void {
    if (isSetId(dataset.sfid)) {
      formloader.openSubmittedForm(dataset.sfid, { inCompliance: true }).catch(openingFailed);
    } else if (isSetId(dataset.jobid)) {
      void dialogs.alert(
        'This compliance is attached to a job and can not be opened here at this point in time.',
        'Error',
      );
    }
  },
};

/** Asks what the register looks like, and shows it if people are still waiting for it then. */
async function show(id: Id, tab?: Id, otherwise = (): void => {}): Promise<void> {
  compliancelistPage.complianceID = id;
  const from = activePage();
  const layout = await layoutOf(id);
  if (from?.signal.aborted || compliancelistPage.complianceID !== id) return;
  if (!layout) return otherwise();
  compliancelistPage.searchType = tab ?? layout.firstKey;
  open(layout);
}

async function layoutOf(id: Id): Promise<RegisterLayout | undefined> {
  if (isOn(quillavenState.offlineMode)) {
    void dialogs.alert('Unable to access compliances in offline mode currently.', 'Offline Mode');
    return;
  }
  return company.fetchComplianceLayout.promise(id).catch(log_error) as Promise<RegisterLayout>;
}

function open(layout: RegisterLayout): void {
  const { complianceID, searchType } = compliancelistPage;
  const tabs = Object.values(layout.statusList).map(({ id, title }) => ({
    ...{ id, title },
    isActive: sameId(id, searchType),
  }));
  const { element } = pages.open('compliancelist', tCompliancePage({ title: layout.title, tabs }));
  const list = new ServerList(find(element, '#compliancelistOpen_pageContent'), {
    async fetch(page, text) {
      const tab = compliancelistPage.searchType;
      return (await company.fetchCompliance.promise(page, complianceID, text, tab)).data;
    },
    renderRow: (entry) => tComplianceList({ ...entry, display: linesOf(entry, layout) }),
    searchForm: find(element, '.searchbar'),
  });
  // The layout knows nothing of the tab from which somebody went to a form.
  if (sameId(searchType, layout.firstKey)) list.show(Object.values(layout.entries));
  else list.reload();

  on(element, 'click', '#compliancelist_navbar button', (_event, tab) => {
    element.querySelector('#compliancelist_navbar .active')?.classList.remove('active');
    tab.classList.add('active');
    compliancelistPage.searchType = tab.dataset.id ?? '';
    list.clear();
    list.reload();
  });
  on(element, 'click', '.compliance-load', (_event, row) => compliancelistPage.loadcompliance(row));
  on(element, 'click', '.compliance-back', () => void window.dashboardPage?.open());
}

const DATE = 4;

/** What a row says, by the captions of the columns. */
const linesOf = (
  entry: RegisterEntry,
  { headers, hlistTypes }: RegisterLayout,
): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(headers).map(([column, caption]) => {
      const value = entry[column];
      return [caption, Number(hlistTypes[column]) === DATE ? dayOf(value) : value];
    }),
  );

const dayOf = (moment: unknown): string =>
  Number(moment) === 0 ? '-' : date('d M Y', Number(moment));
