import type { Id } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import type { Session } from '../../../records/session';
import { type PromiseOrCallbacks, promiseOrCallbacks } from '../../base/callbacks';
import { promiseExecuteQuery, transaction } from '../connection';
import { transactionError, withReport } from '../error-report';
import { type ColumnValues, insertRow, updateColumns } from '../rows/change-rows';
import { keyById } from '../rows/key-by-id';
import { namedColumns } from '../rows/named-columns';
import { quoteIdentifier } from '../rows/quote-identifier';

/** What goes to the office at a time. */
const BATCH = 50;

/** What the phone records about jobs. It stays on the device; `synced` tells what the office has. */
interface JobEntries<Entry> {
  /** Gives the new entry's id. */
  add(session: Session, jobID: Id, values: ColumnValues): Promise<number>;
  /** Sets single columns. A failure is shown to the worker, whoever else hears of it. */
  update: PromiseOrCallbacks<[id: Id, changes: ColumnValues], void>;
  /** The oldest entries that the office hasn't got, of those that meet the condition. */
  nonSynced(
    session: Session,
    condition?: string,
    ...parameters: Parameter[]
  ): Promise<Record<string, Entry>>;
  setSynced(ids: readonly Id[]): Promise<void>;
}

export function jobEntries<Entry extends { id: number }>(
  tableName: string,
  columns: readonly string[],
): JobEntries<Entry> {
  const table = quoteIdentifier(tableName);
  return {
    add({ companyID, userID }, jobID, values) {
      const entry = { companyID, userID, jobID, synced: 0, ...values };
      return transaction((tx) => insertRow(tx, tableName, entry));
    },

    update: promiseOrCallbacks(
      (id, changes) =>
        withReport(transaction((tx) => updateColumns(tx, tableName, changes, { id }))),
      transactionError,
    ),

    async nonSynced({ companyID }, condition = 'true', ...parameters) {
      const rows = await promiseExecuteQuery<Entry>(
        `SELECT ${namedColumns(columns)} FROM ${table}
         WHERE "companyID" = ? AND "synced" = 0 AND ${condition} ORDER BY "id" LIMIT ${BATCH}`,
        [companyID, ...parameters],
      );
      return keyById(rows);
    },

    setSynced: (ids) =>
      transaction((tx) =>
        tx.runEach(
          `UPDATE ${table} SET "synced" = 1 WHERE "id" = ?`,
          ids.map((id) => [id]),
        ),
      ),
  };
}
