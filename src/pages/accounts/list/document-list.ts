import type { accountsLists, ListedDocument } from '../../../api/network/catalogue/accounts';
import type { Instant } from '../../../core/dates';
import type { Id } from '../../../core/values';
import {
  find,
  GLOBAL_TOAST,
  markChoice,
  on,
  onTap,
  type Page,
  pageOf,
  pages,
} from '../../../page-kit';
import { followChanges } from '../../../shell/follow-changes';
import { ServerList } from '../../../shell/server-list';
import type { BackPage } from '../way-back';
import type { ListKind } from './kinds';
import tDocumentListPage from './tDocumentListPage.hbs';

/** What a list goes by. Whoever has a place for it sets this and calls `init`. */
export interface ListState {
  /** Whose documents are listed, 0 for everybody's. */
  clientID: Id;
  /** The tab that is chosen. */
  searchType: string;
  /** Where people come back to from a document; "job-modal" while they pick one for a job. */
  backpage: BackPage;
}

interface Contents {
  fetch: typeof accountsLists.fetchInvoices;
  /** Markup of a row, with the server's time. */
  renderRow(row: ListedDocument, now: Instant): string;
  /** By the class of what people tap in a row. */
  actions: Record<string, (link: HTMLElement) => unknown>;
}

interface DocumentList {
  showPage(): void;
  /** Fills the place that came last: its page, a popup, or a client's card. */
  init(): void;
  /** Asks for a page of the list, which begins anew with it if `clear` is set. */
  load(page?: number, clear?: boolean): void;
  renderList(rows: readonly ListedDocument[], now?: Instant): void;
  changeTab(tab: HTMLElement): void;
  /** Searches anew once people pause in their typing. */
  searchText(): void;
}

interface Row {
  document: ListedDocument;
  now: Instant;
}

/** A list of invoices, quotes or expenses, which stay on the server. */
export function documentList(state: ListState, kind: ListKind, contents: Contents): DocumentList {
  const { name, newClass } = kind;
  /** The list in each place that has shown it: set up again, it drops what it still waited for. */
  const lists = new WeakMap<HTMLElement, ServerList<Row>>();

  const place = (): HTMLElement | undefined =>
    [...document.querySelectorAll<HTMLElement>(`#${name}listOpen_pageContent`)].at(-1);
  const list = (): ServerList<Row> | undefined => lists.get(place() as HTMLElement);

  function init(): void {
    const area = place();
    const page = pageOf(area ?? null);
    if (!area || !page) return;
    if (!lists.has(area)) lists.set(area, newList(area, page));
    showTab(page);
    GLOBAL_TOAST.show('Swipe for more actions.', page);
  }

  function newList(area: HTMLElement, { element, signal }: Page): ServerList<Row> {
    on(element, 'click', `.${newClass}`, () => {
      void window.invoiceEditPage?.open(0, kind.word, state.backpage);
    });
    on(element, 'click', `#${name}Tab button`, (_event, tab) => changeTab(tab));
    for (const [action, act] of Object.entries(contents.actions)) {
      onTap(area, `.${action}`, act);
    }
    const own = new ServerList<Row>(area, {
      async fetch(page, text) {
        const { clientID, searchType } = state;
        const reply = await contents.fetch.promise(page, clientID, text, searchType);
        return Object.values(reply.data ?? []).map((row) => ({
          document: row,
          now: reply.serverTime,
        }));
      },
      renderRow: (row) => contents.renderRow(row.document, row.now),
      searchForm: find(element, `.searchbar:has(#${name}listSearch)`),
    });
    followChanges(['records'], signal, async () => own.reload());
    return own;
  }

  function changeTab(tab: HTMLElement): void {
    state.searchType = tab.getAttribute(`data-${name}tab`) ?? 'all';
    showTab(pageOf(tab) as Page);
  }

  /** The rows of another tab mustn't stand under this one while its own are coming. */
  function showTab({ element }: Page): void {
    const chosen = element.querySelector(`#${name}Tab [data-${name}tab="${state.searchType}"]`);
    if (chosen) markChoice(chosen);
    list()?.clear();
    list()?.reload();
  }

  pages.onInit(`${name}list`, ({ element }) => {
    on(element, 'click', '.documents-back', () => void window.dashboardPage?.open());
    init();
  });

  return {
    showPage: () => void pages.open(`${name}list`, tDocumentListPage(kind)),
    init,
    load: (page = 0, clear = false) => list()?.load(page, clear),
    renderList: (rows, now = 0) => list()?.append(rows.map((row) => ({ document: row, now }))),
    changeTab,
    searchText: () => list()?.search(),
  };
}
