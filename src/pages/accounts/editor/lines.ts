import type { DocumentLine } from '../../../api/network/catalogue/accounts';
import { decimalsOf } from '../../../core/currencies';
import { readAmount } from '../../../core/numbers';
import { find, resizeTextAreas, selectOrAddValue, selectValueOrFirst } from '../../../page-kit';
import { documentWord, money } from '../documents';
import { type PricedLine, totalsOf } from '../totals';
import { editForm, editing, TEMPLATE } from './editing';
import tInvoiceEditLine from './tInvoiceEditLine.hbs';

/** The account that a new line is booked to, where the company has it. */
const USUAL_ACCOUNT = '200';

/** People type a figure in one go; it is added up once. */
const PAUSE = 250;

type Field =
  | 'id'
  | 'item'
  | 'itemCode'
  | 'itemFull'
  | 'description'
  | 'quantity'
  | 'unitAmount'
  | 'discount'
  | 'account'
  | 'tax';

const control = <Type extends HTMLElement = HTMLInputElement>(
  line: ParentNode,
  field: Field,
): Type => find(line, `[name$="[${field}]"]`);

const lineOf = (element: HTMLElement): HTMLElement =>
  element.closest('.invoice-line') as HTMLElement;

const changed = (element: HTMLElement): boolean =>
  element.dispatchEvent(new Event('change', { bubbles: true }));

/** What an item or the stored line has put into a field. A choice may lack it until the price list is there. */
const told = new WeakMap<HTMLElement, string>();

function put(line: ParentNode, field: Field, value: unknown): void {
  const element = control(line, field);
  element.value = String(value);
  told.set(element, String(value));
}

/** A field for numbers drops what is written in any other way. */
const figure = (stored: unknown): unknown =>
  Number.isNaN(Number(stored)) ? readAmount(stored) : stored;

export function addInvoiceLine(): HTMLElement {
  const body = find(editForm(), '#invoiceline-item');
  const { invoiceLineCount: count, optTaxRates: taxRates, optAccounts: accounts } = editing;
  editing.invoiceLineCount += 1;
  body.insertAdjacentHTML('beforeend', tInvoiceEditLine({ count, taxRates, accounts }));
  const line = body.lastElementChild as HTMLElement;
  changed(selectValueOrFirst(control(line, 'account'), USUAL_ACCOUNT));
  updateInvoice();
  return line;
}

/** Adds a line of a document. What it doesn't tell stays as a new line has it. */
export function showLine(stored: Partial<DocumentLine>): void {
  const line = addInvoiceLine();
  const { code } = stored;
  const values: Partial<Record<Field, unknown>> = {
    id: stored.id,
    item: stored.itemid,
    itemCode: code,
    itemFull: code,
    description: stored.description,
    quantity: figure(stored.quantity),
    unitAmount: figure(stored.unitamount),
    discount: figure(stored.discount),
    account: stored.accountcode,
    tax: stored.taxtype,
  };
  for (const [field, value] of Object.entries(values)) {
    if (value !== undefined && value !== null) put(line, field as Field, value);
  }
  find(line, '.invoice-item').textContent = code ?? '';
}

/** Offers accounts and tax rates that have come since the lines were made. What is chosen stays. */
export function offerAnew(): void {
  for (const line of editForm().querySelectorAll<HTMLElement>('.invoice-line')) {
    const account = replaceOptions(control(line, 'account'), editing.optAccounts);
    const tax = replaceOptions(control(line, 'tax'), editing.optTaxRates);
    if (!account.value && !told.has(account)) selectValueOrFirst(account, USUAL_ACCOUNT);
    if (!tax.value && !told.get(tax)) changed(account);
  }
  updateInvoice();
}

function replaceOptions(select: HTMLSelectElement, options: string): HTMLSelectElement {
  const [chosen] = select.selectedOptions;
  select.innerHTML = options;
  if (chosen) selectOrAddValue(select, chosen.value, chosen.text);
  else select.value = told.get(select) ?? '';
  return select;
}

export function deleteLine(_event: Event, button: HTMLElement): void {
  lineOf(button).remove();
  updateInvoice();
}

/** Makes a line one of an item of the price list. */
export function takeItem(label: HTMLElement, { id, code }: { id: number; code: string }): void {
  const line = lineOf(label);
  label.textContent = code;
  control(line, 'itemCode').value = code;
  control(line, 'itemFull').value = code;
  const item = control(line, 'item');
  item.value = String(id);
  changed(item);
}

/** The item of that id, else the last one whose code or name the text holds. */
function itemNamed(text: string): (typeof editing.itemList)[string] | undefined {
  if (Object.hasOwn(editing.itemList, text)) return editing.itemList[text];
  const lower = text.toLowerCase();
  const isIn = (name: string): boolean => name !== '' && lower.includes(name.toLowerCase());
  return Object.values(editing.itemList).findLast(({ code, name }) => isIn(code) || isIn(name));
}

/** Fills a line from the item that it now names. */
export function changeItem(_event: Event, field: HTMLElement): void {
  const line = lineOf(field);
  const item = itemNamed((field as HTMLInputElement).value);
  put(line, 'account', '');
  put(line, 'tax', '');
  control(line, 'item').value = String(item?.id ?? 0);
  if (item) {
    control(line, 'itemCode').value = item.code;
    if (editing.type !== TEMPLATE) {
      const isPurchase = documentWord(editing.type) === 'pay';
      const [price, code, taxType] = isPurchase
        ? [item.purchasePrice, item.purchasePriceCode, item.purchasePriceTaxType]
        : [item.salePrice, item.salePriceCode, item.salePriceTaxType];
      control(line, 'description').value = item.description;
      control(line, 'unitAmount').value = String(figure(price) ?? '');
      put(line, 'account', code);
      put(line, 'tax', taxType || (code && editing.accountList[code]?.taxType) || '');
      resizeTextAreas(line);
    }
  }
  updateInvoice();
}

/** A line is taxed as its account usually is. */
export function updateLineAccount(_event: Event, field: HTMLElement): void {
  const account = editing.accountList[(field as HTMLSelectElement).value];
  if (account) selectValueOrFirst(control(lineOf(field), 'tax'), account.taxType);
  updateInvoice();
}

/** The decimals of the chosen currency. */
export function getMinorUnit(): number {
  return decimalsOf(find<HTMLSelectElement>(editForm(), '[name="currency"]').value);
}

export function updateInvoice(): void {
  clearTimeout(editing.updateInvoiceTO);
  editing.updateInvoiceTO = setTimeout(showTotals, PAUSE);
}

export function showTotals(): void {
  const form = editForm();
  if (!form) return;
  const lines = [...form.querySelectorAll<HTMLElement>('.invoice-line')].map(priced);
  const { subtotal, tax, total } = totalsOf(lines, editing.taxType, getMinorUnit());
  find(form, '#invoice-subtotal').textContent = money(subtotal);
  find(form, '#invoice-tax').textContent = money(tax);
  find(form, '#invoice-total').textContent = money(total);
}

type Priced = Record<'amount' | 'quantity' | 'discount' | 'tax', HTMLInputElement>;

/** The fields that make a line's price. To find them anew takes longer than to add up a long document. */
const pricedFields = new WeakMap<HTMLElement, Priced>();

function fieldsOf(line: HTMLElement): Priced {
  const known = pricedFields.get(line);
  if (known) return known;
  const fields = {
    amount: control(line, 'unitAmount'),
    quantity: control(line, 'quantity'),
    discount: control(line, 'discount'),
    tax: control(line, 'tax'),
  };
  pricedFields.set(line, fields);
  return fields;
}

function priced(line: HTMLElement): PricedLine {
  const { amount, quantity, discount, tax } = fieldsOf(line);
  return {
    amount: Number(amount.value) || 0,
    quantity: Number(quantity.value) || 0,
    discount: Number(discount.value) || 0,
    taxRate: readAmount(editing.taxRates[tax.value]?.taxRate) ?? 0,
  };
}
