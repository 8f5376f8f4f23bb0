import type { Parameter } from '../../../platform/database/types';
import type { Session } from '../../../records/session';
import { transaction } from '../connection';
import type { ColumnOf } from '../layout/tables';
import { type SessionProcedure, sessionProcedure } from '../operation';
import { ownCompanyID } from '../own-company';
import { emptyRow, NO_ID, type ServerRecord, writeServerRecords } from './server-records';

/** How a store takes what the server sends: record by record, or many in one transaction. */
interface Intake extends SessionProcedure<[record: ServerRecord], ServerRecord> {
  all(session: Session, records: readonly ServerRecord[]): Promise<void>;
}

export const intake = (all: Intake['all']): Intake => ({
  ...sessionProcedure(async (session, record: ServerRecord) => {
    await all(session, [record]);
    return record;
  }),
  all,
});

/**
 * For a table that holds the records of the session's company as they are, each field in the column of
 * its name. `defaults` has what stands for an empty field, where that isn't "" or 0.
 */
export const tableIntake = <Name extends CompanyTable>(
  table: Name,
  defaults: Partial<Record<ColumnOf<Name>, Parameter>> = {},
): Intake =>
  intake(async (session, records) => {
    const own = { id: NO_ID, companyID: ownCompanyID.for(session) };
    const row = emptyRow(table, { ...defaults, ...own });
    await transaction((tx) => writeServerRecords(tx, table, row, records));
  });

type CompanyTable = 'form' | 'job_type' | 'lead_status' | 'resources';
