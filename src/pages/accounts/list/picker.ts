import { isOn } from '../../../core/values';
import { quillavenState } from '../../../namespace';
import { closePopup, openPopup, pageObject } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { hasRight } from '../documents';
import { dataOf } from './document-row';

/** In place of a page to go back to, while people pick a document for the job that they write. */
const PICKING = 'job-modal';

export const isPicking = ({ backpage }: { backpage: string }): boolean => backpage === PICKING;

/** Tells people why they can't see the invoices, if they can't. Who picks a quote needs the same right. */
export function isRefused(): boolean {
  if (isOn(quillavenState.offlineMode)) {
    const refusal = 'Unable to access invoices in offline mode currently.';
    void dialogs.alert(refusal, 'Offline Mode');
    return true;
  }
  return !hasRight('invoice', 'access');
}

/** Opens a list in a popup, in place of one that is open already. */
export function openPicker(markup: string): void {
  closePopup('popup-invoice-list');
  closePopup('popup-quote-list');
  openPopup(markup);
}

/** Gives the job editor the document that people have tapped. */
export async function pick(link: HTMLElement): Promise<void> {
  const { id, number, clientId, contactId, company, contact, type } = dataOf(link);
  closePopup(link.closest('.popup') as HTMLElement);
  await (await pageObject('jobnewPage')).selectInvoice(id, number, {
    id: clientId,
    contactID: contactId,
    billingName: company,
    contactName: contact,
    type: type === 'quote' ? 'quote' : 'invoice',
  });
}
