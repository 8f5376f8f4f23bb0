import { type Id, isSetId } from '../../../core/values';
import { type FormRecord, find, readForm } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { editForm, editing, TEMPLATE } from './editing';
import { richTextIn } from './rich-text';

/** What the server gets: the fields of the form by their names, in their order. */
export interface WrittenDocument extends FormRecord {
  id: string;
  clientid: string;
  date: string;
  /** Empty where the server is to give one. */
  invoiceNumber: string;
}

export const readDocument = (): WrittenDocument => readForm(editForm()) as WrittenDocument;

export const readTexts = (): { quoteSummary: string; quoteTerms: string } => ({
  quoteSummary: richTextIn(find(editForm(), '#invoice-quoteSummary')),
  quoteTerms: richTextIn(find(editForm(), '#invoice-quoteTerms')),
});

/** Tells people what is missing, the first thing alone. */
export function isComplete({ clientid, line }: WrittenDocument): boolean {
  // Those that a template is for have clients of their own.
  if (editing.type !== TEMPLATE && !isSetId(clientid)) {
    void dialogs.alert('Please select a customer.');
    return false;
  }
  for (const { quantity, account, tax } of Object.values((line ?? {}) as Lines)) {
    const problem =
      (!(Number(quantity) > 0) && 'Please ensure all quantities are a positive value.') ||
      (!account && 'Please ensure all accounts have been chosen.') ||
      (!tax && 'Please ensure all tax rates have been specified.');
    if (problem) {
      void dialogs.alert(problem, 'Error');
      return false;
    }
  }
  return true;
}

type Lines = Record<string, Partial<Record<'quantity' | 'account' | 'tax', string>>>;

/** What a refusal tells of a document that the server has kept all the same. */
export interface Refusal {
  invoiceID?: Id;
  invoiceNumber?: string;
  /** By the number of the line, which may have an "l" before it. */
  lineIDS?: Record<string, Id> | null;
  code?: Id;
  info?: string;
}

/** Puts the ids that the server has given into the form: a further try changes what is there. */
export function keepIDs(
  form: HTMLFormElement,
  { invoiceID, invoiceNumber, lineIDS }: Refusal,
): void {
  if (invoiceID) find<HTMLInputElement>(form, '#invoiceEditID').value = String(invoiceID);
  if (invoiceNumber) {
    find<HTMLInputElement>(form, '#invoice-inpInvoiceNumber').value = String(invoiceNumber);
  }
  for (const [key, id] of Object.entries(lineIDS ?? {})) {
    const field = form.elements.namedItem(`line[${key.replace(/^l/, '')}][id]`);
    if (id && field instanceof HTMLInputElement) field.value = String(id);
  }
}
