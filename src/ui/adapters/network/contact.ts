/*
 * Joins the shared contact functions into one adapter and adds a search that names no client and
 * sends its own request.
 */
import { DbTableHelpers } from '../../helpers/dbtable-helpers';
import { create, del, list, makePrimary, read, update } from '../../network/contact';
import { rowsOf, searchText } from '../../network/lists';
import type { ContactAdapter, ContactSearchResult } from '../types';

type FoundRow = Partial<ContactSearchResult> & { companyname?: string };

export default {
  list,
  async listAny(query) {
    const data = { 'params[q]': searchText(query) };
    const reply = await DbTableHelpers.fetchJson({ type: 'crm', post: 'contactSearch', data });
    // companyname wins over companyName, and a row with neither, such as { id: 'c1' }, gets an
    // empty string.
    return rowsOf(reply.results as FoundRow[]).map((row) => ({
      ...row,
      companyName: row.companyname || row.companyName || '',
    }));
  },
  read,
  create,
  update,
  makePrimary,
  delete: del,
} satisfies ContactAdapter;
