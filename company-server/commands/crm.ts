/*
 * Keeps clients, their contacts and their locations, and records messages about leads and
 * documents. Contacts and locations are stored in lists of their own and point to their client by
 * `clientID`, while the client's row repeats its primary contact and billing address. Whatever
 * saves one of these parts must therefore call `followParts` afterwards, which refreshes the
 * client's copies and the billing name on its jobs. The message commands add to a history through
 * `tell`.
 */
import { type Entry, find, fromJSON, membersOf, now, sameId, save, search } from '../entries.ts';
import { written } from '../money.ts';
import { addressOf } from '../sample/clients.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { withAddress } from '../with-address.ts';
import { zoneEntry } from '../zone-entry.ts';
import { tell } from './history.ts';
import { addNote } from './note.ts';

/**
 * The placeholders in double braces go out unfilled. The content of the first template is HTML
 * with its angle brackets escaped, that of the second is plain text.
 */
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

/**
 * The shape in which a detail is posted. `detailsOf` stores `choice` under the name `type`, so a
 * detail read back from `cacheData` has no `choice`.
 */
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

/**
 * Empty parts are dropped before joining, so a lone last name gets no space in front.
 */
const fullName = ({ firstName, lastName }: Fields): string =>
  [firstName, lastName].filter(Boolean).join(' ');

/**
 * The details are rebuilt from the form, not merged with the stored ones: a form without details
 * stores an empty list.
 */
const personOf = (form: Fields): Fields => ({
  name: fullName(form),
  firstName: form.firstName,
  lastName: form.lastName,
  title: form.title,
  cacheData: JSON.stringify(detailsOf(form)),
  dateModified: now(),
});

/** How a client's row tells to reach its primary contact. */
export function reachedAt(cacheData: unknown): { mobile: string; email: string } {
  // `cacheData` must be valid JSON text, or this throws. A caller without a contact passes '[]'.
  const details = JSON.parse(String(cacheData)) as Detail[];
  // Rows with an empty value are skipped, so a blank first mobile doesn't hide a filled second
  // one.
  const first = (kind: string): Detail | undefined =>
    details.find(({ datatype, value }) => datatype === kind && value);
  // With the extra '+61' and the value '0400 123' the result is '+61 400 123'. Without an extra
  // the value stays '0400 123', and with no mobile at all both are empty.
  const { extra = '', value = '' } = first('Mobile') ?? {};
  // A number has no 0 in front behind the code of its country.
  const mobile = extra ? `${extra} ${value.replace(/^0/, '')}` : value;
  return { mobile, email: first('Email')?.value ?? '' };
}

/**
 * The two numbers add up: a location that serves both purposes has type 3.
 */
const BILLING = 1;
const SHIPPING = 2;

/** A location of which nothing is known yet. */
const nowhere = { siteName: '', notes: '', cacheData: '[]', type: BILLING + SHIPPING };

/** Lets a client's own row and jobs tell its name, its primary contact and its billing address. */
function followParts(client: Entry | undefined, { data }: SampleCompany): void {
  if (!client) return;
  // A client without a known primary contact gets an empty name, phone and email through these
  // defaults, so no old values linger on its row.
  const { name = '', cacheData = '[]' } = membersOf(data.contacts, client.primaryContact);
  const { mobile, email } = reachedAt(cacheData);
  Object.assign(client, {
    primaryContactName: name,
    primaryContactPhone: mobile,
    primaryContactEmail: email,
    primaryAddress: addressOf(membersOf(data.locations, client.primaryAddressID)),
    dateModified: now(),
  });
  // Jobs that already carry the right name are passed over, so their modification time doesn't
  // move without a change.
  for (const job of data.jobs) {
    if (!sameId(job.crmid, client.id) || job.billingName === client.companyName) continue;
    Object.assign(job, { billingName: client.companyName, dateModified: now() });
  }
}

/** Takes the client form: a new client, or one whose billing details were edited. */
export const saveClient = (fields: Fields, company: SampleCompany) => {
  const { data } = company;
  const form = fields.data as Fields & { billing?: Fields; shipping?: Fields };
  // Looked up before the save, because the latest note and the billing terms aren't on the form
  // and would otherwise be lost. A new client starts with an empty note and '14 Days'.
  const known = find(data.clients, form.id);
  const isSupplier = form.contactType === 'Supplier';
  // A person without a company is listed under the full name. Filled parts of the status and of
  // the type are joined by a comma, so 'Other' and 'Builder' become 'Other,Builder'.
  const client = save(data.clients, form.id, {
    companyName: form.company_name || fullName(form),
    status: [form.status, form.statusOther].filter(Boolean).join(),
    source: form.source,
    clientType: [form.contactType, form.contactTypeOther].filter(Boolean).join(),
    latestNote: known?.latestNote ?? '',
    billingTerms: known?.billingTerms ?? '14 Days',
    iscustomer: isSupplier ? '0' : '1',
    issupplier: isSupplier ? '1' : '0',
  });
  const { id: clientID } = client;
  // The client has to be saved before its parts, since the contact and the locations need its id.
  const contact = save(data.contacts, client.primaryContact, { clientID, ...personOf(form) });

  // A form without a shipping part counts as having the same address for both. `attentionto` is
  // taken out here so that it can be stored as `attentionTo`.
  const { same, attentionto: attentionTo, ...delivery } = form.shipping ?? { same: '1' };
  const place = { clientID, dateModified: now() };
  // Later spreads win: the stored location or the blank one, then the owner and the time, then the
  // posted address. The type stands last, so a posted one can't replace it.
  const billing = save(data.locations, client.primaryAddressID, {
    ...(find(data.locations, client.primaryAddressID) ?? nowhere),
    ...place,
    ...form.billing,
    type: same ? BILLING + SHIPPING : BILLING,
  });
  // The type must be exactly 2. A combined location of type 3 is the billing address and must not
  // be overwritten with the delivery address.
  const isApart = ({ type, clientID: owner }: Entry): boolean =>
    type === SHIPPING && sameId(owner, clientID);
  // When the addresses are the same, this is false and no shipping location is saved.
  const shippingAddress =
    !same &&
    save(data.locations, data.locations.find(isApart)?.id, {
      ...nowhere,
      ...place,
      ...delivery,
      attentionTo,
      type: SHIPPING,
    });

  // The ids have to be on the client before `followParts` runs, because it finds the primary
  // contact and the billing address through them.
  Object.assign(client, { primaryContact: contact.id, primaryAddressID: billing.id });
  followParts(client, company);
  if (form.notes) addNote({ ...fields, note: form.notes }, { clientID }, company);
  return {
    success: clientID,
    clientID,
    data: client,
    contactID: contact.id,
    primaryContact: contact,
    billingAddress: billing,
    shippingAddress,
  };
};

/**
 * The client is refreshed even when the contact isn't its primary one; its copied contact details
 * then stay as they are, but its modification time moves. The details in the reply are parsed from
 * what was stored.
 */
const saveContact: Command = ({ clientID, id, data: posted }, company) => {
  const { data } = company;
  const contact = save(data.contacts, id, { clientID, ...personOf(fromJSON(posted)) });
  followParts(find(data.clients, clientID), company);
  return { id: contact.id, name: contact.name, data: fromJSON(contact.cacheData) };
};

const saveLocation: Command = ({ clientID, id, data: posted }, company) => {
  const { data } = company;
  // The address arrives nested under `billing` and is laid flat into the location, with the site
  // name and attention line after it so that they win. What remains in `form` is used just for its
  // details.
  const { billing, siteName, attentionTo, ...form } = fromJSON(posted);
  const details = detailsOf(form);
  const location = save(data.locations, id, {
    ...(find(data.locations, id) ?? nowhere),
    clientID,
    ...(billing as Fields),
    siteName,
    attentionTo,
    cacheData: JSON.stringify(details),
    dateModified: now(),
  });
  followParts(find(data.clients, clientID), company);
  return { id: location.id, type: location.type, data: details };
};

/** The documents of a client, location or job. */
const ownedDocuments: Command = ({ options, searchValue }, company) => {
  // Each option names a field of the document and the id it must hold, and a document has to meet
  // all of them. Without options the condition holds for every document.
  const owners = Object.entries((options ?? {}) as Fields);
  const owned = company.data.documentFiles.filter((document) =>
    owners.every(([name, id]) => sameId(document[name], id)),
  );
  const found = search(owned, searchValue, 0, owned.length);
  return { data: found.map((document) => withAddress(document, company)) };
};

/** There is nothing to say of no document. */
const accountsText: Command = ({ id }, { data }) => {
  const { invoicenumber, currency, total } = membersOf(data.documents, id);
  const text = `Hello, ${invoicenumber} over ${currency} ${written(total)} is ready. ${data.company.name}`;
  return { payload: invoicenumber ? text : '' };
};

/** Leads and documents tell what was sent about them. */
const sendEmail: Command = (fields, company) => {
  const { leadID, EmailTo, Subject } = fields.send as Fields;
  // The effect here is a line in the lead's history; with an unknown lead nothing changes.
  const lead = find(company.data.leads, leadID);
  const sent = { to: EmailTo, title: Subject };
  if (lead) tell(lead, fields, company, 'Sent Email to %s (%s %s)', 11, sent);
};

const sendSMS: Command = (fields, company) => {
  const { data } = company;
  // The names for the history are reached in two steps, from the contact to its client and from
  // there to the company name.
  const { name: contact, clientID } = membersOf(data.contacts, fields.contactID);
  const { companyName: client } = membersOf(data.clients, clientID);
  // A message may concern a lead, a document, both or neither, and whichever is found gets its own
  // line.
  for (const about of [find(data.leads, fields.leadID), find(data.documents, fields.invoiceID)]) {
    const sent = { contact, client, to: fields.to };
    if (about) tell(about, fields, company, 'Sent SMS to %s of %s (%s)', 9, sent);
  }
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
    // The location's id is stored as a number even when it is posted as text.
    editZone: ({ locationID, zoneName }, { data }) =>
      zoneEntry(
        save(data.zones, 0, { locationID: Number(locationID), value: zoneName }),
        data.company.id,
      ),
  },
  'crm/resources': { listV2: ownedDocuments },
  'crm/email': { send: sendEmail },
  'crm/sms': { send: sendSMS, defaultAccountsText: accountsText },
  'crm/task': { overdueCount: () => ({ count: 0 }) },
};
