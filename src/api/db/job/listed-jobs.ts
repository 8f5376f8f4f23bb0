import { type Id, isSetId } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import { aliased, columnsOf } from '../crm/sources';
import { missingClientTable } from '../crm/table-names';
import { columnNames } from '../layout/tables';
import { sessionProcedure } from '../operation';
import { keyById } from '../rows/key-by-id';
import { readMany } from '../rows/read-many';
import type { Job } from './job-row';
import { worker, workersJobs } from './workers-jobs';

/** A job with what the device knows of its client and contact, if the company keeps any. */
export interface ListedJob extends Job {
  contactid?: number;
  companyName?: string | null;
  primaryContactName?: string | null;
  primaryContactPhone?: string | null;
  primaryContactEmail?: string | null;
  billingTerms?: string | null;
  latestNote?: string | null;
  /** The job's contact. */
  name?: string | null;
  /** How to reach the contact, as JSON text. */
  cacheData?: string | null;
  cachedata?: string | null;
}

const jobColumns = columnNames('job', ['companyID', 'dateModified', 'contactid']).join(' ');

const jobAlone = columnsOf('job', jobColumns);
const jobWithClient = {
  ...columnsOf('job', `${jobColumns} contactid`),
  ...columnsOf('client', 'companyName primaryContactName primaryContactPhone'),
  ...columnsOf('client', 'primaryContactEmail billingTerms latestNote'),
  ...columnsOf('contact', 'name cacheData'),
  cachedata: '"contact"."cacheData"',
};

/** The worker's jobs in the order in which they are due; with a client's id, that client's. */
export const list = sessionProcedure(
  async (session, clientID: Id): Promise<Record<string, ListedJob>> => {
    const ofClient = `"job"."crmid" = ifnull(?, "job"."crmid")`;
    const parameters = [...worker(session), isSetId(clientID) ? clientID : null];
    return keyById(await listed(`${workersJobs} AND ${ofClient}`, parameters));
  },
);

/** Any job of the company by the server's id, whoever does it; false when the device hasn't got it. */
export const load = sessionProcedure(
  async ({ companyID }, jobID: Id): Promise<ListedJob | false> => {
    const parameters = [companyID, jobID];
    const [job] = await listed('"job"."companyID" = ? AND "job"."jobID" = ?', parameters);
    return job ?? false;
  },
);

async function listed(condition: string, parameters: Parameter[]): Promise<ListedJob[]> {
  const withClients = `"job"
    LEFT JOIN ${aliased('client')} ON "client"."id" = "job"."crmid"
    LEFT JOIN ${aliased('contact')} ON "contact"."id" = "job"."contactid"`;
  return (await missingClientTable())
    ? readMany(jobAlone, `"job" WHERE ${condition}`, '"dueDate"', parameters)
    : readMany(jobWithClient, `${withClients} WHERE ${condition}`, '"dueDate"', parameters);
}
