/*
 * Searches the jobs and gives the rows without their counts.
 */
import { fetchList, searchText } from '../../network/lists';
import type { JobAdapter } from '../types';

export default {
  // extra is spread last, so it can replace the search text.
  list: async (query, extra) =>
    (await fetchList('joblist', { 'data[search][value]': searchText(query), ...extra })).data,
} satisfies JobAdapter;
