import { invoice, type LedgerAccount } from '../../api/db/crm/invoice';
import { settings } from '../../api/db/crm/settings';
import { cardPayments } from '../../api/network/catalogue/card-payments';
import { errorAlert } from '../../api/network/catalogue/notices';
import { errors } from '../../api/network/errors';
import type { Failure } from '../../api/network/gateway';
import { date, dateFormat } from '../../core/dates';
import { CARD_SIGN_UP_ADDRESS } from '../../deployment';
import {
  closePopup,
  find,
  on,
  onTap,
  openPopup,
  type Popup,
  readForm,
  selectValueOrFirst,
  toShow,
} from '../../page-kit';
import { dialogs } from '../../platform/dialogs';
import { followChanges } from '../follow-changes';
import { createCCExpiryPicker } from './card-expiry-picker';
import tPaymentPopup from './tPaymentPopup.hbs';

const ID = 'invoice-payment-popup';

/** The company pays these; all others are paid to it. */
const EXPENSES = ['purchase', 'expense', 'pay'];

const NO_CARD_SERVICE = `Stripe has not been setup. Please register for a stripe account on ${CARD_SIGN_UP_ADDRESS} and then add your Stripe details into Quillaven via the Portal.`;

/**
 * Asks how a document was paid. On "Add Payment" the caller reads `#payment-form`, sends it with
 * `crm.invoice.addPayment2`, and closes the popup when the payment is in.
 */
export async function createPaymentpopup(
  amount: string,
  paymentType: string,
  onAdd?: () => unknown,
  email?: string | false | null,
): Promise<Popup> {
  const accounts = await toShow(readAccounts());
  closePaymentpopup();
  const popup = openPopup(
    tPaymentPopup({
      amount,
      date: date(dateFormat()),
      email: email || '',
      accountCaption: EXPENSES.includes(paymentType) ? 'Paid From' : 'Paid To',
    }),
  );
  const { element } = popup;
  offerAccounts(element, accounts);
  followAccounts(popup);
  letPayByCard(find(element, 'form'));
  on(element, 'click', '.payment-close', closePaymentpopup);
  onTap(element, '.payment-go', () => onAdd?.());
  return popup;
}

interface Accounts {
  list: LedgerAccount[];
  /** The id of the one that the company uses most. */
  usual: number | string;
}

async function readAccounts(): Promise<Accounts> {
  const [list, company] = await Promise.all([
    invoice.account.list.promise({ enablePayment: '1' }),
    settings.load(),
  ]);
  return { list: Object.values(list), usual: company.settings.invoicePayAccount || '' };
}

function offerAccounts(popup: HTMLElement, { list, usual }: Accounts): void {
  const select = find<HTMLSelectElement>(popup, '[name=paymentPaidTo]');
  const chosen = select.value || usual;
  select.replaceChildren(...list.map(({ id, name }) => new Option(name, String(id))));
  selectValueOrFirst(select, chosen);
}

/** On a new phone people may take a payment before the accounts are there. */
function followAccounts({ element, signal }: Popup): void {
  followChanges(['tables'], signal, async () => {
    const accounts = await readAccounts();
    if (!signal.aborted) offerAccounts(element, accounts);
  });
}

export function closePaymentpopup(): void {
  closePopup(ID);
}

function letPayByCard(form: HTMLFormElement): void {
  const byCard = find(form, '.payment-by-card');
  const card = find(form, '.payment-card');
  on(form, 'change', '[name=paymentPaySource]', () => {
    byCard.hidden = true;
    card.hidden = true;
    if (readForm(form).paymentPaySource === 'CARD') reveal(byCard);
  });
  // A tap on the choice that is made already asks the card service again.
  on(form, 'click', '[name=paymentPayCreditCard]', () => {
    card.hidden = true;
    if (readForm(form).paymentPayCreditCard === 'TAKE') void askForCard(card);
  });
  on(form, 'input', '[name=paymentAmount]', () => {
    find(form, '#pay_cc_amount').textContent = String(readForm(form).paymentAmount);
  });
  on(form, 'click', '.cc_expiry', (_event, expiry) =>
    createCCExpiryPicker(expiry as HTMLInputElement).open(),
  );
}

/** Shows the fields for a card when the company can take one. */
async function askForCard(card: HTMLElement): Promise<void> {
  try {
    await cardPayments.checkStripe.promise();
    reveal(card);
  } catch (failure) {
    if ((failure as Failure | undefined)?.type === errors.POST) void dialogs.alert(NO_CARD_SERVICE);
    else errorAlert(failure);
  }
}

function reveal(fields: HTMLElement): void {
  fields.hidden = false;
  fields.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
}
