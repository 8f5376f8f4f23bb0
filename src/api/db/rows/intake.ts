import { transaction } from '../connection';
import { type Procedure, procedure } from '../operation';
import type { ColumnValues } from './change-rows';
import { type ServerRecord, writeServerRecords } from './server-records';

/** How a store takes what the server sends: record by record, or many in one transaction. */
export interface Intake extends Procedure<[record: ServerRecord], ServerRecord> {
  all(records: readonly ServerRecord[]): Promise<void>;
}

export const intake = (all: Intake['all']): Intake => ({
  ...procedure(async (record: ServerRecord) => {
    await all([record]);
    return record;
  }),
  all,
});

/**
 * For a table that holds the records as they are. `defaults` is asked when they come: before they
 * are written, somebody else may have signed in.
 */
export const tableIntake = (table: string, defaults: () => ColumnValues): Intake =>
  intake(async (records) => {
    const columns = defaults();
    await transaction((tx) => writeServerRecords(tx, table, columns, records));
  });
