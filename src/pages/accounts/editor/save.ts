import type { SavedDocument } from '../../../api/network/catalogue/accounts';
import { wait } from '../../../core/wait';
import { activePage, closePopup, GLOBAL_TOAST, type Page, pageObject } from '../../../page-kit';
import { currentSession, type Session } from '../../../records/session';
import { tellIfLeft } from '../../../shell/send-once';
import { documentKinds, documentWord } from '../documents';
import { viewing } from '../view/viewing';
import type { BackPage } from '../way-back';
import { isJobs } from './billing';
import { editForm, editing, isOverJob, POPUP, TEMPLATE } from './editing';
import { type JobOfDocument, linkToJob, noteUnlinked, openJob } from './job-link';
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
  const form = editForm();
  const origin = originOfEditor();
  const saved = await send(session, written);
  if (!saved) return;
  if (origin.job) await noteUnlinked(session, saved, origin.job);
  const isLeft = tellIfLeft(form, 'records');
  const word = documentWord(type);
  if (word) GLOBAL_TOAST.show(`${documentKinds[word].title} saved`);
  if (!isLeft) {
    if (!isJobs(origin.backpage)) viewing.changedID = saved.invoiceID;
    backButton();
    await wait(BEFORE_NEXT);
    if (session.signal.aborted) return;
    if (form.isConnected) closePopup(POPUP);
  }
  await goOn(session, saved, origin, isLeft);
}

/** Where the editor was opened. By the time that the answer comes, people may be anywhere. */
interface Origin {
  type: string;
  backpage: BackPage;
  page?: Page;
  job?: JobOfDocument;
}

function originOfEditor(): Origin {
  const { type, backpage } = editing;
  const page = activePage();
  return { type, backpage, page, job: isOverJob(backpage) ? openJob() : undefined };
}

/**
 * Shows the saved document, or gives it to the job for which it was written. Whoever has left the editor
 * isn't brought back, and whoever came from the view is there already.
 */
async function goOn(
  session: Session,
  saved: SavedDocument,
  { type, backpage, page, job }: Origin,
  isLeft: boolean,
): Promise<void> {
  const { invoiceID, invoiceNumber } = saved;
  switch (backpage) {
    case 'invoiceview':
    case 'invoice-modal-view':
      return;
    case 'job-modal':
      if (page?.signal.aborted) return;
      await (await pageObject('jobnewPage')).selectInvoice(invoiceID, invoiceNumber);
      return;
    case 'job-view-modal':
    case 'job-view-modal-cal':
      if (job) await linkToJob(session, saved, job, !isLeft && backpage === 'job-view-modal-cal');
      return;
    default:
      if (!isLeft) void window.invoiceviewPage?.open(invoiceID, type, backpage);
  }
}
