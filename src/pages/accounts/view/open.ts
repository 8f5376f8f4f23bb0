import { accounts, type DocumentWord } from '../../../api/network/catalogue/accounts';
import { Latest } from '../../../core/latest';
import { type Id, isSetId, sameId } from '../../../core/values';
import { activePage, openPopup, pages } from '../../../page-kit';
import { followChanges, showNews } from '../../../shell/follow-changes';
import { ask } from '../ask';
import { kindOf, mayOpenDocument } from '../documents';
import type { BackPage } from '../way-back';
import { init } from './init';
import { backButton } from './leave';
import tInvoiceViewModal from './tInvoiceViewModal.hbs';
import tInvoiceViewPage from './tInvoiceViewPage.hbs';
import { isOutdated, POPUP, stayWithShown, viewing } from './viewing';

type MaybeId = Id | null | false;

/** On a page of its own. */
export async function open(id?: MaybeId, type = 'invoice', backpage: BackPage = ''): Promise<void> {
  const comesBack = RETURNS.includes(activePage()?.name ?? '') && isStillKnown(id);
  if (!comesBack && !(await load(id, type, backpage, pages.beginNavigation()))) return;
  viewing.mode = 'window';
  pages.open('invoiceview', tInvoiceViewPage());
  if (comesBack || isOutdated()) await bringNews();
}

/** The same over the page. */
export async function openModal(
  id?: MaybeId,
  type = 'invoice',
  backpage: BackPage = '',
): Promise<void> {
  const comesBack = document.getElementById(POPUP) && isStillKnown(id);
  if (!comesBack && !(await load(id, type, backpage, activePage()?.signal))) return;
  viewing.mode = 'modal';
  if (!document.getElementById(POPUP)) {
    followChanges(['records'], openPopup(tInvoiceViewModal()).signal, bringNews);
  }
  if (!comesBack || isOutdated()) init();
  if (comesBack || isOutdated()) await bringNews();
}

/**
 * From these pages people come back to a document as they left it, also without a signal; from the blank
 * one to a quote that was to be converted.
 */
const RETURNS = ['invoiceedit', 'invoicepayment', 'blank'];

const isStillKnown = (id?: MaybeId): boolean =>
  isSetId(id) && sameId(viewing.id, id) && viewing.data.id !== undefined;

/** Shows what has become of the document in the meantime, once the server tells. */
export async function bringNews(): Promise<void> {
  const { id, type, data: known } = viewing;
  const { amountpaid } = known;
  const asking = accounts.invoice.load.promise(id, 0, type as DocumentWord, false);
  const show = (data: typeof known): unknown => {
    if (viewing.data !== known) return undefined;
    // The answer may be from before a payment that has been taken since.
    if (known.amountpaid !== amountpaid) return bringNews();
    Object.assign(viewing, { data, type: kindOf(data, type), changedID: undefined });
    return init();
  };
  // Another document may be open by the time that this one can't be had.
  const leave = isOutdated() ? () => viewing.data === known && backButton() : undefined;
  await showNews(activePage()?.signal, leave ? {} : known, asking, show, leave);
}

/** The document that was asked for last is the one that is shown. */
const opening = new Latest();

/** Tells whether it is to be shown now. `place` ends when people have gone elsewhere. */
async function load(
  id: MaybeId | undefined,
  type: string,
  backpage: BackPage,
  place?: AbortSignal,
): Promise<boolean> {
  if (!mayOpenDocument(type, 'view')) return false;
  const signal = opening.begin(place);
  Object.assign(viewing, {
    id: id || 0,
    type,
    data: {},
    // From the editor people come back to the view as they had opened it.
    ...(backpage !== 'invoiceview' && { backpage }),
  });
  if (!isSetId(viewing.id) || isOutdated()) return true;
  const data = await ask(accounts.invoice.load, viewing.id, 0, type as DocumentWord);
  if (signal.aborted) return false;
  const kind = data && kindOf(data, type);
  if (!kind || (kind !== type && !mayOpenDocument(kind, 'view'))) {
    stayWithShown();
    return false;
  }
  Object.assign(viewing, { data, type: kind });
  return true;
}

/** Over another screen the quote stays open while it is converted, here or in the editor above it. */
window.addEventListener('quote.converted', ({ detail: { quoteID, invoice } }) => {
  const isShown = sameId(viewing.id, quoteID) && document.getElementById(POPUP);
  if (isShown) void openModal(invoice.id, 'invoice', viewing.backpage);
});
