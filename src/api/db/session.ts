import { unixTime } from '../../core/unix-time';
import { recordIn } from '../../core/values';
import type { Parameter } from '../../platform/database/types';
import { forSession } from '../../records/session';
import { promiseExecuteQuery } from './connection';
import { operation } from './operation';

/** Keeps one record for the next load, in place of the one before. */
const save = operation(async (tx, record: object): Promise<void> => {
  await tx.run('DELETE FROM "session"');
  await tx.run('INSERT INTO "session" ("data") VALUES (?)', [JSON.stringify(record)]);
});

/** Hands the record back, once; without one, an empty record. */
const load = operation(async (tx): Promise<object> => {
  const [row] = await tx.run<{ data: string }>('SELECT "data" FROM "session"');
  if (!row) return {};
  await tx.run('DELETE FROM "session"');
  return recordIn(row.data);
});

/** Log notes are written in passing: nobody waits for one or hears of its failure. */
const addLog = {
  query: forSession(({ userID, companyID }, note: string): void =>
    addLog.queryEx(userID, companyID, note),
  ),
  queryEx(userID: Parameter, companyID: Parameter, note: string): void {
    promiseExecuteQuery(
      'INSERT INTO "logs" ("userID", "companyID", "date", "note") VALUES (?, ?, ?, ?)',
      [userID, companyID, unixTime(), note],
    ).catch(() => {});
  },
};

export const session = { save, load, addLog };
