import { type Id, recordIn } from '../../core/values';
import { currentSession } from '../../records/session';
import { promiseExecuteQuery, transaction } from './connection';
import { deleteByIds, replaceRows } from './rows/change-rows';

/** What the device knows of a lookup table that the company designed. */
interface LookupTable {
  id: number;
  name: string;
  /** Its columns, as the server describes them. */
  schema: object;
  /** 9: its rows stay on the server. */
  type: number;
}

interface Filter {
  companyID?: Id;
  name?: string;
}

/** The lookup tables of the session's company or the one given; with an id, that table or false. */
function read(filter: Filter & { id: Id }): Promise<LookupTable | false>;
function read(filter?: Filter & { id?: undefined }): Promise<LookupTable[]>;
async function read(
  filter: Filter & { id?: Id } = {},
): Promise<LookupTable[] | LookupTable | false> {
  const { companyID = currentSession().companyID, id, name } = filter;
  const rows = await promiseExecuteQuery<Omit<LookupTable, 'schema'> & { schema: string }>(
    `SELECT "id", "name", "schema", "type" FROM "db_table"
     WHERE "companyID" = ? AND "id" = ifnull(?, "id") AND "name" = ifnull(?, "name")`,
    [companyID, id, name],
  );
  const tables = rows.map((row) => ({ ...row, schema: recordIn(row.schema) }));
  return id === undefined ? tables : (tables[0] ?? false);
}

interface Description {
  id: Id;
  companyID?: Id;
  title?: string;
  name?: string;
  /** JSON text. */
  schema: string;
  type: Id;
}

/** Replaces what the device knows of a lookup table. */
function write(description: Description): Promise<void> {
  const { id, companyID = currentSession().companyID, title = '', name = '' } = description;
  const { schema, type } = description;
  return transaction((tx) =>
    replaceRows(tx, 'db_table', [{ id, companyID, title, name, schema, type }]),
  );
}

const remove = (id: Id): Promise<void> => transaction((tx) => deleteByIds(tx, 'db_table', [id]));

export const tableDescriptions = { read, write, delete: remove };
