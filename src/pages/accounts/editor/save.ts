import type { SavedDocument } from '../../../api/network/catalogue/accounts';
import { wait } from '../../../core/wait';
import { activePage, closePopup, GLOBAL_TOAST, loadedPage, pageObject } from '../../../page-kit';
import { currentSession, type Session } from '../../../records/session';
import { documentKinds, documentWord } from '../documents';
import { editing, POPUP, TEMPLATE } from './editing';
import { linkToJob } from './job-link';
import { backButton } from './leave';
import { once, send } from './send';
import { isComplete, readDocument, readTexts } from './written-document';

/** The screen that people go back to begins to load first. */
const BEFORE_NEXT = 250;

export const saveButton = (): Promise<void> => once(save);

async function save(): Promise<void> {
  const written = { ...readDocument(), ...readTexts() };
  if (!isComplete(written)) return;
  const { type } = editing;
  Object.assign(written, { invoiceType: type });
  if (type === TEMPLATE) {
    closePopup(POPUP);
    (await pageObject('jobnewPage')).onSaveInvoiceTemplate(written);
    return;
  }
  const session = currentSession();
  const page = editing.inModal ? undefined : activePage();
  const saved = await send(session, written);
  if (!saved) return;
  // What the view remembers of the document isn't so any more.
  const view = loadedPage('invoiceviewPage');
  if (view) view.data = {};
  const word = documentWord(type);
  if (word) GLOBAL_TOAST.show(`${documentKinds[word].title} saved`);
  // Whoever has left the page meanwhile isn't brought back.
  if (page?.signal.aborted) return;
  backButton();
  await wait(BEFORE_NEXT);
  if (!session.signal.aborted) await goOn(session, saved);
}

/** Shows the saved document, or gives it to the screen that asked for one. */
async function goOn(session: Session, saved: SavedDocument): Promise<void> {
  const { backpage, type } = editing;
  const { invoiceID, invoiceNumber } = saved;
  switch (backpage) {
    case 'invoice-modal-view':
      closePopup(POPUP);
      return;
    case 'job-modal':
      closePopup(POPUP);
      await (await pageObject('jobnewPage')).selectInvoice(invoiceID, invoiceNumber);
      return;
    case 'job-view-modal':
    case 'job-view-modal-cal':
      closePopup(POPUP);
      await linkToJob(session, saved, backpage === 'job-view-modal-cal');
      return;
    default:
      void window.invoiceviewPage?.open(invoiceID, type, backpage);
  }
}
