import { type AccountsDocument, accountCommands } from '../../../api/network/catalogue/accounts';
import type { Id } from '../../../core/values';
import { myNS } from '../../../namespace';
import { GLOBAL_TOAST, openActionSheet, openPopup, pageToShow } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { shareSheet } from '../../../platform/share-sheet';
import { isQuote, money, owed } from '../documents';
import './pay-now.css';
import tInvoiceQRPopup from './tInvoiceQRPopup.hbs';

/**
 * Offers the ways in which a client gets a quote or an invoice, to look at it and to pay. `word` is
 * what the screen calls the document, if that isn't what its record says.
 */
export function shareDocument(
  document: AccountsDocument,
  jobID: Id = 0,
  word: Id = document.type,
): void {
  const { id, contactid: contactID, clientid: clientID, leadid } = document;
  const email = async (): Promise<void> =>
    (await pageToShow('invoiceviewPage')).emailModal(id, word);
  const text = async (): Promise<void> =>
    (await pageToShow('invoicelistPage'))._smsModal({ contactID, clientID }, leadid, id, jobID);
  openActionSheet([
    { text: 'Share Link', onTap: () => shareLink(id) },
    { text: 'QR Code', onTap: () => showQRCode(document) },
    { text: 'Email', onTap: email },
    { text: 'SMS', onTap: text },
    { text: 'Close Menu', danger: true },
  ]);
}

async function shareLink(id: Id): Promise<void> {
  const reply = await accountCommands.invoice.payNowLink.promise(id).catch(() => undefined);
  if (!reply) return;
  const share = (): Promise<'shared' | 'copied' | undefined> =>
    shareSheet.open(reply.paynow_link).catch(() => undefined);
  let outcome = await share();
  // The answer may have come too late for the tap to count.
  const isReady = 'The link is ready.';
  if (!outcome && (await dialogs.confirm(isReady, '', 'Share,Cancel')) === 1)
    outcome = await share();
  if (outcome === 'copied') GLOBAL_TOAST.show('Link copied.');
}

function showQRCode(document: AccountsDocument): void {
  const { id, invoicenumber: number, billingname: billingName, total } = document;
  const type = isQuote(document) ? 'quote' : 'invoice';
  const { server } = myNS.config;
  openPopup(
    tInvoiceQRPopup({
      url: `${server}file/crm/${myNS.session.companyID}/invoice-paynow-qr/${id}/?size=10`,
      number,
      amount: money(total),
      owed: owed(document),
      billingName,
      tradingName: myNS.settings.tradingName,
      capitalizedType: type === 'quote' ? 'Quote' : 'Invoice',
      type,
    }),
  );
}
