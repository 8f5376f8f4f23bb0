import { type Entry, find, fromJSON, membersOf } from './entries.ts';
import { answersTo, type Definition } from './sample/forms/kit.ts';
import type { SampleData } from './sample/index.ts';
import type { Fields } from './types.ts';

/** What a job's form starts with: what its editor sent along, or what the job itself tells. */
export function answersOfJob(job: Entry, formID: string, data: SampleData): object {
  const sent = fromJSON(job.formData)[formID];
  if (sent) return sent;
  const definition = find(data.forms, formID)?.definition as Definition | undefined;
  return definition ? answersTo(definition, answersFrom(job, data)) : {};
}

/** Answers by the names that the company's forms have in common. */
function answersFrom(job: Entry, data: SampleData): Fields {
  const client = membersOf(data.clients, job.crmid);
  const site = membersOf(data.locations, job.crmlocationid);
  const { address1, address2, city, postcode, state, country, siteName } = site;
  return {
    jobTitle: { text: job.title },
    client: {
      clientID: job.crmid,
      contactID: job.contactid,
      clientName: client.companyName,
      contactName: job.contactName,
    },
    site: {
      id: job.crmlocationid,
      primaryAddress: job.location,
      address1,
      address2,
      city,
      postcode,
      state,
      country,
      siteName,
    },
    mobile: { text: client.primaryContactPhone },
    email: { text: client.primaryContactEmail },
  };
}
