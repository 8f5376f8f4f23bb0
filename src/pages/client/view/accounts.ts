import { myNS } from '../../../namespace';
import { find, on, pageObject, showTab } from '../../../page-kit';
import { documentKinds } from '../../accounts/documents';
import { listKinds } from '../../accounts/list/kinds';
import { card, cardPage } from './card';
import tClientAccounts from './tClientAccounts.hbs';

/** The lists of the client's documents, in the order in which they are offered. */
const lists = {
  quote: {
    page: 'quotelistPage',
    button: 'jobTabQuotes',
    pane: 'tClientAcc_quote',
  },
  invoice: {
    page: 'invoicelistPage',
    button: 'jobTabInvoices',
    pane: 'tClientAcc_inv',
  },
  expense: {
    page: 'expenselistPage',
    button: 'jobTabExpenses',
    pane: 'tClientAcc_exp',
  },
} as const;

type Name = keyof typeof lists;

const names = Object.keys(lists) as Name[];

/** Unlike `appFlags`, this tab wants the right itself: the role of an administrator doesn't stand for it. */
const isOffered = (name: Name): boolean =>
  (myNS.session.crmFlags & documentKinds[listKinds[name].word].right) !== 0;

export const offersAccounts = (): boolean => names.some(isOffered);

/** The client's quotes, invoices and expenses. */
export function drawAccounts(pane: HTMLElement): () => Promise<void> {
  const panes = names.map((name) => {
    const { title, tabs, newClass } = listKinds[name];
    return {
      ...lists[name],
      name,
      newClass,
      caption: title.toUpperCase(),
      placeholder: `Search ${title}`,
      tabs: tabs.filter(({ value }) => value !== 'all'),
    };
  });
  pane.innerHTML = tClientAccounts({ panes });
  for (const name of names) find(pane, `#${lists[name].button}`).hidden = !isOffered(name);
  on(pane, 'click', '#tClientAccountsTabs .tab-link', (_event, link) => {
    void selectAccountsTab(link);
  });
  choose(pane);
  return showAccounts;
}

/** Shows the list that was chosen last, or the first that the worker may see. */
function choose(element: HTMLElement): void {
  if (!isOffered(card.accountsTab)) card.accountsTab = names.find(isOffered) ?? card.accountsTab;
  showTab(find(element, `#${lists[card.accountsTab].pane}`));
}

export async function selectAccountsTab({ dataset }: HTMLElement): Promise<void> {
  card.accountsTab = dataset.crmtab as Name;
  await showAccounts();
}

/** Lists the client's documents of the kind that is shown. */
async function showAccounts(): Promise<void> {
  const page = cardPage();
  if (!page) return;
  choose(page.element);
  const list = await pageObject(lists[card.accountsTab].page);
  if (page.signal.aborted) return;
  Object.assign(list, { clientID: card.id, searchType: '1', backpage: 'clientview' });
  list.init();
}
