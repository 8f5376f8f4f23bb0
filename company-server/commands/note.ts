import { find, now, sameId, save, search } from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';
import { tell } from './lead.ts';

/** What a note about a job, a location or a client says of it. A client lists the notes of all three. */
function about(owner: Fields, { data }: SampleCompany): Fields {
  const job = find(data.jobs, owner.jobID);
  if (job) return { type: 2, extra1: job.jobNumber, clientID: job.crmid };
  const location = find(data.locations, owner.locationID);
  if (!location) return { type: 1, extra1: '' };
  const extra1 = JSON.stringify({ location: location.siteName });
  return { type: 4, extra1, clientID: location.clientID };
}

function add(fields: Fields, owner: Fields, company: SampleCompany): Fields {
  const { data } = company;
  const client = find(data.clients, owner.clientID);
  if (client) client.latestNote = fields.note;
  const { invoiceID } = (fields.other ?? {}) as Fields;
  for (const record of [find(data.leads, fields.leadID), find(data.documents, invoiceID)]) {
    if (record) tell(record, fields, company, `Added a note to %s - ${fields.note}`, 1);
  }
  return save(data.notes, 0, {
    ...about(owner, company),
    ...owner,
    leadID: fields.leadID,
    note: fields.note,
    createdbyname: workerOf(fields, company).name,
    createdBy: workerOf(fields, company).name,
    dateCreated: now(),
    date: now(),
  });
}

const list: Command = ({ page, options, searchValue }, { data }) => {
  const { nolimit, ...owner } = (options ?? {}) as Fields;
  const owned = data.notes
    .filter((note) => Object.entries(owner).every(([name, id]) => sameId(note[name], id)))
    .toReversed();
  return { data: nolimit ? owned : search(owned, searchValue, page) };
};

export const note: Family = {
  addV2: (fields, company) => add(fields, (fields.options ?? {}) as Fields, company),
  add: (fields, company) => add(fields, { clientID: fields.clientID }, company),
  listV2: list,
};
