/*
 * Lists payments, for one document or for all, and lets people undo a payment or go to its
 * document. `open` stores the choice of document and the way back, then opens the page; `init`
 * runs a little later and builds the list from that stored state. The module has a single page
 * object and a single list, so a later opening replaces what an earlier one set. Once the server
 * has reversed a payment, the rows on screen are corrected in place instead of being fetched
 * again.
 */
import {
  accountCommands,
  accountsLists,
  type ListedPayment,
} from '../../../api/network/catalogue/accounts';
import { failureText } from '../../../api/network/catalogue/notices';
import { readAmount } from '../../../core/numbers';
import { type Id, isSetId, sameId } from '../../../core/values';
import { activePage, find, GLOBAL_TOAST, on, onTap, pageObject, pages } from '../../../page-kit';
import { dialogs } from '../../../platform/dialogs';
import { currentSession } from '../../../records/session';
import { tellIfLeft } from '../../../shell/send-once';
import { ServerList } from '../../../shell/server-list';
import { documentWord, money } from '../documents';
import type { Line } from '../list/rows';
import { viewing } from '../view/viewing';
import tInvoicePaymentList from './tInvoicePaymentList.hbs';
import tInvoicePaymentPage from './tInvoicePaymentPage.hbs';

/** What has been paid on one document, or on all of them. */
export const invoicePaymentListPage = {
  /** 0 for all documents. */
  invoiceID: 0 as Id,
  backpage: 'accounts',

  // Any falsy argument falls back to its default, and both fields are set each time, so nothing
  // remains from an earlier opening. They have to be set before the page opens, as `init` reads
  // them.
  open(invoiceID?: Id | false | null, backpage?: string | false | null): void {
    Object.assign(invoicePaymentListPage, {
      invoiceID: invoiceID || 0,
      backpage: backpage || 'accounts',
    });
    pages.open('invoicepayment', tInvoicePaymentPage());
  },

  init(): void {
    const page = activePage();
    // People may have gone to another page during the delay before this runs.
    if (page?.name !== 'invoicepayment') return;
    const { element } = page;
    const area = find(element, '#invoicepaymentOpen_pageContent');
    // `invoiceID` is copied here, so further pages of this list keep to the same document even if
    // `open` has changed the field since. The methods can be taken off the object because none of
    // them uses `this`.
    const { invoiceID, backButton, undoPayment, openInvoice, showToast } = invoicePaymentListPage;
    list = new ServerList(area, {
      fetch: async (page, text) =>
        (await accountsLists.fetchPayments.promise(page, invoiceID, text)).data,
      renderRow: paymentRow,
      searchForm: find(element, '.searchbar'),
    });
    on(element, 'click', '.payments-back', backButton);
    onTap(area, '.payment-undo', undoPayment);
    on(area, 'click', '.payment-open-invoice', (_event, link) => openInvoice(link));
    on(area, 'click', '.payment-row', showToast);
    list.reload();
  },

  /** Asks for a page of the list, which begins anew with it if `clear` is set. */
  getPaymentList(page = 0, clear = false): void {
    // Does nothing until `init` has built a list.
    list?.load(page, clear);
  },

  renderList(rows: readonly ListedPayment[]): void {
    list?.append(rows);
  },

  /** Searches anew once people pause in their typing. */
  searchText: (): void => list?.search(),

  showToast: (): void => GLOBAL_TOAST.show('Swipe left for payment actions.', activePage()),

  async undoPayment(link: HTMLElement): Promise<void> {
    const row = link.closest('li') as HTMLElement;
    const { id = 0, amount, number, invoiceId } = row.dataset;
    const question = `Are you sure you wish to undo payment ${amount} for Invoice ${number}, please note this is irreversible.`;
    if ((await dialogs.confirm(question)) !== 1) return;
    // The session is taken before the request. If its signal has aborted by the time the answer
    // comes, no alert is shown and no row is touched.
    const session = currentSession();
    try {
      await accountCommands.reversePayment.for(session, id);
    } catch (failure) {
      if (!session.signal.aborted) window.alert(failureText(failure));
      return;
    }
    if (session.signal.aborted) return;
    if (!tellIfLeft(row, 'records')) viewing.changedID = invoiceId;
    // Kept before the row is removed, since a removed row has no parent to ask.
    const rows = row.parentElement;
    row.remove();
    // Other payments of the same document show what it still owes, so that figure rises by the
    // reversed amount: 50.00 owed and 198.00 undone make 248.00.
    for (const other of rows?.querySelectorAll<HTMLElement>('li') ?? []) {
      if (sameId(other.dataset.invoiceId, invoiceId)) oweMore(other, amount);
    }
    GLOBAL_TOAST.show('Payment has been reversed.');
    // An emptied list leads back, but only while it is still in the document; otherwise people
    // would be pulled away from the page they have since gone to.
    const isLast = rows?.isConnected && rows.childElementCount === 0;
    if (isLast) await invoicePaymentListPage.backButton();
  },

  /** From there people come back to the main menu. */
  openInvoice(link: HTMLElement): void {
    const { invoiceId, type } = (link.closest('li') as HTMLElement).dataset;
    void window.invoiceviewPage?.open(invoiceId, documentWord(type), '');
  },

  /** The document is shown as it is now. */
  async backButton(): Promise<void> {
    // Any value but 'invoiceview' leads to the main menu. The view is opened anew with its own id,
    // type and way back.
    if (invoicePaymentListPage.backpage !== 'invoiceview') {
      void window.dashboardPage?.open();
      return;
    }
    const view = await pageObject('invoiceviewPage');
    view.open(view.id, view.type, view.backpage);
  },
};

/** What has been paid is owed again. */
function oweMore(row: HTMLElement, amount?: string): void {
  // A row whose figure is missing or can't be read stays as it is. `amount` is text, so without
  // `Number` the plus sign would join 50 and "198.00" into "50198.00".
  const shown = row.querySelector('.payment-owed');
  const owed = readAmount(shown?.textContent);
  if (shown && owed !== undefined) shown.textContent = money(owed + Number(amount));
}

/**
 * Belongs to the page that was set up last; each `init` replaces it.
 */
let list: ServerList<ListedPayment> | undefined;

function paymentRow(payment: ListedPayment): string {
  const { invoicenumber, invReference, date, reference, amountOwed, currency } = payment;
  const amount = money(payment.payamount);
  const lines: Line[] = [
    { label: 'Invoice:', text: invoicenumber, more: invReference },
    { label: 'Pay Amount:', text: amount, more: currency },
    { label: 'Payment Date:', text: date },
    { label: 'Payment Reference:', text: reference },
    { label: 'Invoice Total:', text: money(payment.total), more: currency },
    { label: 'Invoice Amount Owed:', text: amountOwed, more: currency, mark: 'payment-owed' },
    { label: 'Pay Source:', text: payment.paysource },
  ];
  // Looked up as each row is drawn: true when the list isn't limited to one document.
  const isOfAny = !isSetId(invoicePaymentListPage.invoiceID);
  return tInvoicePaymentList({ ...payment, amount, lines, isOfAny });
}

/** The page comes into view before its list is asked for. */
const BEFORE_LIST = 100;

pages.onInit('invoicepayment', ({ signal }) => {
  // The timer isn't cancelled when the page goes, so the signal is checked once the time is up.
  setTimeout(() => signal.aborted || invoicePaymentListPage.init(), BEFORE_LIST);
});
