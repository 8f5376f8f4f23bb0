import { find, now, sameId, save, search } from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';

/** A job's notes carry 2, a location's 4. */
const kindOf = ({ jobID, locationID }: Fields): number => (jobID ? 2 : locationID ? 4 : 1);

function add(fields: Fields, owner: Fields, company: SampleCompany): Fields {
  const { data } = company;
  const client = find(data.clients, owner.clientID);
  if (client) client.latestNote = fields.note;
  return save(data.notes, 0, {
    ...owner,
    leadID: fields.leadID,
    note: fields.note,
    createdbyname: workerOf(fields, company).name,
    createdBy: workerOf(fields, company).name,
    dateCreated: now(),
    date: now(),
    type: kindOf(owner),
    extra1: find(data.jobs, owner.jobID)?.jobNumber ?? '',
  });
}

const list: Command = ({ page, options, searchValue }, { data }) => {
  const { nolimit, ...owner } = (options ?? {}) as Fields;
  const owned = data.notes.filter((note) =>
    Object.entries(owner).every(([name, id]) => sameId(note[name], id)),
  );
  return { data: nolimit ? owned : search(owned, searchValue, page) };
};

export const note: Family = {
  addV2: (fields, company) => add(fields, (fields.options ?? {}) as Fields, company),
  add: (fields, company) => add(fields, { clientID: fields.clientID }, company),
  listV2: list,
};
