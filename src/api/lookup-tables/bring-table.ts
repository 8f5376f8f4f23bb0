/*
 * Records a lookup table's description, or deletes it, and alongside that updates its rows from
 * the given time, unless they stay on the server. Progress is reported under the table's name.
 */
import type { asyncLIB } from '../../core/task-runner';
import { type Id, isOn } from '../../core/values';
import type { Session } from '../../records/session';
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
  session: Session,
  runner: asyncLIB,
  table: RegisteredTable,
  time: number,
): Promise<void> {
  // A run cancelled by now leaves the description untouched as well.
  if (runner.cancelled) return;
  const { companyID } = session;
  const { id, title, name, type, headers, deleted } = table;
  const registered = isOn(deleted)
    ? tableDescriptions.delete(id)
    : tableDescriptions.write({
        id,
        companyID,
        title,
        name,
        type,
        schema: JSON.stringify(headers),
      });
  const tellRows = (done: number, total: number): void =>
    syncProgress.setSyncedDatabaseCurrent(done, total, name);
  // The type may be a number or a text, so 9 and '9' both match.
  const isKeptHere = String(type) !== SERVER_ONLY;
  // Either failure rejects the whole, but doesn't stop the other part.
  await Promise.all([registered, isKeptHere && update.for(session, runner, table, time, tellRows)]);
}
