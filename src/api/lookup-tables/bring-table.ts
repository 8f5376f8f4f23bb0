import type { asyncLIB } from '../../core/task-runner';
import { type Id, isOn } from '../../core/values';
import { tableDescriptions } from '../db/table-descriptions';
import { syncProgress } from '../sync-state/progress';
import { type TableDescriptor, update } from './update';

export interface RegisteredTable extends TableDescriptor {
  id: Id;
  title?: string;
  /** 9: the rows stay on the server. */
  type: Id;
}

const SERVER_ONLY = '9';

/** Registers a lookup table and brings what has changed in it since a time of the server's. */
export async function bringTable(
  runner: asyncLIB,
  table: RegisteredTable,
  time: number,
): Promise<void> {
  // After a log-out the table would become one of the next company's.
  if (runner.cancelled) return;
  const { id, title, name, type, headers, deleted } = table;
  const registered = isOn(deleted)
    ? tableDescriptions.delete(id)
    : tableDescriptions.write({ id, title, name, type, schema: JSON.stringify(headers) });
  const tellRows = (done: number, total: number): void =>
    syncProgress.setSyncedDatabaseCurrent(done, total, name);
  const isKeptHere = String(type) !== SERVER_ONLY;
  await Promise.all([registered, isKeptHere && update(runner, table, time, tellRows)]);
}
