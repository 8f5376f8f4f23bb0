import type { Id } from '../../core/values';
import { pageObject } from '../../page-kit';

/** The screens from which people open a document, by the names that these screens give. */
const ways: Record<string, (leadID: Id) => unknown> = {
  clientlist: () => window.clientlistPage?.open(),
  clientview: async () => (await pageObject('clientviewPage')).returnFromOtherView(),
  quotelist: () => window.quotelistPage?.open(),
  expenselist: () => window.expenselistPage?.open(),
  invoicelist: () => window.invoicelistPage?.open(),
  leadview: (leadID) => window.leadnewPage?.open(leadID),
  leadlist: () => window.leadlistPage?.open(),
};

/** Leads back to where a document was opened, else to the main menu. The document may have a lead. */
export function goBackTo(backpage: string, leadID: Id = 0): void {
  const way = Object.hasOwn(ways, backpage) && ways[backpage];
  if (way) way(leadID);
  else void window.dashboardPage?.open();
}
