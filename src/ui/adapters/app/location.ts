import { type ClientLocationRow, hostPage } from '../../host-page';
import { nothing } from '../nothing';
import type { AdapterLocation, LocationAdapter } from '../types';

/** A store that says nothing at all, not even that it can't read, is waited for this long. */
const PATIENCE = 15_000;

/** The client locations that the device keeps. A screen can list them; the rest does nothing here. */
export default {
  /** Those of one client, or with 0 those of all. */
  async list(clientId) {
    const rows = await new Promise<readonly ClientLocationRow[]>((resolve) => {
      const giveUp = (): void => resolve([]);
      setTimeout(giveUp, PATIENCE);
      hostPage.quillaven?.api?.crm?.loadClientLocations?.(clientId, resolve, giveUp);
    });
    return rows.map(toLocation);
  },
  create: nothing,
  update: nothing,
  delete: nothing,
  read: nothing,
} satisfies LocationAdapter;

const toLocation = (row: ClientLocationRow): AdapterLocation => ({
  id: row.id,
  clientId: row.clientID,
  siteName: row.siteName,
  street1: row.address1,
  street2: row.address2,
  city: row.city,
  postcode: row.postcode,
  state: row.state,
  country: row.country,
  type: row.type,
  custom: readDetails(row.cachedata),
  zones: [],
  resources: [],
});

function readDetails(json: unknown): AdapterLocation['custom'] {
  try {
    const details: unknown = JSON.parse(String(json));
    return details instanceof Object ? (details as AdapterLocation['custom']) : [];
  } catch {
    return [];
  }
}
