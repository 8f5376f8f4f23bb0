import { promiseExecuteQuery } from './connection';
import { columnNames, type StoredRow } from './layout/tables';
import { sessionProcedure } from './operation';
import { tableIntake } from './rows/intake';
import { keyById } from './rows/key-by-id';
import { namedColumns } from './rows/named-columns';

type Row = StoredRow<'job_type'>;

/** What a new job of this type begins with. */
export interface JobType extends Omit<Row, 'companyID' | 'dateModified' | 'safetyRule'> {
  /** The job's title. */
  jobTitle: string;
  /** The type's own name, in the picker. */
  name: string;
  /** The job's notes. */
  description: string;
  /** JSON: the ids of the job's forms, with `safetyForms` and `webForms`. */
  forms: string;
  safetyRule: number | string;
  /** JSON: the template of the invoice or quote. */
  invoice: string;
  /** JSON: how jobs of the type repeat. */
  recurring: string;
}

const listed = namedColumns(columnNames('job_type', ['companyID', 'dateModified']));

/** The types of job that the company has set up. */
export const jobType = {
  list: sessionProcedure(
    async ({ companyID }): Promise<Record<string, JobType>> =>
      keyById(
        await promiseExecuteQuery<JobType>(
          `SELECT ${listed} FROM "job_type" WHERE "companyID" = ?`,
          [companyID],
        ),
      ),
  ),

  update: tableIntake('job_type', {
    forms: '{}',
    safetyRule: '{}',
    invoice: '{}',
    recurring: '{}',
  }),
};
