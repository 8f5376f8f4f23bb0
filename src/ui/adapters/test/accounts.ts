/*
 * Answers a request for the company's accounts with three fixed rows, in the shape of a server's
 * list reply.
 */
import type { AccountRow, AccountsAdapter } from '../types';

const goods = 'Goods purchased with the intention of selling these to customers';

/**
 * Only the id tells these rows apart: two are named 'Sales' and two have the code '300'. Ids and
 * flags are text, as in AccountRow.
 */
export const accounts: AccountRow[] = [
  {
    id: '3',
    name: 'Sales',
    code: '300',
    type: 'BANK',
    taxtype: 'INPUT',
    enablepayment: '1',
    description: goods,
    externalsourceid: '',
  },
  {
    id: '2',
    name: 'Purchases',
    code: '300',
    type: 'DIRECTCOSTS',
    taxtype: 'INPUT',
    enablepayment: '0',
    description: goods,
    externalsourceid: '',
  },
  {
    id: '1',
    name: 'Sales',
    code: '200',
    type: 'REVENUE',
    taxtype: 'OUTPUT',
    enablepayment: '1',
    description: 'Income from any normal business activity',
    externalsourceid: '',
  },
];

/** Finds all accounts, whatever is searched for. */
export default {
  // Both counts are the full length, since nothing is filtered out.
  list: async () => ({
    recordsTotal: accounts.length,
    recordsFiltered: accounts.length,
    data: accounts,
    serverTime: 1725423231,
    lastCritical: '1725423231',
  }),
} satisfies AccountsAdapter;
