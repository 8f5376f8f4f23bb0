import { myNS } from '../../../namespace';
import { activePage, find, type Page, pageObject, showTab } from '../../../page-kit';
import { userFlagBits as may } from '../../../records/shared-records';
import { listKinds } from '../../accounts/list/kinds';
import '../../accounts/list/tDocumentList.hbs';
import { card } from './card';
import tClientAccounts from './tClientAccounts.hbs';

/** The lists of the client's documents, in the order in which they are offered. */
const lists = {
  quote: {
    page: 'quotelistPage',
    right: may.PHONE_ACCOUNTS_QUOTES,
    button: 'jobTabQuotes',
    pane: 'tClientAcc_quote',
  },
  invoice: {
    page: 'invoicelistPage',
    right: may.PHONE_ACCOUNTS_INVOICES,
    button: 'jobTabInvoices',
    pane: 'tClientAcc_inv',
  },
  expense: {
    page: 'expenselistPage',
    right: may.PHONE_ACCOUNTS_EXPENSES,
    button: 'jobTabExpenses',
    pane: 'tClientAcc_exp',
  },
} as const;

type Name = keyof typeof lists;

const names = Object.keys(lists) as Name[];

/** The role of an administrator doesn't stand for the rights here. */
const isOffered = (name: Name): boolean => (myNS.session.crmFlags & lists[name].right) !== 0;

export function drawAccounts(page: Page): void {
  const { element } = page;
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
  find(element, '#clientviewPage_accounts').innerHTML = tClientAccounts({ panes });
  for (const name of names) find(element, `#${lists[name].button}`).hidden = !isOffered(name);
  find(element, '[data-crmtab="accounts"]').hidden = !names.some(isOffered);
  choose(page);
}

/** Shows the list that was chosen last, or the first that the worker may see. */
function choose({ element }: Page): void {
  if (!isOffered(card.accountsTab)) card.accountsTab = names.find(isOffered) ?? card.accountsTab;
  showTab(find(element, `#${lists[card.accountsTab].pane}`));
}

/** Fills it. */
export async function showAccounts(): Promise<void> {
  const page = activePage();
  if (page?.name !== 'clientview') return;
  choose(page);
  const list = await pageObject(lists[card.accountsTab].page);
  if (page.signal.aborted) return;
  Object.assign(list, { clientID: card.id, searchType: '1', backpage: 'clientview' });
  list.init();
}
