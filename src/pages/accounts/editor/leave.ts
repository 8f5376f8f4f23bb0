import { loadedPage } from '../../../page-kit';
import { type BackPage, type CoveredScreen, goBackTo } from '../way-back';
import { editing } from './editing';

const stay = (): void => {};

/** Where the editor was opened over another screen, or from the view. Over a job its own bar closes it. */
const ways: Record<CoveredScreen, () => unknown> = {
  'job-modal': stay,
  'job-view-modal': stay,
  'job-view-modal-cal': stay,
  'invoice-modal-view'() {
    const view = loadedPage('invoiceviewPage');
    view?.openModal(view.id, view.type, view.backpage);
  },
  invoiceview: () =>
    window.invoiceviewPage?.open(editing.id, editing.type, loadedPage('invoiceviewPage')?.backpage),
};

const isOver = (backpage: BackPage): backpage is CoveredScreen => Object.hasOwn(ways, backpage);

/** Drops what hasn't been saved. */
export function backButton(): void {
  const { backpage, data } = editing;
  if (isOver(backpage)) ways[backpage]();
  else goBackTo(backpage, data ? data.leadid : 0);
}
