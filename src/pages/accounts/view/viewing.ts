import type { AccountsDocument } from '../../../api/network/catalogue/accounts';
import type { ServerAttachment } from '../../../api/network/catalogue/company';
import { type Id, sameId } from '../../../core/values';
import type { Notification } from '../../../page-kit';
import type { BackPage } from '../way-back';

/** The document on screen. Each opening writes it anew; `invoiceviewPage` is the same object. */
export const viewing = {
  /** As the server has sent it. */
  data: {} as Partial<AccountsDocument>,
  /** What people have just saved, and go on to see. */
  changedID: undefined as Id | undefined,
  /** "invoice", "quote" or "pay", or another word for one of them. */
  type: 'invoice',
  /** Where the view was opened: people go back there. */
  backpage: 'invoicelist' as BackPage,
  /** On a page of its own, or over another screen. */
  mode: 'window' as 'window' | 'modal',
  id: 0 as Id,
  attachments: [] as ServerAttachment[] | Record<string, ServerAttachment>,
  /** Of the PDF that is on its way, from here or from a job. */
  invoiceResourceNotification: null as Notification | null,
};

/** The office has another version of the document: the screen waits for it, and nobody has to. */
export const isOutdated = (): boolean => sameId(viewing.id, viewing.changedID);

let shown: Partial<typeof viewing> = {};

/** Notes which document the screen has been filled with. */
export function noteShown(): void {
  const { id, type, backpage, mode, data } = viewing;
  shown = { id, type, backpage, mode, data };
}

/** When another one can't be had, what stays on screen can still be paid, sent and printed. */
export function stayWithShown(): void {
  if (screen()) Object.assign(viewing, shown);
}

export const POPUP = 'invoice-view-modal';

/** The element that shows the document. A popup lies over the page and comes after it. */
export const screen = (): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>('.invoice-view')].at(-1);
