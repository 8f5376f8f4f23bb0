/*
 * Stores notes and lists them again by their owner, which is a set of ids such as `clientID`,
 * `jobID` or `locationID`. Adding one also updates the client and job that the owner names, and
 * writes to the history of a lead or document given in the request. The ids kept on the note are
 * what `list` later compares with its options.
 */
import { find, membersOf, now, sameId, save, search } from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { workerOf } from '../worker.ts';
import { tell } from './history.ts';

/** What a note about a job, a location or a client says of it. A client lists the notes of all three. */
function about(owner: Fields, { data }: SampleCompany): Fields {
  // The job is tried first, so an owner with both a job and a location is described by the job.
  const job = find(data.jobs, owner.jobID);
  if (job) return { type: 2, extra1: job.jobNumber, clientID: job.crmid };
  const location = find(data.locations, owner.locationID);
  if (!location) return { type: 1, extra1: '' };
  const extra1 = JSON.stringify({ location: location.siteName });
  return { type: 4, extra1, clientID: location.clientID };
}

export function addNote(fields: Fields, owner: Fields, company: SampleCompany): Fields {
  const { data } = company;
  const { note, leadID } = fields;
  const client = find(data.clients, owner.clientID);
  if (client) Object.assign(client, { latestNote: note, dateModified: now() });
  const job = find(data.jobs, owner.jobID);
  if (job) Object.assign(job, { description: note, dateModified: now() });
  const { invoiceID, phoneNumber, contactID } = (fields.other ?? {}) as Fields;
  const contact = membersOf(data.contacts, contactID).name;
  for (const record of [find(data.leads, leadID), find(data.documents, invoiceID)]) {
    if (!record) continue;
    // A note with a phone number leaves two lines in the history, the call and then the note.
    if (phoneNumber)
      tell(record, fields, company, 'Called %s %s on %s', 5, { contact, phoneNumber });
    tell(record, fields, company, `Added a note to %s - ${note}`, 1);
  }
  // The owner's own ids come after those that `about` derives and override them.
  return save(data.notes, 0, {
    ...about(owner, company),
    ...owner,
    leadID,
    note,
    createdbyname: workerOf(fields, company).name,
    createdBy: workerOf(fields, company).name,
    dateCreated: now(),
    date: now(),
  });
}

const list: Command = ({ page, options, searchValue }, { data }) => {
  // `nolimit` must not stay among the ids, or it would be compared with a column of each note.
  // Without any ids every note matches.
  const { nolimit, ...owner } = (options ?? {}) as Fields;
  const owned = data.notes
    .filter((note) => Object.entries(owner).every(([name, id]) => sameId(note[name], id)))
    .toReversed();
  return { data: nolimit ? owned : search(owned, searchValue, page) };
};

export const note: Family = {
  addV2: (fields, company) => addNote(fields, (fields.options ?? {}) as Fields, company),
  // Only the client is handed on as owner here, whereas `addV2` takes whatever ids its options
  // hold.
  add: (fields, company) => addNote(fields, { clientID: fields.clientID }, company),
  listV2: list,
};
