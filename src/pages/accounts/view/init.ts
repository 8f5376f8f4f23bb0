/*
 * Draws the document held in `viewing` into the view on screen and wires up its buttons. Leftovers
 * of the previous drawing are cleared first, then the template is filled, and signatures and lines
 * follow because they look for their places inside it. It runs on opening and again from
 * `bringNews`, so each step must bear repeating.
 */
import { find, onTap, pageToShow } from '../../../page-kit';
import { SPINNER } from '../../../shell/server-list';
import '../editor/editor.css';
import { attachmentList, invoiceOpenAttachment, loadAttachments, offerPhoto } from './attachments';
import { contentFor } from './content';
import { convertToInvoice, convertToJob } from './convert';
import { buttonInvoiceEdit, invoiceShare, printPDF, viewPDF } from './documents';
import { backButton } from './leave';
import { newNote } from './note';
import { addPayment, viewPayments } from './payments';
import { showLines, showSignatures } from './rows';
import tInvoiceViewContent from './tInvoiceViewContent.hbs';
import './view.css';
import { isOutdated, noteShown, screen, viewing } from './viewing';

/**
 * Selectors within the view and what a tap on them does. Handlers get the tapped element, and
 * those that need no more than `viewing` ignore it.
 */
const actions: Record<string, (button: HTMLElement) => unknown> = {
  '.invoice-view-back': backButton,
  '.invoice-view-all-payments': viewPayments,
  '.invoice-view-note': newNote,
  '.invoice-view-print': printPDF,
  '.invoice-view-pdf': viewPDF,
  '.invoice-view-share': invoiceShare,
  '.invoice-view-pay': addPayment,
  '.invoice-view-edit': buttonInvoiceEdit,
  '.invoice-view-to-invoice': convertToInvoice,
  '.invoice-view-to-job': convertToJob,

  '.invoice-view-files': loadAttachments,
  '.fab': offerPhoto,
  '.attachment': ({ dataset }) => invoiceOpenAttachment(String(dataset.file)),
  '.invoice-attachment-edit': attachmentList.edit,
  '.invoice-attachment-delete': attachmentList.delete,
  '.resource-email': async (link) => (await pageToShow('resourcelistPage')).emailModal(link),
};

/** Shows the document that has been opened. */
export function init(): void {
  const view = screen();
  if (!view) return;
  // The notice is closed before the next line drops the only reference that `viewing` has to it.
  viewing.invoiceResourceNotification?.close();
  Object.assign(viewing, { invoiceResourceNotification: null, attachments: [] });
  view.innerHTML = tInvoiceViewContent(contentFor(viewing));
  for (const [selector, act] of Object.entries(actions)) onTap(view, selector, act);
  noteShown();
  showSignatures(view, viewing.data);
  // Not awaited: the rest of the view stands while the accounts are looked up.
  void showLines(view, viewing.data);
  const waits = `<div class="list-end">${SPINNER}</div>`;
  // Old details give way to a spinner until `bringNews` has the answer and calls `init` again.
  if (isOutdated()) find(view, '#invoice-view-details').innerHTML = waits;
}
