/*
 * Stores the rows of one message in a new SQLite database, reads them back and posts how long each
 * half took. The rows go in and come out as a single JSON text, so there is one call each way and
 * not one per row.
 */
import startSqlite from '@sqlite.org/sqlite-wasm';

export interface PlainWork {
  table: string;
  /** Each with an `id`. */
  rows: Record<string, string | number>[];
}

/** In milliseconds. */
export interface PlainTimes {
  storing: number;
  reading: number;
}

/** The least that keeping rows can take: one connection, one transaction, one text there and back. */
addEventListener('message', async ({ data }: MessageEvent<PlainWork>) => {
  const sqlite = await startSqlite();
  const files = await sqlite.installOpfsSAHPoolVfs({ directory: `plain-${crypto.randomUUID()}` });
  const database = new files.OpfsSAHPoolDb('/plain');
  // The first row names the columns for all. Values go in by position, so each row needs the same
  // keys in the same order.
  const names = Object.keys(data.rows[0] ?? {});
  const columns = names.map((name) => (name === 'id' ? 'id INTEGER PRIMARY KEY' : `"${name}"`));
  database.exec(`PRAGMA page_size = 16384; CREATE TABLE ${data.table} (${columns.join(', ')})`);
  // Two columns give value ->> 0, value ->> 1, where value is the array of one row.
  const values = names.map((_name, place) => `value ->> ${place}`).join(', ');

  const start = performance.now();
  database.exec({
    sql: `INSERT INTO ${data.table} SELECT ${values} FROM jsonb_each(?)`,
    bind: [JSON.stringify(data.rows.map((row) => Object.values(row)))],
  });
  const stored = performance.now();
  const text = database.selectValue(
    `SELECT json_group_array(json_array("${names.join('", "')}")) FROM ${data.table}`,
  );
  JSON.parse(String(text));
  const times = { storing: stored - start, reading: performance.now() - stored };
  postMessage(times satisfies PlainTimes);

  database.close();
  await files.removeVfs();
});
