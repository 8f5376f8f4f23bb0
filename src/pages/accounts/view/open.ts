import { accountCommands, type DocumentWord } from '../../../api/network/catalogue/accounts';
import { errorAlert, failureText } from '../../../api/network/catalogue/notices';
import { errors } from '../../../api/network/errors';
import { Latest } from '../../../core/latest';
import { type Id, isSetId, sameId } from '../../../core/values';
import { activePage, openPopup, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { followChanges, showNews } from '../../../shell/follow-changes';
import { kindOf, mayOpenDocument } from '../documents';
import type { BackPage } from '../way-back';
import { init } from './init';
import { backButton } from './leave';
import tInvoiceViewModal from './tInvoiceViewModal.hbs';
import tInvoiceViewPage from './tInvoiceViewPage.hbs';
import { isOutdated, POPUP, stayWithShown, viewing } from './viewing';

type MaybeId = Id | null | false;

/** What people get to see: the document, or a new one in the place of a lead's that is refused. */
type Next = 'the document' | 'a new one';

/** On a page of its own. Tells whether people want a new one in its place. */
export async function open(
  id?: MaybeId,
  type = 'invoice',
  backpage: BackPage = '',
): Promise<boolean> {
  const isReturn = RETURNS.includes(activePage()?.name ?? '') && isWayOfView(backpage);
  const comesBack = isReturn && isStillKnown(id);
  const next = comesBack ? 'the document' : await load(id, type, backpage, pages.beginNavigation());
  if (next !== 'the document') return next === 'a new one';
  viewing.mode = 'window';
  pages.open('invoiceview', tInvoiceViewPage());
  if (comesBack || isOutdated()) await bringNews();
  return false;
}

/** The same over the page. */
export async function openModal(
  id?: MaybeId,
  type = 'invoice',
  backpage: BackPage = '',
): Promise<void> {
  const comesBack = document.getElementById(POPUP) && isStillKnown(id);
  const next = comesBack ? 'the document' : await load(id, type, backpage, activePage()?.signal);
  if (next !== 'the document') return;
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

/** The list of all payments opens documents too, and wants another way back from them. */
const isWayOfView = (backpage: BackPage): boolean =>
  backpage === 'invoiceview' || backpage === viewing.backpage;

const isStillKnown = (id?: MaybeId): boolean =>
  isSetId(id) && sameId(viewing.id, id) && viewing.data.id !== undefined;

/** Shows what has become of the document in the meantime, once the server tells. */
export async function bringNews(): Promise<void> {
  const { id, type, data: known } = viewing;
  const { amountpaid } = known;
  const asking = accountCommands.invoice.load.promise(id, 0, type as DocumentWord, false);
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

/** The next worker may not be allowed to see it. */
const forget = (): unknown => Object.assign(viewing, { data: {}, changedID: undefined });

const OF_LEADS: BackPage[] = ['leadview', 'leadlist'];

/**
 * The office may have deleted the document, or keep it from this worker. People say whether their lead gets
 * another.
 */
async function tellRefusal(failure: unknown, backpage: BackPage): Promise<'a new one' | undefined> {
  // A server that doesn't answer may have it.
  const isAnswer = failure instanceof Error || Object(failure).type === errors.POST;
  if (!OF_LEADS.includes(backpage) || !isAnswer) {
    errorAlert(failure);
    return undefined;
  }
  const answer = await dialogs.confirm(failureText(failure), 'Write a new one?', 'Yes,No');
  return answer === 1 ? 'a new one' : undefined;
}

/** Gives nothing when people stay where they are. `place` ends when they have gone elsewhere. */
async function load(
  id: MaybeId | undefined,
  type: string,
  backpage: BackPage,
  place?: AbortSignal,
): Promise<Next | undefined> {
  if (!mayOpenDocument(type, 'view')) return undefined;
  const session = currentSession();
  const signal = opening.begin(session.signal, place);
  session.signal.addEventListener('abort', forget, { once: true });
  Object.assign(viewing, {
    id: id || 0,
    type,
    data: {},
    // From the editor people come back to the view as they had opened it.
    ...(backpage !== 'invoiceview' && { backpage }),
  });
  if (!isSetId(viewing.id) || isOutdated()) return 'the document';
  const asking = accountCommands.invoice.load.for(session, viewing.id, 0, type as DocumentWord);
  const data = await asking.catch((failure: unknown) =>
    session.signal.aborted ? undefined : tellRefusal(failure, backpage),
  );
  if (signal.aborted) return undefined;
  if (data && data !== 'a new one') {
    const kind = kindOf(data, type);
    if (kind === type || mayOpenDocument(kind, 'view')) {
      Object.assign(viewing, { data, type: kind });
      return 'the document';
    }
  }
  stayWithShown();
  return data === 'a new one' ? data : undefined;
}

/** Over another screen the quote stays open while it is converted, here or in the editor above it. */
window.addEventListener('quote.converted', ({ detail: { quoteID, invoice } }) => {
  const isShown = sameId(viewing.id, quoteID) && document.getElementById(POPUP);
  if (isShown) void openModal(invoice.id, 'invoice', viewing.backpage);
});
