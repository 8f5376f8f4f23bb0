/*
 * Lists submitted forms from the server, with the query reduced to one search text.
 */
import { fetchList, searchText } from '../../network/lists';
import type { SubmittedFormAdapter } from '../types';

export default {
  list: async (query) =>
    (await fetchList('submittedlist', { 'data[search][value]': searchText(query) })).data,
} satisfies SubmittedFormAdapter;
