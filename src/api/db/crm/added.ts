import { promiseExecuteQuery } from '../connection';
import { asColumns, type Selection } from '../rows/read-many';
import { aliased, type Source } from './sources';

/** What people know a client, a contact or a place by, and whose it is. */
interface Added {
  id: number;
  clientID: number;
  name: string;
}

const columns: Record<Source, Selection> = {
  client: {
    id: '"client"."id"',
    clientID: '"client"."id"',
    name: `ifnull(nullif("client"."companyName", ''), "client"."primaryContactName")`,
  },
  contact: {
    id: '"contact"."id"',
    clientID: '"contact"."clientID"',
    name: '"contact"."name"',
  },
  location: {
    id: '"location"."id"',
    clientID: '"location"."clientID"',
    name: `ifnull(nullif("location"."siteName", ''), "location"."address1")`,
  },
};

/** Of the company's clients, contacts or places: the server numbers them in turn. */
export async function newestID(source: Source): Promise<number> {
  const [newest] = await promiseExecuteQuery<{ id: number | null }>(
    `SELECT max(CAST("id" AS INTEGER)) AS "id" FROM ${aliased(source)}`,
  );
  return newest?.id ?? 0;
}

/** What has come since, the newest first. */
export const addedSince = (source: Source, id: number): Promise<Added[]> =>
  promiseExecuteQuery(
    `SELECT ${asColumns(columns[source])} FROM ${aliased(source)}
     WHERE CAST("id" AS INTEGER) > ? ORDER BY CAST("id" AS INTEGER) DESC`,
    [id],
  );
