/*
 * Makes a job's invoice out of the adapters' sample invoice, laying amounts, numbers and texts of
 * its own over it.
 */
import type { AccountsDocument } from '../../api/network/catalogue/accounts';
import { invoice } from '../../ui/adapters/test/invoice';

const { 61: line } = invoice.lineitems;
/**
 * The document spells this field cacheData, so it is taken out here and put back under that name.
 * Taking out mergeid as well leaves it out of the new address.
 */
const { mergeid, cachedata: cacheData, ...address } = invoice.addresses[42];

/** What the company server tells of an invoice that nobody has paid anything of. */
export const jobInvoice: AccountsDocument = {
  ...invoice,
  id: 768,
  status: '0',
  invoicenumber: 'INV-00768',
  reference: '2102',
  title: 'Leaking tap in 12B',
  subtotal: 200,
  tax: 20,
  total: 220,
  amountpaid: 0,
  amountOwed: 220,
  taxtype: '2',
  externalsource: 1,
  externalsourceid: '5f0e8c1a-93d4',
  editLink: 'https://books.example/768',
  attachedto: '[]',
  addresses: { 42: { ...address, cacheData } },
  history: invoice.history.map((event) => ({ ...event, id1: '768' })),
  lineitems: {
    71: {
      ...line,
      id: '71',
      unitamount: '200',
      taxtype: 'OUTPUT',
      taxamount: '20',
      description: 'Call-out and a new washer',
    },
  },
  cantEdit: '0',
  cantEditMessage: '',
};
