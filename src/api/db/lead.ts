import type { Id } from '../../core/values';
import { promiseExecuteQuery, transaction } from './connection';
import { columnNames, type StoredRow } from './layout/tables';
import { sessionProcedure } from './operation';
import { replaceRows } from './rows/change-rows';
import { tableIntake } from './rows/intake';
import { keyById } from './rows/key-by-id';
import { namedColumns } from './rows/named-columns';

export interface LeadStatus extends Omit<StoredRow<'lead_status'>, 'companyID' | 'dateModified'> {
  /** How likely a lead of this status succeeds. */
  percentage: number;
}

const listed = namedColumns(columnNames('lead_status', ['companyID', 'dateModified']));

interface Pipeline {
  id: Id;
  title: string;
}

const pipeline = {
  /** Titles by id. Pipelines that can't be read are none. */
  list: sessionProcedure(async (session, companyID?: Id): Promise<Record<string, string>> => {
    const rows = await promiseExecuteQuery<Pipeline>(
      'SELECT "id", "title" FROM "pipeline" WHERE "companyID" = ?',
      [companyID ?? session.companyID],
    ).catch(() => []);
    return Object.fromEntries(rows.map(({ id, title }) => [id, title]));
  }),

  /** Puts the given pipelines in the place of all that the company had. */
  update: sessionProcedure(
    (
      session,
      pipelines: readonly Pipeline[] | Record<string, Pipeline>,
      company?: Id,
    ): Promise<true> => {
      const companyID = company ?? session.companyID;
      const rows = Object.values(pipelines).map(({ id, title }) => ({ id, companyID, title }));
      return transaction<true>(async (tx) => {
        await tx.run('DELETE FROM "pipeline" WHERE "companyID" = ?', [companyID]);
        await replaceRows(tx, 'pipeline', rows);
        return true;
      });
    },
  ),
};

/** What a lead can come to, and the pipelines that lead there. */
export const lead = {
  pipeline,

  /** The statuses, the least promising first. */
  list: sessionProcedure(
    async ({ companyID }): Promise<Record<string, LeadStatus>> =>
      keyById(
        await promiseExecuteQuery<LeadStatus>(
          `SELECT ${listed} FROM "lead_status" WHERE "companyID" = ? ORDER BY "percentage"`,
          [companyID],
        ),
      ),
  ),

  update: tableIntake('lead_status'),
};
