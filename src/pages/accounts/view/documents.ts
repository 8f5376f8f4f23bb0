/** The ways in which a document leaves the view: as a PDF, on paper, to its client, into the editor. */
import type { AccountsDocument } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';
import { pageToShow } from '../../../page-kit';
import { type DocumentWord, documentWord } from '../documents';
import { emailDocument } from '../list/messages';
import { shareDocument } from '../pay-now/share-document';
import * as pdf from '../pdf';
import { viewing } from './viewing';

/** Whatever is no other kind counts as an invoice. */
const wordOf = (type: unknown): DocumentWord => documentWord(type) ?? 'invoice';

export const viewPDF = (): Promise<void> =>
  pdf.viewPDF(wordOf(viewing.type), viewing.id, viewing.data.invoicenumber ?? '');

export const printPDF = (): Promise<void> => pdf.printPDF(wordOf(viewing.type), viewing.id);

export function invoiceShare(): void {
  shareDocument(viewing.data as AccountsDocument, 0, viewing.type);
}

/** Writes to the client of the document on screen, or of another one. */
export const emailModal = (id: Id = viewing.id, type: Id = viewing.type): Promise<void> =>
  emailDocument(id, wordOf(type));

export async function buttonInvoiceEdit(): Promise<void> {
  const { id, type, mode } = viewing;
  const editor = await pageToShow('invoiceEditPage');
  if (mode === 'modal') await editor.openInvoiceModal(id, type, 'invoice-modal-view');
  else await editor.open(id, type, 'invoiceview');
}
