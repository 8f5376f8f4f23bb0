import { find, fromJSON, now, sameId, save } from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';

/** What a lead shows of its client and contact. */
function clientSide(lead: Fields, { data }: SampleCompany): Record<string, unknown> {
  const client = find(data.clients, lead.clientID);
  const contact = find(data.contacts, lead.contactID);
  return {
    clientName: client?.companyName ?? '',
    primaryAddress: client?.primaryAddress ?? '',
    contactName: contact?.name ?? '',
    contactMobile: client?.primaryContactPhone ?? '',
    contactEmail: client?.primaryContactEmail ?? '',
    cacheData: contact?.cacheData ?? '[]',
  };
}

const list: Command = ({ payload }, company) => {
  const { clientID, pipelineID } = fromJSON(payload);
  const isAsked = (wanted: unknown, value: unknown): boolean =>
    !Number(wanted) || sameId(wanted, value);
  return {
    data: company.data.leads
      .filter((lead) => isAsked(clientID, lead.clientID) && isAsked(pipelineID, lead.pipelineID))
      .map((lead) => {
        const { clientName, contactName, cacheData } = clientSide(lead, company);
        return {
          ...lead,
          clientid: lead.clientID,
          clientname: clientName,
          contactid: lead.contactID,
          contactname: contactName,
          expectedvalue: lead.expectedValue,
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
  return { ...lead, ...shown, cacheData: JSON.parse(String(shown.cacheData)) };
};

export const lead: Family = {
  list,
  load,
  editStatus: ({ id, status }, { data }) => {
    const newData = { status, success: find(data.leadStatuses, status)?.percentage };
    save(data.leads, id, newData);
    return { newData };
  },
  edit: ({ id, payload }, { data }) => {
    const created = find(data.leads, id)?.created ?? now();
    const fresh = { relatedto: {}, history: [], ...find(data.leads, id) };
    return { success: save(data.leads, id, { ...fresh, ...fromJSON(payload), created }).id };
  },
};
