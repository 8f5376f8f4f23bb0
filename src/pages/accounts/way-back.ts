import { type Id, isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { loadedPage, pageObject } from '../../page-kit';

/** A screen that people leave for a document, and that `ways` opens again. */
type LeftScreen =
  | 'clientlist'
  | 'clientview'
  | 'quotelist'
  | 'expenselist'
  | 'invoicelist'
  | 'leadview'
  | 'leadlist';

/** What stays under the editor or a picker, or is the view that led to the editor. */
export type CoveredScreen =
  'invoiceview' | 'invoice-modal-view' | 'job-modal' | 'job-view-modal' | 'job-view-modal-cal';

/** Where a document was opened. From '' people go on to the main menu. */
export type BackPage = LeftScreen | CoveredScreen | '';

const ways: Record<LeftScreen, (leadID: Id) => unknown> = {
  clientlist: () => window.clientlistPage?.open(),
  clientview: async () => (await pageObject('clientviewPage')).returnFromOtherView(),
  quotelist: () => window.quotelistPage?.open(),
  expenselist: () => window.expenselistPage?.open(),
  invoicelist: () => window.invoicelistPage?.open(),
  leadview: (leadID) => window.leadnewPage?.open(leadID || loadedPage('leadnewPage')?.id),
  leadlist: () => window.leadlistPage?.open(),
};

const onServer = ['quotelist', 'expenselist', 'invoicelist', 'leadview', 'leadlist'];

/** Off line some screens only say that they can't be shown: nobody gets there. */
export const isReachable = (screen: string): boolean =>
  !isOn(quillavenState.offlineMode) || !onServer.includes(screen);

const opensAgain = (backpage: BackPage): backpage is LeftScreen => Object.hasOwn(ways, backpage);

/** Leads back to where a document was opened, else to the main menu. The document may have a lead. */
export function goBackTo(backpage: BackPage, leadID: Id = 0): void {
  const way = opensAgain(backpage) && ways[backpage];
  if (way && isReachable(backpage)) way(leadID);
  else void window.dashboardPage?.open();
}
