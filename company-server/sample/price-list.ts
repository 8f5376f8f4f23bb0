/*
 * Provides sample items for sale, tax rates and ledger accounts that refer to each other by code.
 * An item's price codes '200' and '310' are those of the sales and materials accounts, and its tax
 * types match the `type` of a tax rate.
 */
import { atHour, type Entry } from '../entries.ts';

/** What the accounting software knows: items, tax rates and ledger accounts. */
const item = (
  id: number,
  code: string,
  name: string,
  salePrice: number,
  purchasePrice = 0,
): Entry => ({
  id,
  code,
  name,
  description: name,
  salePrice,
  salePriceCode: '200',
  salePriceTaxType: 'OUTPUT',
  purchasePrice,
  purchasePriceCode: '310',
  purchasePriceTaxType: 'INPUT',
  purchaseDescription: purchasePrice ? name : '',
  iSell: 1,
  iPurchase: purchasePrice ? 1 : 0,
  dateModified: atHour(9, -45),
});

/**
 * Without a purchase price an item is only sold: 'CALL' gets `iPurchase` 0 and an empty purchase
 * description, while 'V25' at 38.5 gets 1 and its name.
 */
export const priceList: Entry[] = [
  item(501, 'CALL', 'Call-out and first half hour', 120),
  item(502, 'LAB-P', 'Plumber, per hour', 98),
  item(503, 'LAB-E', 'Electrician, per hour', 105),
  item(504, 'V25', 'Ball valve 25 mm', 62, 38.5),
  item(505, 'P-100', 'Circulating pump 100 W', 590, 410),
  item(506, 'RCBO20', 'Safety switch 20 A', 79, 44),
];

export const taxRates: Entry[] = [
  {
    id: 521,
    name: 'GST on income',
    type: 'OUTPUT',
    taxRate: 10,
    taxName: 'GST',
    basetax: 'OUTPUT',
  },
  {
    id: 522,
    name: 'GST on expenses',
    type: 'INPUT',
    taxRate: 10,
    taxName: 'GST',
    basetax: 'INPUT',
  },
  { id: 523, name: 'GST free', type: 'EXEMPT', taxRate: 0, taxName: '', basetax: 'NONE' },
];

/**
 * Only accounts of type 'BANK' take payments, here '090' and '091'.
 */
const account = (id: number, code: string, name: string, type: string, taxType: string): Entry => ({
  id,
  code,
  name,
  type,
  taxType,
  enablePayment: type === 'BANK' ? '1' : '0',
});

export const ledgerAccounts: Entry[] = [
  account(541, '200', 'Sales', 'REVENUE', 'OUTPUT'),
  account(542, '310', 'Materials', 'EXPENSE', 'INPUT'),
  account(543, '090', 'Business account', 'BANK', 'EXEMPT'),
  account(544, '091', 'Card payments', 'BANK', 'EXEMPT'),
];
