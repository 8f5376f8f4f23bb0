import { crm } from '../../../api/crm';
import { readAmount } from '../../../core/numbers';
import type { Id } from '../../../core/values';
import { pageToShow } from '../../../page-kit';
import { isQuote } from '../../accounts/documents';
import { type OpenJob, visit } from '../visit';

/** Where the editor comes back to, and whose document it links to the job. */
const BACK = 'job-view-modal';

/** Quotes the job as it stands. */
export async function newQuote(): Promise<void> {
  const { job, jobID } = visit;
  if (!job) return;
  const editor = await pageToShow('invoiceEditPage');
  editor.openInvoiceModal(0, 'quote', BACK, documentOf(job, jobID), 0);
}

/** Bills the job as it stands, to be paid when the client usually pays. */
export async function newInvoice(): Promise<void> {
  const { job, jobID } = visit;
  if (!job) return;
  const editor = await pageToShow('invoiceEditPage');
  const client = await crm.loadClientSimplePromise(job.crmid).catch(() => undefined);
  editor.billingTerms = client?.billingTerms ?? '';
  editor.openInvoiceModal(0, 'invoice', BACK, documentOf(job, jobID), 0);
}

export async function editDocument(): Promise<void> {
  const { job, invoiceData } = visit;
  if (!job || !invoiceData) return;
  const editor = await pageToShow('invoiceEditPage');
  const kind = isQuote(invoiceData) ? 'quote' : 'invoice';
  editor.openInvoiceModal(job.invoiceID, kind, BACK, {}, job.leadID);
}

function documentOf(job: OpenJob, jobID: Id): object {
  return {
    lineitems: [lineOf(job)],
    reference: jobID,
    clientid: job.crmid,
    billingname: job.companyName,
    addressto: job.location,
  };
}

/** One line for the whole job, at the job's value. */
export function lineOf({ title, value }: { title?: unknown; value?: unknown }): object {
  const unitamount = Math.abs(readAmount(value) ?? 0);
  return { id: 0, itemid: 0, code: '', description: title, quantity: 1, unitamount };
}
