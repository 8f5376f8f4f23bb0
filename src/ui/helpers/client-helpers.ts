import type { AdapterClientDef } from '../adapters/types';
import { cleanArrayFieldData } from './util';

export const default_statuses = ['Active', 'Inactive', 'Lead'];
export const default_sources = ['Phone', 'Facebook', 'Email', 'Website'];

/** A client without the gaps that the server leaves in its lists. */
export const cleanse = (client: AdapterClientDef): AdapterClientDef => ({
  ...client,
  contactType: cleanArrayFieldData(client.contactType || []),
  source: cleanArrayFieldData(client.source || []),
});

export const ClientHelpers = { default_statuses };

export default ClientHelpers;
