import { promiseExecuteQuery, transaction } from './connection';
import { sessionProcedure } from './operation';
import { insertRow } from './rows/change-rows';

/** These belong to the worker; the rest is shared by everyone of the company on this device. */
const userKeys = ['jobs', 'compliance'] as const;
const companyKeys = [
  'forms',
  'crm',
  'resources',
  'tables',
  'leadStatus',
  'resource_cat',
  'jobType',
] as const;

export type SyncKey = (typeof userKeys | typeof companyKeys)[number];

/** Up to when the device has the server's changes of each kind. 0 asks for everything. */
export type SyncTimes = Record<SyncKey, number>;

export const noSyncTimes = (): SyncTimes =>
  Object.fromEntries([...companyKeys, ...userKeys].map((key) => [key, 0])) as SyncTimes;

/** A time as the server sends it or as it is stored; a reply that lacks it counts as 0. */
export const syncTime = (time: unknown): number => Number.parseInt(String(time), 10) || 0;

const isUserKey = (key: SyncKey): boolean => (userKeys as readonly string[]).includes(key);

export const timestamp = {
  fetch: sessionProcedure(async ({ companyID, userID }): Promise<SyncTimes> => {
    const rows = await promiseExecuteQuery<{ type: SyncKey; time: string }>(
      `SELECT "type", "time" FROM "timestamps"
       WHERE CASE WHEN "type" IN (?, ?) THEN "userID" = ? ELSE "companyID" = ? END`,
      [...userKeys, userID, companyID],
    );
    const stored = Object.fromEntries(rows.map(({ type, time }) => [type, syncTime(time)]));
    return { ...noSyncTimes(), ...stored };
  }),

  update: sessionProcedure(({ companyID, userID }, type: SyncKey, time: unknown): Promise<void> => {
    const owner = isUserKey(type) ? { companyID: 0, userID } : { companyID, userID: 0 };
    return transaction(async (tx) => {
      await tx.run(
        'DELETE FROM "timestamps" WHERE "type" = ? AND "companyID" = ? AND "userID" = ?',
        [type, owner.companyID, owner.userID],
      );
      await insertRow(tx, 'timestamps', { type, time: String(time), ...owner });
    });
  }),
};
