/*
 * Keeps a list of deletions that the server has yet to hear of, as rows of `offline_sync`. An
 * entry is added under the signed-in company, with the worker's id as its payload, and listing
 * filters by both, so workers sharing a device see their own.
 */
import { unixTime } from '../../../core/unix-time';
import type { Id } from '../../../core/values';
import { forSession } from '../../../records/session';
import { promiseExecuteQuery, transaction } from '../connection';
import { deleteByIds, replaceRows } from '../rows/change-rows';

/** Saved forms that a worker has deleted while the server still has its copy, by their ids there. */
export const unsentDeletions = {
  add: forSession(
    ({ userID, companyID }, id: Id): Promise<void> =>
      transaction((tx) =>
        replaceRows(tx, 'offline_sync', [{ id, date: unixTime(), companyID, payload: userID }]),
      ),
  ),

  list: forSession(async ({ userID, companyID }): Promise<number[]> => {
    const rows = await promiseExecuteQuery<{ id: number }>(
      'SELECT "id" FROM "offline_sync" WHERE "companyID" = ? AND "payload" = ?',
      [companyID, String(userID)],
    );
    return rows.map(({ id }) => id);
  }),

  // Goes by the id alone, whoever is signed in.
  remove: (id: Id): Promise<void> => transaction((tx) => deleteByIds(tx, 'offline_sync', [id])),
};
