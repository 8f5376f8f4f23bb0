import { promiseExecuteQuery } from './connection';
import { sessionProcedure } from './operation';
import { ownCompanyID } from './own-company';
import { tableIntake } from './rows/intake';
import { keyById } from './rows/key-by-id';
import { NO_ID } from './rows/server-records';

/** What a new job of this type begins with. */
export interface JobType {
  id: number;
  /** The job's title. */
  jobTitle: string;
  /** The type's own name, in the picker. */
  name: string;
  /** The job's notes. */
  description: string;
  color: string;
  /** JSON: the ids of the job's forms, with `safetyForms` and `webForms`. */
  forms: string;
  safetyRule: number | string;
  duration: number;
  priority: number;
  /** JSON: the template of the invoice or quote. */
  invoice: string;
  /** JSON: how jobs of the type repeat. */
  recurring: string;
}

/** The types of job that the company has set up. */
export const jobType = {
  list: sessionProcedure(
    async ({ companyID }): Promise<Record<string, JobType>> =>
      keyById(
        await promiseExecuteQuery<JobType>(
          `SELECT "id", "jobTitle", "name", "description", "color", "forms", "safetyRule",
             "duration", "priority", "invoice", "recurring"
           FROM "job_type" WHERE "companyID" = ?`,
          [companyID],
        ),
      ),
  ),

  update: tableIntake('job_type', (session) => ({
    id: NO_ID,
    dateModified: 0,
    companyID: ownCompanyID.for(session),
    jobTitle: '',
    name: '',
    description: '',
    color: '',
    forms: '{}',
    safetyRule: '{}',
    duration: 0,
    priority: 0,
    invoice: '{}',
    recurring: '{}',
  })),
};
