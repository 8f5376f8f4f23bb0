/*
 * Shows the job page with sample records, with or without an invoice. The outer call of `render`
 * takes the invoice, the inner one fills the loaded page: it begins the visit, puts in the markup,
 * then adds details, invoice, forms and the email button.
 */
import type { AccountsDocument } from '../../api/network/catalogue/accounts';
import { activePage, find, on, type Page } from '../../page-kit';
import { showContact } from '../../pages/job/details/contact';
import { showDetails } from '../../pages/job/details/fields';
import tJobEditFormList from '../../pages/job/forms/tJobEditFormList.hbs';
import { drawInvoice } from '../../pages/job/invoice/panel';
import '../../pages/job/job-page.css';
import tJobPage from '../../pages/job/tJobPage.hbs';
import tJobView from '../../pages/job/tJobView.hbs';
import { beginVisit, type OpenJob } from '../../pages/job/visit';
import '../../shell/collapsible-sections';
import { jobInvoice } from '../../testing/samples/invoice';
import { jobForms, openJob, safetyForms } from '../../testing/samples/jobs';
import { showEmailPopup } from '../email-popup';
import { viewsOf } from './view';

const NOBODY = 'nobody@harbour.example';

function populateDetails(page: Page): void {
  showDetails(page);
  showContact(page);
}

function renderInvoice({ element }: Page): void {
  drawInvoice();
  find(element, '#job-edit-invoice-li').click();
}

function renderFormSelection({ element }: Page): void {
  // Adds rows at the end of a list and keeps what is already in it.
  const add = (list: string, forms: object): void =>
    find(element, list).insertAdjacentHTML('beforeend', tJobEditFormList(forms));
  add('#jobedit_safetyformlist', safetyForms);
  add('#jobedit_formlist', jobForms);
  find(element, '#safetyFirstForms').hidden = false;
  find(element, '#jobedit_formlistparent').hidden = false;
  find(element, '.jobedit-startjob').textContent = 'Save';
  find(element, '.jobedit-onroute').textContent = 'PAUSE JOB';
}

function eventEmailInvoice(): void {
  const { element } = showEmailPopup(
    'Dear xxx, \n Thank you very much for your order. \n\nRegards.',
    `Invoice ${jobInvoice.invoicenumber} from Testing`,
    () => {},
    () => {},
    NOBODY,
  );
  find<HTMLTextAreaElement>(element, '#emailpopupTo').value = NOBODY;
}

/**
 * Without an active page nothing is drawn. The sample job is copied and its `invoiceID`
 * overridden, with 0 when there is no invoice.
 */
const render = (invoiceData: AccountsDocument | null) => (): void => {
  const page = activePage();
  if (!page) return;
  const job = { ...openJob, invoiceID: invoiceData?.id ?? 0 } as object as OpenJob;
  // Comes before the drawing, since `drawInvoice` is handed no records.
  beginVisit({ job, jobID: job.jobID, invoiceData });
  // Replaces the whole content, so it has to come before the steps that fill it.
  find(page.element, '#jobeditPage_content').innerHTML = tJobView();
  populateDetails(page);
  renderInvoice(page);
  renderFormSelection(page);
  on(page.element, 'click', '#jobEditEmailInvoice', eventEmailInvoice);
};

/**
 * Both views share this one call, so opening either makes the page forget the other's filling.
 */
const jobView = viewsOf('jobedit', tJobPage);

export const JobViewWithInvoice = jobView(render(jobInvoice));
export const JobViewNoInvoice = jobView(render(null));
