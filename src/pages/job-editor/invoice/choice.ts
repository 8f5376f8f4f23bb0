/** Which quote or invoice a job carries, or which one each job of a series gets. */

import { log_error } from '../../../api/base/log-error';
import { client as clients } from '../../../api/db/crm/client';
import { accountCommands } from '../../../api/network/catalogue/accounts';
import { tellFailure } from '../../../api/network/catalogue/notices';
import { type Id, isSetId, recordIn, sameId } from '../../../core/values';
import { find, pageToShow } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { isQuote } from '../../accounts/documents';
import { numbersOf, takeClient } from '../customer/client';
import { readMoment } from '../details/dates';
import { changeLocationIntoDropdown } from '../details/location';
import {
  addOption,
  control,
  editor,
  editorForm,
  type PickedDocument,
  put,
  type Row,
} from '../editor';
import { templateLines, valuesOfTemplate, valuesOfType } from './template';

type Entry = readonly [value: string, text: string];

const jobEntries: readonly Entry[] = [
  ['0', 'No Quote Or Invoice'],
  ['new2', 'Create New Quote for job'],
  ['new', 'Create New Invoice for job'],
  ['existing2', 'Add Existing Quote to job'],
  ['existing', 'Add Existing Invoice to job'],
];
const typeQuote: Entry = ['automatic2', 'Job Type Quote'];
const typeInvoice: Entry = ['automatic', 'Job Type Invoice'];

const seriesEntries: readonly Entry[] = [
  ['-1', 'None'],
  ['0', 'Use Job Type Defaults'],
  ['1', 'Custom Invoice'],
  ['2', 'Custom Quote'],
];

/** How a template names what its job type makes. */
const madeByType: Record<string, Entry> = {
  2: typeQuote,
  automatic2: typeQuote,
  0: typeInvoice,
  1: typeInvoice,
  automatic: typeInvoice,
};

const choice = (): HTMLSelectElement => control<HTMLSelectElement>('invoiceID');
const openButton = (): HTMLElement => find(editorForm(), '#job_invoice_open');
const isSeries = (): boolean => editor.jobMode === 'maintenance';

const leadID = (): Id => control('leadID').value;

/** The template of the job type is kept with the choice. */
const typeTemplate = (): string => choice().dataset.template ?? '';

function offer(entries: readonly Entry[], chosen: string): void {
  choice().replaceChildren(...entries.map(([value, text]) => new Option(text, value)));
  choice().value = chosen;
}

export function offerForSeries(chosen: string): void {
  offer(seriesEntries, chosen);
  selectInvoiceDropdown();
}

/** Nothing but this document. */
export const offerDocument = ({ id, text }: { id: Id; text: string }): void =>
  offer([[String(id), text]], String(id));

/** Adds a document to the choice, if need be, and chooses it. */
export function linkDocument(id: Id, text: string): void {
  addOption(choice(), id, text);
  choice().value = String(id);
  openButton().textContent = 'Open';
}

/** Offers what a job type has a template for. A document that is linked already stays. */
export function offerTemplate(template: string): void {
  const select = choice();
  delete select.dataset.template;
  if (isSeries()) {
    offerForSeries(select.value);
    return;
  }
  const { details } = recordIn(template) as { details?: { invoiceType?: Id } };
  const isOpen = [...jobEntries, typeQuote, typeInvoice].some(([value]) => value === select.value);
  if (!details || !(isOpen || select.value === '')) return;
  const [chosen] = madeByType[String(details.invoiceType)] ?? ['0'];
  offer([...jobEntries, typeQuote, typeInvoice], chosen);
  select.dataset.template = template;
}

export function selectInvoiceDropdown(): void {
  const { value } = choice();
  openButton().hidden = isSeries() && !['1', '2'].includes(value);
  if (isSeries() || !/^(new|existing)/.test(value)) return;
  choice().value = '0';
  if (value === 'existing') void openList('invoicelistPage');
  else if (value === 'existing2') void openList('quotelistPage');
  else void openNew(value === 'new2' ? 'quote' : 'invoice');
}

async function openList(name: 'invoicelistPage' | 'quotelistPage'): Promise<void> {
  (await pageToShow(name)).openModal('job-modal', editor.crmDetails.billingName);
}

async function hasClient(): Promise<boolean> {
  if (isSetId(editor.crmDetails.crmID)) return true;
  await dialogs.alert('Please select a client before opening an invoice.', 'Client', 'Ok');
  return false;
}

type Kind = 'invoice' | 'quote' | 'invoice-template';

async function openDocument(id: Id, kind: Kind, values: Row, leadID: Id): Promise<void> {
  const { billingName, crmID } = editor.crmDetails;
  const page = await pageToShow('invoiceEditPage');
  const initial = { billingname: billingName, clientid: crmID, ...values };
  page.openInvoiceModal(id, kind, 'job-modal', initial, leadID);
}

async function openNew(kind: 'invoice' | 'quote'): Promise<void> {
  // "Open" beside it opens the same while it is being made.
  editor.selectedInvoice.type = kind;
  if (!(await hasClient())) return;
  const values = { addressto: control('location').value, invoicedate: readMoment('due') || 0 };
  await openDocument(0, kind, values, leadID());
}

/** Opens what is chosen, in the invoice editor. */
export async function openChosen(): Promise<void> {
  if (isSeries()) {
    await openDocument(0, 'invoice-template', valuesOfTemplate(control('invoiceData').value), 0);
    return;
  }
  if (!(await hasClient())) return;
  const { value } = choice();
  if (value === 'automatic' || value === 'automatic2') {
    const kind = value === 'automatic' ? 'invoice' : 'quote';
    await openDocument(0, kind, valuesOfType(typeTemplate()), leadID());
    return;
  }
  const form = editorForm();
  const values = { addressto: control('location').value };
  // A job may also say with -1 that it has none.
  const id = Number(value) > 0 ? value : 0;
  try {
    const kind = await kindOf(id);
    // With a lead's id the editor would open the lead's own document in place of a new one.
    if (form.isConnected) await openDocument(id, kind, values, 0);
  } catch (failure) {
    tellFailure(failure);
  }
}

/** A quote that is opened as an invoice becomes one, so the office is asked what it is. */
async function kindOf(id: Id): Promise<'invoice' | 'quote'> {
  if (isSetId(id)) {
    return isQuote(await accountCommands.invoice.load.promise(id, 0, '')) ? 'quote' : 'invoice';
  }
  const { type } = editor.selectedInvoice;
  return type ?? (sameId(editor.jobData.invoiceType, 2) ? 'quote' : 'invoice');
}

/** Takes a document that people have picked or, without a client, just written. */
export async function selectInvoice(id: Id, number: Id, picked?: PickedDocument): Promise<void> {
  // People may have closed the job's editor before the office had answered.
  if (!document.querySelector('#form_newjob')) return;
  const template = typeTemplate();
  offer(template ? [...jobEntries, typeInvoice] : jobEntries, '0');
  editor.selectedInvoice = picked ?? {};
  linkDocument(id, `#${number}`);
  if (!isSetId(picked?.id) || sameId(picked.id, editor.crmDetails.crmID)) return;

  const form = editorForm();
  const before = editor.crmDetails;
  const client = await clients.load.simple(picked.id).catch(log_error);
  if (!form.isConnected || editor.crmDetails !== before) return;
  const billingName = client?.companyName || picked.billingName;
  takeClient(
    {
      crmID: picked.id,
      billingName,
      contactID: client?.primaryContact ?? picked.contactID,
      contactName: client?.primaryContactName ?? picked.contactName,
      ...numbersOf(client || undefined),
    },
    billingName,
  );
  await changeLocationIntoDropdown();
}

/** Keeps the template that people have made for the jobs of a series. */
export function onSaveInvoiceTemplate(written: Row): void {
  const { taxType, currency, pdfNotes, line } = written;
  const invoiceType = choice().value;
  const lineitems = 'lineItems' in written ? line : templateLines(line as object | undefined);
  const jobtype = invoiceType === '0' ? 1 : 0;
  const data = { taxType, currency, lineitems, pdfNotes };
  put({ invoiceData: JSON.stringify({ jobtype, invoiceType, data }) });
  openButton().textContent = 'Open';
}

/** The job goes on with the invoice that its quote has become. */
window.addEventListener('quote.converted', ({ detail: { quoteID, invoice } }) => {
  // The choices of a series are no documents.
  if (isSeries()) return;
  const select = document.querySelector<HTMLSelectElement>('#form_newjob [name="invoiceID"]');
  const quote = [...(select?.options ?? [])].find(({ value }) => sameId(value, quoteID));
  if (!quote) return;
  Object.assign(quote, { value: String(invoice.id), text: `#${invoice.invoiceNumber}` });
  editor.selectedInvoice.type = 'invoice';
});
