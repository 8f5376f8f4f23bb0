import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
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

const onServer = ['quotelist', 'expenselist', 'invoicelist', 'leadview', 'leadlist'];

/** Off line some screens only say that they can't be shown: nobody gets there. */
export const isReachable = (screen: string): boolean =>
  !isOn(quillavenState.offlineMode) || !onServer.includes(screen);

/** Leads back to where a document was opened, else to the main menu. The document may have a lead. */
export function goBackTo(backpage: string, leadID: Id = 0): void {
  const way = Object.hasOwn(ways, backpage) && ways[backpage];
  if (way && isReachable(backpage)) way(leadID);
  else void window.dashboardPage?.open();
}
