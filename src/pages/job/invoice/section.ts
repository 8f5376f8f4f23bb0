/*
 * Sets up the document section of the job page: hides it without the permission, draws what is
 * known, loads the document when the section is open, and ties the buttons to their actions.
 */
import { myNS } from '../../../namespace';
import { find, on, type Page } from '../../../page-kit';
import { appFlags } from '../../../records/permissions';
import { isSectionOpen } from '../../../shell/collapsible-sections';
import { visit } from '../visit';
import { editDocument, newInvoice, newQuote } from './edit';
import { drawInvoice, isOffLine, loadInvoiceDetails } from './panel';
import { invoiceAddPayment, invoiceShareModal } from './pay';
import { invoiceViewPDF } from './pdf';

/** The quote or invoice of the job. On line it is open from the start. */
export function showInvoice({ element }: Page, isNew: boolean): void {
  const { job } = visit;
  if (!job) return;
  const section = find(element, '#job_accounts');
  const head = find(section, '.qv-accordion-item');
  section.hidden = !appFlags(myNS.flags.PHONE_ACCOUNTS_INVOICES);
  drawInvoice();

  // Asks only while no document is there, so closing and reopening sends nothing more, but a
  // failed load is tried again.
  const loadOnce = (isAsked: boolean): void => {
    if (!visit.invoiceData) void loadInvoiceDetails(isAsked);
  };
  // This click comes before the handler below is attached, so it only opens the section; the next
  // line then loads unasked.
  if (isNew && !section.hidden && !isOffLine()) head.click();
  if (isSectionOpen(head)) loadOnce(false);
  on(section, 'click', '.qv-accordion-item', () => loadOnce(true));
  on(section, 'click', '.job-new-quote', newQuote);
  on(section, 'click', '.job-new-invoice', newInvoice);
  on(section, 'click', '.job-invoice-edit', editDocument);
  on(section, 'click', '.job-invoice-pdf', invoiceViewPDF);
  on(section, 'click', '.job-invoice-pay', invoiceAddPayment);
  on(section, 'click', '#jobEditEmailInvoice', invoiceShareModal);
}
