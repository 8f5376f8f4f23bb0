import type { Session } from '../../../records/session';
import { transaction } from '../connection';
import { type SessionProcedure, sessionProcedure } from '../operation';
import type { ColumnValues } from './change-rows';
import { type ServerRecord, writeServerRecords } from './server-records';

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

/** For a table that holds the records as they are, with defaults for the session's company. */
export const tableIntake = (table: string, defaults: (session: Session) => ColumnValues): Intake =>
  intake(async (session, records) => {
    const columns = defaults(session);
    await transaction((tx) => writeServerRecords(tx, table, columns, records));
  });
