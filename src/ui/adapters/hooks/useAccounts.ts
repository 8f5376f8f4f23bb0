/*
 * Lists the accounts in the company's books through the adapter, with `enablepayment` turned into
 * a real boolean.
 */
import { stringAsBoolean } from '../../helpers/util';
import { rowsOf } from '../../network/lists';
import type { AccountRow, SearchQuery } from '../types';
import useAdapter from './useAdapter';

type Account = AccountRow & { enablepayment: boolean };

interface Accounts {
  list(query?: SearchQuery): Promise<Account[]>;
  ready: boolean;
}

/** The accounts in the company's books. */
export default function useAccounts(): Accounts {
  const { ready, responseOrError, withAdapter } = useAdapter('accounts');
  return {
    list: (query) =>
      withAdapter(async (adapter) => {
        // The check is needed here: `withAdapter` sees only the finished array, in which an
        // `error` text of the reply would be lost.
        const { data } = responseOrError(await adapter.list(query));
        return rowsOf(data).map(({ enablepayment, ...account }) => ({
          enablepayment: stringAsBoolean(enablepayment),
          ...account,
        }));
      }),
    ready,
  };
}
