import { type Id, isSetId } from '../../../core/values';
import { forSession } from '../../../records/session';
import { promiseExecuteQuery, transaction } from '../connection';
import { withReport } from '../error-report';
import { columnNames } from '../layout/tables';
import { copyServerRecords, type ServerRecords } from '../rows/server-records';

export interface ListEntry {
  id: number;
  value: string;
}

const columns = columnNames('form_list_data');

/**
 * The lists from which forms and pickers offer choices. Two further ids narrow a list down: list -1
 * holds the zones of the clients' locations, by the location's id.
 */
export const list = {
  /** An `id1` or `id2` of 0 stands for any. */
  generate: forSession(({ companyID }, listID: Id, id1?: Id, id2?: Id): Promise<ListEntry[]> => {
    const orAny = (id?: Id): Id | null => (isSetId(id) ? id : null);
    return promiseExecuteQuery<ListEntry>(
      `SELECT "id", "value" FROM "form_list_data"
       WHERE "companyID" = ? AND "listID" = ? AND "id1" = ifnull(?, "id1") AND "id2" = ifnull(?, "id2")`,
      [companyID, listID, orAny(id1), orAny(id2)],
    );
  }),

  /** Brings in what the server says of single entries. The others stay. */
  update: (entries: ServerRecords): Promise<void> =>
    withReport(transaction((tx) => copyServerRecords(tx, 'form_list_data', columns, entries))),
};
