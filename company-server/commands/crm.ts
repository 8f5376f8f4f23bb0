import { find, fromJSON, membersOf, now, sameId, save, search } from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { withAddress } from '../with-address.ts';
import { zoneEntry } from '../zone-entry.ts';

const templates = {
  1: {
    id: 1,
    type: 0,
    strippedTitle: 'On our way',
    content:
      '&lt;p&gt;Hi {{crm:crm_primaryFirstName}},&lt;/p&gt;&lt;p&gt;We will be with you within the hour.&lt;/p&gt;&lt;p&gt;{{user:name}}&lt;br&gt;{{company:tradingName}}&lt;/p&gt;',
    extra: 'Your appointment {{job:jobNumber}}',
  },
  2: {
    id: 2,
    type: 1,
    strippedTitle: 'Running late',
    content: 'Sorry, we are running about 30 minutes late. {{company:tradingName}}',
    extra: '',
  },
};

interface Detail {
  id: string;
  choice: string;
  datatype: string;
  extra: string;
  value: string;
}

/** The rows of typed details that the editors post, as the server keeps them. */
const detailsOf = (posted: Fields): object[] =>
  Object.values((posted.detail ?? {}) as Record<string, Detail>).map(
    ({ id, choice, datatype, extra, value }) => ({ id, type: choice, datatype, extra, value }),
  );

const fullName = ({ firstName, lastName }: Fields): string =>
  [firstName, lastName].filter(Boolean).join(' ');

const BILLING = 1;
const SHIPPING = 2;

const addLocation = (
  { data }: SampleCompany,
  id: unknown,
  clientID: number,
  address: Fields,
  type: number,
) =>
  save(data.locations, id, {
    siteName: '',
    notes: '',
    ...address,
    clientID,
    type,
    cacheData: '[]',
    dateModified: now(),
  });

/** Takes the client form: a new client, or one whose billing details were edited. */
export const saveClient = ({ data: posted }: Fields, company: SampleCompany) => {
  const { data } = company;
  const form = posted as Fields & { billing?: Fields; shipping?: Fields };
  const known = find(data.clients, form.id);
  const details = detailsOf(form) as Detail[];
  const name = fullName(form);
  const client = save(data.clients, form.id, {
    companyName: form.company_name || name,
    status: [form.status, form.statusOther].filter(Boolean).join(),
    source: form.source,
    clientType: [form.contactType, form.contactTypeOther].filter(Boolean).join(),
    latestNote: form.notes || (known?.latestNote ?? ''),
    billingTerms: known?.billingTerms ?? '14 Days',
    iscustomer: form.contactType === 'Supplier' ? '0' : '1',
    issupplier: form.contactType === 'Supplier' ? '1' : '0',
    dateModified: now(),
  });
  const contact = save(data.contacts, known?.primaryContact, {
    clientID: client.id,
    name,
    firstName: form.firstName,
    lastName: form.lastName,
    title: form.title,
    cacheData: JSON.stringify(details),
    note: '',
    dateModified: now(),
  });
  const isSame = Boolean(form.shipping?.same);
  const billing = addLocation(
    company,
    known?.primaryAddressID,
    client.id,
    form.billing ?? {},
    isSame ? BILLING + SHIPPING : BILLING,
  );
  const { address1, city, state, postcode } = billing;
  Object.assign(client, {
    primaryAddress: [address1, city, state, postcode].filter(Boolean).join(', '),
    primaryAddressID: billing.id,
    primaryContact: contact.id,
    primaryContactName: name,
    primaryContactPhone: details.find(({ datatype }) => datatype === 'Mobile')?.value ?? '',
    primaryContactEmail: details.find(({ datatype }) => datatype === 'Email')?.value ?? '',
  });
  return {
    success: client.id,
    clientID: client.id,
    data: client,
    contactID: contact.id,
    primaryContact: contact,
    billingAddress: billing,
    shippingAddress: !isSame && addLocation(company, 0, client.id, form.shipping ?? {}, SHIPPING),
  };
};

const saveContact: Command = ({ clientID, id, data: posted }, { data }) => {
  const { firstName, lastName, title, ...form } = fromJSON(posted);
  const name = fullName({ firstName, lastName });
  const details = detailsOf(form);
  const cacheData = JSON.stringify(details);
  const contact = { clientID, name, firstName, lastName, title, cacheData, dateModified: now() };
  return { id: save(data.contacts, id, contact).id, name, data: details };
};

const saveLocation: Command = ({ clientID, id, data: posted }, { data }) => {
  const { billing, siteName, attentionTo, ...form } = fromJSON(posted);
  const type = find(data.locations, id)?.type ?? 0;
  const details = detailsOf(form);
  const saved = save(data.locations, id, {
    clientID,
    ...(billing as Fields),
    siteName,
    attentionTo,
    type,
    cacheData: JSON.stringify(details),
    dateModified: now(),
  });
  return { id: saved.id, type, data: details };
};

/** The documents of a client, location or job. */
const ownedDocuments: Command = ({ options, searchValue }, company) => {
  const owners = Object.entries((options ?? {}) as Fields);
  const owned = company.data.documentFiles.filter((document) =>
    owners.every(([name, id]) => sameId(document[name], id)),
  );
  const found = search(owned, searchValue, 0, owned.length);
  return { data: found.map((document) => withAddress(document, company)) };
};

/** There is nothing to say of no document. */
const accountsText: Command = ({ id }, { data }) => {
  const { invoicenumber, total } = membersOf(data.documents, id);
  const text = `Hello, ${invoicenumber} over $${total} is ready. ${data.company.name}`;
  return { payload: invoicenumber ? text : '' };
};

export const clientFamilies: Record<string, Family> = {
  crm: { templates: () => ({ payload: templates }) },
  'crm/client': { new: saveClient },
  'crm/client/contact': {
    editV2: saveContact,
    fetch: ({ contactID }, { data }) =>
      find(data.contacts, contactID) ?? { error: 'This contact no longer exists.' },
  },
  'crm/client/location': {
    editV2: saveLocation,
    editZone: ({ locationID, zoneName }, { data }) =>
      zoneEntry(
        save(data.zones, 0, { locationID: Number(locationID), value: zoneName }),
        data.company.id,
      ),
  },
  'crm/resources': { listV2: ownedDocuments },
  'crm/email': { send: () => ({}) },
  'crm/sms': { send: () => ({}), defaultAccountsText: accountsText },
  'crm/task': { overdueCount: () => ({ count: 0 }) },
};
