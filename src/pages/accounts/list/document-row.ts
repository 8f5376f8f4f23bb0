import type { DocumentWord } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';
import { find } from '../../../page-kit';
import type { Tag } from './rows';

/** What a row carries for its actions. */
interface RowData {
  id: Id;
  type: DocumentWord;
  number: string;
  clientId: Id;
  company: string;
  /** The client's primary contact: its id, name and address. */
  contactId: Id;
  contact: string;
  email: string;
  total: string;
  paid: string;
}

export const rowOf = (link: HTMLElement): HTMLElement => link.closest('li') as HTMLElement;

export const dataOf = (link: HTMLElement): RowData => rowOf(link).dataset as unknown as RowData;

const statusOf = (link: HTMLElement): HTMLElement => find(rowOf(link), '.document-status');

export const statusText = (link: HTMLElement): string => statusOf(link).textContent;

/** The row isn't fetched anew for what people have just done. */
export function showStatus(link: HTMLElement, { colour, text }: Tag): void {
  const status = statusOf(link);
  status.className = `tag ${colour} document-status`;
  status.textContent = text;
}
