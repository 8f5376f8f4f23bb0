import type { asyncLIB } from '../../core/task-runner';
import { type Id, isOn } from '../../core/values';
import { tables as registry } from '../db/tables';
import { syncbar } from '../syncbar';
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
  const { id, title, name, type, headers, deleted } = table;
  if (isOn(deleted)) await registry.delete(id);
  else await registry.write({ id, title, name, type, schema: JSON.stringify(headers) });
  // After a log-out the table would go by the name that the next company has for it.
  if (runner.cancelled || String(type) === SERVER_ONLY) return;
  await update(runner, table, time, (done, total) =>
    syncbar.setSyncedDatabaseCurrent(done, total, name),
  );
}
