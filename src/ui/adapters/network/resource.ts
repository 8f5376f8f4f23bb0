/*
 * Lists, saves and deletes resources on the server, and lists the photos of clients. A query
 * becomes flat form fields, through listFields for resources and DbTableHelpers for photos, and
 * fetchList sends them along with the paging. Create and update are one and the same request, and
 * read answers undefined without asking the server.
 */
import { DbTableHelpers } from '../../helpers/dbtable-helpers';
import type { Fields } from '../../host-page';
import { fetchList, pageOf } from '../../network/lists';
import { deleteResource, editResourceRequestPayload, postResource } from '../../network/resource';
import { nothing } from '../nothing';
import type { AdapterResource, ResourceAdapter, ResourceQuery } from '../types';

const save = (resource: AdapterResource): ReturnType<typeof postResource> =>
  postResource(editResourceRequestPayload(resource));

export default {
  async list(query) {
    const { page = 0, pageSize } = query;
    // Without a pageSize, or with 0, no paging fields are sent at all.
    const paging = pageSize ? pageOf(page, pageSize) : {};
    const reply = await fetchList<AdapterResource>('resourcelist', listFields(query), paging);
    return { rows: reply.data ?? [], rowCount: Number(reply.recordsFiltered) };
  },
  async listPhotos({ currentPage = 0, pageSize = 20, query = {} }) {
    const fields = DbTableHelpers.convertJSON(query);
    const reply = await fetchList('crm_client_photos', fields, pageOf(currentPage, pageSize));
    return reply.data ?? [];
  },
  create: save,
  update: save,
  delete: deleteResource,
  read: nothing,
} satisfies ResourceAdapter;

/**
 * The spreads run in order: `crm` comes after `clientID` and writes the same key, so { clientID:
 * 5, crm: true } sends 'any' and not 5.
 */
const listFields = ({ filters = {}, order = {}, ...query }: ResourceQuery): Fields => ({
  'extra[filters]': JSON.stringify(filters),
  'extra[order]': JSON.stringify(order),
  'data[search][value]': filters.quickFilterValues?.[0] || undefined,
  'addon[userID]': query.userID || undefined,
  ...(query.clientID && { 'addon[crmid]': query.clientID }),
  'extra[crm_search]': query.showArchived ? 'archive' : undefined,
  'addon[resourceType]': query.resourceType || undefined,
  ...(query.crm ? { 'addon[crmid]': 'any' } : {}),
  'extra[expiry]': query.expiryStatus || undefined,
});
