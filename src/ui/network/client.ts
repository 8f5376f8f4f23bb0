/*
 * Reads and stores whole clients on the company's server. `create` and `update` share `store`,
 * which builds the payload, sends it and turns a refusal into an error; they differ in what they
 * take from the reply. `useClient` keeps the result of `read` in a component's state.
 */
import { useEffect, useState } from 'react';
import type { AdapterClientDef, Address, ChangeReply, Id } from '../adapters/types';
import { generateCustomFieldsPayload } from '../helpers/detail-rows';
import { cleanArrayFieldData, cleanFalseyProperty } from '../helpers/util';
import type { Fields } from '../host-page';
import { accepted, readRecord, sendCommand } from './answers';

export { list, listActions } from './client-list';

export async function create(client: AdapterClientDef): Promise<AdapterClientDef> {
  const { success, shippingAddressID } = await store(client);
  // The new id arrives in the reply's `success`. Spreading a missing address id adds nothing, so
  // the client's own stays.
  return { ...client, id: success as Id, ...(shippingAddressID && { shippingAddressID }) };
}

export async function update(client: AdapterClientDef): Promise<AdapterClientDef> {
  const { shippingAddressID } = await store(client);
  // Without a new address id the very object that was passed in comes back, not a copy.
  return shippingAddressID ? { ...client, shippingAddressID } : client;
}

/** With its deleted contacts. False when the client can't be had. */
export async function read(id: Id): Promise<AdapterClientDef | false> {
  // Encoded because a `/` or `?` within the id would otherwise change the path.
  const path = `/api/rest/v2/crm/client/${encodeURIComponent(id)}?includeDeletedContacts=1`;
  // `readRecord` gives undefined for a server out of reach but throws on a refusal. Both end as
  // false here.
  return (await readRecord<AdapterClientDef>(path).catch(() => false as const)) || false;
}

export { read as get };

const store = async (client: AdapterClientDef): Promise<ChangeReply & { shippingAddressID?: Id }> =>
  accepted(await sendCommand('/crm/client/', generateStoreClientPayload(client)));

/** The server stores a client as a whole: what isn't there would be emptied. */
export function generateStoreClientPayload(client: AdapterClientDef): Fields {
  const { primaryAddress, shippingAddress, primaryContact, primaryContactID } = client;
  // Thrown while the payload is built, so `create` and `update` reject before anything is sent.
  if (!primaryAddress || !shippingAddress?.custom || !primaryContact?.custom)
    throw new Error('Only a whole client can be saved, with both addresses and its contact.');
  // The contact is keyed by its id, or by 0 when it has none yet.
  return {
    type: 'client',
    post: 'editV2',
    _ajax: 'true',
    id: client.id,
    company_name: client.billingName ?? '',
    billing: addressFields(primaryAddress),
    contact: {
      [primaryContactID || 0]: {
        id: primaryContactID,
        title: cleanFalseyProperty(primaryContact.title),
        firstName: cleanFalseyProperty(primaryContact.firstName),
        lastName: cleanFalseyProperty(primaryContact.lastName),
        detail: generateCustomFieldsPayload(primaryContact),
      },
    },
    contactType: client.contactType,
    status: cleanArrayFieldData(client.status ?? []),
    statusDefault: client.statusDefault,
    billing_term: client.billingTerms,
    source: cleanArrayFieldData(client.source ?? []),
    shipping: {
      attentionto: cleanFalseyProperty(shippingAddress.attentionTo),
      ...addressFields(shippingAddress),
      same: client.sameAsBilling ? 'on' : undefined,
      custom: { detail: generateCustomFieldsPayload(shippingAddress) },
    },
    newContactNotes: client.newContactNotes || undefined,
  };
}

const addressFields = (address: Address): Fields => ({
  street1: address.street1 ?? '',
  street2: address.street2 ?? '',
  city: address.city ?? '',
  state: address.state ?? '',
  zip: address.postcode ?? '',
  country: address.country ?? '',
});

/** One client, read once. `data` is false when it can't be had. */
export function useClient(id: Id): {
  fetch(): Promise<AdapterClientDef | false>;
  data: AdapterClientDef | false | undefined;
  isReady: boolean;
} {
  const [data, setData] = useState<AdapterClientDef | false>();

  async function fetch(): Promise<AdapterClientDef | false> {
    // Only undefined means "not read yet". False is a settled result, so a client that couldn't be
    // had isn't asked for again.
    if (data !== undefined) return data;
    const client = await read(id);
    setData(client);
    return client;
  }
  // `void` keeps the promise from React, which would take a returned value for a clean-up
  // function.
  useEffect(() => void fetch(), []);

  // Ready also after a failed read: check `data` for false before using it.
  return { fetch, data, isReady: data !== undefined };
}
