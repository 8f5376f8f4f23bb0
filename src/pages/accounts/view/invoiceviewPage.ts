/*
 * Gathers the view's commands on the `viewing` object itself, so `invoiceviewPage.id` or `.data`
 * is the live state that the commands read and write, not a copy.
 */
import { pages } from '../../../page-kit';
import { followChanges } from '../../../shell/follow-changes';
import {
  attachmentList,
  invoiceOpenAttachment,
  loadAttachments,
  onAttachmentUploadSuccess,
} from './attachments';
import { convertToInvoice, convertToJob } from './convert';
import { buttonInvoiceEdit, emailModal, invoiceShare, printPDF, viewPDF } from './documents';
import { init } from './init';
import { backButton } from './leave';
import { newNote } from './note';
import { bringNews, open, openModal } from './open';
import { addPayment, viewPayments } from './payments';
import { viewing } from './viewing';

/** A quote, an invoice or an expense as it stands: on a page of its own, or over another screen. */
export const invoiceviewPage = Object.assign(viewing, {
  open,
  openModal,
  bringNews,
  init,
  backButton,

  viewPDF,
  printPDF,
  invoiceShare,
  emailModal,
  addPayment,
  viewPayments,
  newNote,
  buttonInvoiceEdit,
  convertToJob,
  convertToInvoice,

  loadAttachments,
  invoiceOpenAttachment,
  onAttachmentUploadSuccess,
  attachmentList,
});

// The page is drawn before it follows changes to the records. `signal` is the page's own, whereas
// `openModal` passes that of its popup.
pages.onInit('invoiceview', ({ signal }) => {
  init();
  followChanges(['records'], signal, bringNews);
});
