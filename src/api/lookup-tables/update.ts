import type { asyncLIB } from '../../core/task-runner';
import { isOn } from '../../core/values';
import { forSession } from '../../records/session';
import { transaction } from '../db/connection';
import { withReport } from '../db/error-report';
import { type Columns, companyTable } from '../db/layout/table-layout';
import { table as stored } from '../db/table-structure';
import { partialTables } from './partial-tables';
import { downloadRows, type OnRows } from './row-download';
import { sqlAnalyze } from './sql-analyze';
import { tableOnDevice } from './table-name';

/** A lookup table as the company server describes it. */
export interface TableDescriptor {
  name: string;
  /** "1": the company has removed the table. */
  deleted?: unknown;
  headers: Columns;
  /** Rows from before this time of the server's are gone. */
  dateTruncated?: unknown;
}

/**
 * Brings a lookup table up to date from a time of the server's on, with steps on the given runner.
 * When that fails, the worker has been told.
 */
export const update = forSession(
  async (
    session,
    runner: asyncLIB,
    { name, deleted, headers, dateTruncated }: TableDescriptor,
    time: number,
    onRows?: OnRows,
  ): Promise<void> => {
    const table = tableOnDevice.for(session, name);
    if (isOn(deleted)) return withReport(stored.drop.promise(table));
    const isPartial = await withReport(bringLayout(table, headers));
    // It lacks older rows too.
    const since = isPartial ? 0 : time;
    await downloadRows(session, runner, table, since, Number(dateTruncated) || 0, onRows);
    if (isPartial) await withReport(partialTables.remove.promise(table));
  },
);

/** Makes the table, or gives it the columns that the company has added. Tells whether it lacks rows. */
function bringLayout(table: string, headers: Columns): Promise<boolean> {
  return transaction(async (tx) => {
    const statement = await stored.exists.transaction(tx, table);
    if (!statement) {
      await stored.create.transaction(tx, table, headers);
      await partialTables.add(tx, table);
      return true;
    }
    const present = new Set(Object.keys(sqlAnalyze(statement)).map((name) => name.toLowerCase()));
    const isComplete = companyTable(headers).every(({ name }) => present.has(name.toLowerCase()));
    if (!isComplete) await stored.update.transaction(tx, table, headers);
    return partialTables.has(tx, table);
  });
}
