/*
 * Gives the form its choices, its handlers and the values of the opened document, and is run at
 * each opening. `init` first empties what an earlier document has left in the shared `editing`
 * state and in the list of lines. The order after that matters: `offerChoices` puts in defaults
 * such as today's date, and `fill` comes last, so that the document's own values replace them.
 * From then on the handlers hand over to the functions for lines, billing, dates, signatures and
 * saving.
 */
import { countryCodeToCurrency, gCurrencyList } from '../../../core/currencies';
import { dateFormatTokens, type Instant, zoneDate } from '../../../core/dates';
import { isSetId } from '../../../core/values';
import { myNS } from '../../../namespace';
import { find, on, resizeTextAreas, selectOrAddValue, selectText } from '../../../page-kit';
import { documentKinds, documentWord } from '../documents';
import { invoiceLocationChanged, searchBilling, updateLocationsDropdown } from './billing';
import { convertToInvoice } from './convert';
import { invoiceOnChangeDate } from './due-date';
import { type DocumentValues, editForm, editing } from './editing';
import { openItemList } from './item-list';
import { backButton } from './leave';
import {
  addInvoiceLine,
  changeItem,
  deleteLine,
  showLine,
  showTotals,
  updateInvoice,
  updateLineAccount,
} from './lines';
import { showRichText } from './rich-text';
import { saveButton } from './save';
import { addSignature, deleteSignature, showSignatures, signature } from './signatures';
import './editor.css';

/** What people do before a figure is complete: type, dictate, step up and down. */
const KEYS = ['keyup', 'input', 'change'] as const;
/**
 * Goes by the end of the name, so that `line[0][quantity]` and `line[12][quantity]` are both
 * heard.
 */
const FIGURES =
  '[name$="[unitAmount]"], [name$="[tax]"], [name$="[quantity]"], [name$="[discount]"]';

/** Brings the form to life, with the document that has been opened. */
export function init(): void {
  const form = editForm();
  signature.reset();
  // The count and the emptied list below belong together: counting from 0 beside old lines would
  // give two lines the same field names.
  editing.invoiceLineCount = 0;
  find(form, '#invoiceline-item').replaceChildren();
  offerChoices(form);
  bind(form);
  // `editing.data` is false when there is nothing to fill in; the empty object then leaves the
  // defaults.
  fill(form, editing.data || {});
  setTimeout(() => resizeTextAreas(form), 250);
}

function offerChoices(form: HTMLFormElement): void {
  const today = zoneDate(dateFormatTokens());
  put(form, { date: today, dueDate: today });
  select(form, 'currency').replaceChildren(
    ...Object.values(gCurrencyList).map(
      ({ alphacode, currency }) => new Option(`${alphacode} ${currency}`, alphacode),
    ),
  );
  // Only a default: `fill` replaces it when the document has a currency.
  select(form, 'currency').value = countryCodeToCurrency(myNS.session.countryCode);
  showCurrency();
  const word = documentWord(editing.type);
  select(form, 'status').replaceChildren(
    ...Object.entries(word ? documentKinds[word].status : {}).map(
      ([code, name]) => new Option(name, code),
    ),
  );
}

/**
 * Looks up the form itself because it also serves as a change handler. A value set in code raises
 * no change event, so `offerChoices` and `fill` have to call it.
 */
function showCurrency(): void {
  const form = editForm();
  const { value } = select(form, 'currency');
  for (const label of form.querySelectorAll('.invoice-currency')) label.textContent = value;
}

function selectTaxType(): void {
  editing.taxType = Number(select(editForm(), 'taxType').value);
  updateInvoice();
}

function bind(form: HTMLFormElement): void {
  // The page or popup around the form listens, so that buttons outside the form are heard too.
  const host = form.closest('.page, .popup') as HTMLElement;
  on(host, 'click', '.invoice-edit-back', backButton);
  on(host, 'click', '.invoice-save', () => void saveButton());
  on(host, 'click', '.invoice-convert', () => void convertToInvoice());
  // Otherwise Enter in a field could make the browser submit the form and leave the app.
  on(host, 'submit', 'form', (event) => event.preventDefault());

  on(form, 'click', '#invoiceBillingName', () => void searchBilling());
  on(form, 'change', '#invoice-invoicePicker', () => void invoiceOnChangeDate());
  on(form, 'change', '#invoiceLocation', () => void invoiceLocationChanged());
  on(form, 'change', '[name="currency"]', showCurrency);
  on(form, 'change', '[name="taxType"]', selectTaxType);

  on(form, 'click', '.invoice-add-line', addInvoiceLine);
  on(form, 'click', '.invoice-delete-line', deleteLine);
  on(form, 'click', '.invoice-item', (_event, label) => openItemList(label));
  on(form, 'change', '[name$="[item]"]', changeItem);
  on(form, 'change', '[name$="[account]"]', updateLineAccount);
  // One keystroke can raise more than one of these events, so `updateInvoice` has to bear repeated
  // calls.
  for (const type of KEYS) on(form, type, FIGURES, updateInvoice);
  // What people type takes the place of the figure.
  on(form, 'focusin', '[type="number"]', (_event, field) => selectText(field as HTMLInputElement));

  on(form, 'click', '.invoice-add-signature', addSignature);
  on(form, 'click', '.invoice-delete-signature', deleteSignature);
}

function fill(form: HTMLFormElement, data: DocumentValues): void {
  const { billingname, clientid, taxtype, currency, status, lineitems } = data;
  find<HTMLInputElement>(form, '#invoiceBillingName').value = billingname ?? '';
  // `put` skips what is undefined: a document without a date keeps the one that `offerChoices`
  // wrote.
  put(form, {
    clientid,
    date: shownDate(data.invoicedate),
    dueDate: shownDate(data.expectedpaydate),
    invoiceNumber: data.invoicenumber,
    referenceNumber: data.reference,
    quoteTitle: data.title,
    pdfNotes: data.pdfnotes,
    id: isSetId(data.id) ? data.id : undefined,
    leadID: isSetId(data.leadid) ? data.leadid : undefined,
  });
  showRichText(find(form, '#invoice-quoteSummary'), data.summary ?? '');
  showRichText(find(form, '#invoice-quoteTerms'), data.terms ?? '');
  showSignatures(data);
  // What nobody touches stays as it is, also where it is no choice of today's.
  if (isTold(status)) selectOrAddValue(select(form, 'status'), String(status));
  if (isTold(currency)) selectOrAddValue(select(form, 'currency'), currency);
  showCurrency();
  // Tax mode 0 is a mode of its own and is kept; only a missing one becomes 1.
  selectOrAddValue(select(form, 'taxType'), String(isTold(taxtype) ? taxtype : 1));
  selectTaxType();

  const lines = Object.values(lineitems ?? {});
  for (const line of lines) showLine(line);
  // Only a new document begins with an empty line. A stored one without lines is shown as it is.
  if (lines.length === 0 && !isSetId(editing.id)) addInvoiceLine();
  showTotals();
  void updateLocationsDropdown();
  find(form.parentElement as HTMLElement, '.invoice-convert').hidden =
    editing.type !== 'quote' || !isSetId(editing.id);
}

/**
 * 0 counts as told, so a status or tax mode of 0 isn't lost as it would be in a plain truth test.
 */
const isTold = <Value>(value: Value | null | undefined): value is Value =>
  value !== undefined && value !== null && value !== '';

const select = (form: HTMLFormElement, name: string): HTMLSelectElement =>
  find(form, `[name="${name}"]`);

/** No date leaves today's. */
const shownDate = (instant: Instant | undefined): string | undefined =>
  isSetId(instant) ? zoneDate(dateFormatTokens(), instant) : undefined;

/**
 * Can fill a field but never empties one.
 */
function put(form: HTMLFormElement, values: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(values)) {
    if (isTold(value)) find<HTMLInputElement>(form, `[name="${name}"]`).value = String(value);
  }
}
