/*
 * Answers the lead commands. Reading joins a lead with the client and contact that its ids point
 * to, while both writing commands put the lead into the company's leads with `save` and report to
 * its history through `tell`. The editor's form is stored first; only then is a new client made
 * from the same form, and the resulting ids are put on the lead.
 */
import { find, fromJSON, membersOf, now, sameId, save } from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { reachedAt, saveClient } from './crm.ts';
import { tell } from './history.ts';

/** What a lead shows of its client and contact. */
function clientSide(lead: Fields, { data }: SampleCompany): Record<string, unknown> {
  const client = find(data.clients, lead.clientID);
  const contact = find(data.contacts, lead.contactID);
  // The contact's data is JSON text. A missing contact counts as an empty list, so that `load`
  // still has something to parse.
  const cacheData = String(contact?.cacheData ?? '[]');
  const { mobile, email } = reachedAt(cacheData);
  return {
    clientName: client?.companyName ?? '',
    primaryAddress: client?.primaryAddress ?? '',
    contactName: contact?.name ?? '',
    contactMobile: mobile,
    contactEmail: email,
    cacheData,
  };
}

const list: Command = ({ payload }, company) => {
  const { clientID, pipelineID } = fromJSON(payload);
  // A filter that is absent, 0 or no number lets every lead pass, since NaN and 0 are both falsy.
  const isAsked = (wanted: unknown, value: unknown): boolean =>
    !Number(wanted) || sameId(wanted, value);
  return {
    data: company.data.leads
      .filter((lead) => isAsked(clientID, lead.clientID) && isAsked(pipelineID, lead.pipelineID))
      .map((lead) => {
        const { clientName, contactName, cacheData } = clientSide(lead, company);
        // The success is kept in hundredths: 40 goes out as a percentage of 0.4.
        return {
          ...lead,
          clientid: lead.clientID,
          clientname: clientName,
          contactid: lead.contactID,
          contactname: contactName,
          expectedvalue: lead.expectedValue,
          percentage: Number(lead.success) / 100,
          cacheData,
          relatedto: JSON.stringify(lead.relatedto),
        };
      }),
  };
};

const load: Command = ({ id }, company) => {
  const lead = find(company.data.leads, id);
  if (!lead) return { error: 'This lead no longer exists.' };
  const shown = clientSide(lead, company);
  // `cacheData` has to come last, as it replaces the text in `shown` with the parsed value. `list`
  // sends the text.
  return { ...lead, ...shown, cacheData: JSON.parse(String(shown.cacheData)) };
};

/** Takes the lead editor's form, which may bring a new client along. */
const edit: Command = (fields, company) => {
  const { data } = company;
  // What describes only the new client is split off here, so that it doesn't end up as columns of
  // the lead.
  const { clientType, detail, mobile, email, telephone, ...form } = fromJSON(fields.payload);
  const known = find(data.leads, fields.id);
  const fresh = { relatedto: {}, history: [], created: now() };
  // Later spreads win: a known lead keeps its history and creation date, and the form overrides
  // the rest.
  const lead = save(data.leads, fields.id, { ...fresh, ...known, ...form });
  if (clientType === 'new') {
    const typed = { Mobile: mobile, Email: email, 'Work Phone': telephone };
    // Ways left blank give no row. With only a telephone typed, the single row has the choice
    // "Work Phone" and the datatype "Phone".
    const ways = Object.entries(typed).filter(([, value]) => value);
    const details = ways.map(([choice, value]) => ({
      id: 0,
      choice,
      value,
      extra: '',
      datatype: choice === 'Work Phone' ? 'Phone' : choice,
    }));
    const rows = [...details, ...Object.values((detail ?? {}) as Fields)];
    // The id of 0 comes after the form's fields, so an id in the form can't take its place.
    const client = {
      ...form,
      id: 0,
      company_name: form.billingName,
      detail: rows,
      status: 'Active',
    };
    const { clientID, contactID } = saveClient({ data: client }, company);
    Object.assign(lead, { clientID, contactID });
  }
  if (!known) tell(lead, fields, company, 'Added this lead');
  return { success: lead.id };
};

export const lead: Family = {
  list,
  load,
  edit,
  editStatus: (fields, company) => {
    const { leads, leadStatuses } = company.data;
    const { id, title, percentage } = membersOf(leadStatuses, fields.status);
    const lead = save(leads, fields.id, { status: id, success: percentage });
    tell(lead, fields, company, `Moved to ${title}`);
    // The stored success stays whole while the reply has the fraction: 25 is answered as 0.25.
    return { newData: { status: id, percentage: Number(percentage) / 100 } };
  },
};
