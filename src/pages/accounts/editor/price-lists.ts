/*
 * Reads a company's items, tax rates and ledger accounts, and turns the rates and accounts into
 * strings of option markup. Whether the document is a purchase (`pay`) or a sale decides which
 * items are asked for and which rates and accounts are offered. The result is kept in one place
 * for the whole module, together with its owner, so that a read that fails or comes too early can
 * fall back on it.
 */
import { log_error } from '../../../api/base/log-error';
import { invoice, type LedgerAccount, type TaxRate } from '../../../api/db/crm/invoice';
import { tableNames } from '../../../api/db/crm/table-names';
import { table } from '../../../api/db/table-structure';
import { readAmount } from '../../../core/numbers';
import { money } from '../documents';
import { type EditedWord, noLists, type PriceLists } from './editing';

/**
 * Compared with `basetax` letter for letter, which is why both spellings of "none" are listed.
 */
const taxesOnSales = [
  'OUTPUT',
  'OUTPUT2',
  'EXEMPTOUTPUT',
  'EXEMPTCAPITAL',
  'CAPEXINPUT',
  'NONE',
  'None',
];
const taxesOnPurchases = [
  'INPUT',
  'INPUT2',
  'EXEMPTINPUT',
  'EXEMPTCAPITAL',
  'BASEXCLUDED',
  'EXEMPTEXPENSES',
  'INPUTTAXED',
  'NONE',
  'None',
];
const salesAccounts = ['SALES', 'REVENUE', 'OTHERINCOME'];
const purchaseAccounts = ['EQUITY', 'CURRLIAB', 'INVENTORY', 'FIXED', 'DIRECTCOSTS', 'EXPENSE'];

/** The lists that were read last, and whose they are: a company's, for its sales or its purchases. */
let last = { owner: '', lists: noLists };

/** When lists can't be read, those of before stay, unless they have another owner. */
export async function readPriceLists(companyID: unknown, word: EditedWord): Promise<PriceLists> {
  const isPurchase = word === 'pay';
  // Gives "4120 true" for purchases and "4120 false" for sales, so the lists of one side don't
  // stand in for those of the other.
  const owner = `${companyID} ${isPurchase}`;
  try {
    // On a new phone they may still be on their way, and some companies have none.
    const areHere = await table.exists.promise(tableNames.invoiceItem());
    // Assigned only once everything is read: a failure halfway leaves the earlier lists whole.
    if (areHere) last = { owner, lists: await readLists(isPurchase) };
  } catch (error) {
    log_error(error);
  }
  // There is no await from here to the return, so an overlapping call for another owner can't swap
  // the lists in between.
  if (last.owner !== owner) last = { owner, lists: noLists };
  return last.lists;
}

async function readLists(isPurchase: boolean): Promise<PriceLists> {
  const itemList = await invoice.items.list.promise(isPurchase, !isPurchase);
  const taxRates = await invoice.tax.list.promise();
  const accountList = await invoice.account.list.promise();
  const optTaxRates = taxOptions(taxRates, isPurchase ? taxesOnPurchases : taxesOnSales);
  const optAccounts = accountOptions(accountList, isPurchase ? purchaseAccounts : salesAccounts);
  return { itemList, taxRates, accountList, optTaxRates, optAccounts };
}

/**
 * The browser writes the markup, so a name with "<" or "&" comes out escaped.
 */
const options = (entries: [value: string, text: string][]): string =>
  entries.map(([value, text]) => new Option(text, value).outerHTML).join('');

/**
 * The filter goes by `basetax`, but the option's value is the rate's own `type`. A rate that gives
 * no amount counts as 0 and reads "No Tax".
 */
function taxOptions(rates: Record<string, TaxRate>, offered: readonly string[]): string {
  const rateText = (rate: number): string => (rate === 0 ? 'No Tax' : `${money(rate)}%`);
  return options(
    Object.values(rates)
      .filter(({ basetax }) => offered.includes(basetax))
      .map(({ type, name, taxRate }) => [type, `${name} (${rateText(readAmount(taxRate) ?? 0)})`]),
  );
}

const accountOptions = (
  accounts: Record<string, LedgerAccount>,
  offered: readonly string[],
): string =>
  options(
    Object.values(accounts)
      .filter(({ type }) => offered.includes(type))
      .map(({ code, name }) => [code, `${code} - ${name}`]),
  );
