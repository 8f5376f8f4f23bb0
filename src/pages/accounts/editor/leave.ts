import { loadedPage, pageObject } from '../../../page-kit';
import { editing } from './editing';

const stay = (): void => {};

/** Where the editor was opened, and how one gets back there. Over a job its own bar closes it. */
const ways: Record<string, () => unknown> = {
  'job-modal': stay,
  'job-view-modal': stay,
  'job-view-modal-cal': stay,
  clientlist: () => window.clientlistPage?.open(),
  quotelist: () => window.quotelistPage?.open(),
  expenselist: () => window.expenselistPage?.open(),
  invoicelist: () => window.invoicelistPage?.open(),
  leadview: () => window.leadnewPage?.open(editing.data ? editing.data.leadid : 0),
  leadlist: () => window.leadlistPage?.open(),
  clientview: async () => (await pageObject('clientviewPage')).returnFromOtherView(),
  'invoice-modal-view'() {
    const view = loadedPage('invoiceviewPage');
    view?.openModal(view.id, view.type, view.backpage);
  },
  invoiceview: () =>
    window.invoiceviewPage?.open(editing.id, editing.type, loadedPage('invoiceviewPage')?.backpage),
};

/** Drops what hasn't been saved. */
export function backButton(): void {
  const { backpage } = editing;
  if (Object.hasOwn(ways, backpage)) ways[backpage]?.();
  else void window.dashboardPage?.open();
}
