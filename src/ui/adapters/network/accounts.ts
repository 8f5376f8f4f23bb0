import { fetchList, searchText } from '../../network/lists';
import type { AccountsAdapter } from '../types';

/** The company's accounts, with the counts of the list. */
export default {
  list: (query) => fetchList('crm_accountlist', { 'data[search][value]': searchText(query) }),
} satisfies AccountsAdapter;
