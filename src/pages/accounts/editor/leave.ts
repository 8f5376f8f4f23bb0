import { loadedPage } from '../../../page-kit';
import { goBackTo } from '../way-back';
import { editing } from './editing';

const stay = (): void => {};

/** Where the editor was opened over another screen, or from the view. Over a job its own bar closes it. */
const ways: Record<string, () => unknown> = {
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

/** Drops what hasn't been saved. */
export function backButton(): void {
  const { backpage, data } = editing;
  if (Object.hasOwn(ways, backpage)) ways[backpage]?.();
  else goBackTo(backpage, data ? data.leadid : 0);
}
