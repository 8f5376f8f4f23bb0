import startSqlite from '@sqlite.org/sqlite-wasm';

export interface PlainWork {
  table: string;
  /** Each with an `id`. */
  rows: Record<string, string | number>[];
}

/** The least that keeping rows can take: one connection, one transaction, one prepared statement. */
addEventListener('message', async ({ data }: MessageEvent<PlainWork>) => {
  const sqlite = await startSqlite();
  const files = await sqlite.installOpfsSAHPoolVfs({ directory: `plain-${crypto.randomUUID()}` });
  const database = new files.OpfsSAHPoolDb('/plain');
  const rows = data.rows.map((row) => Object.values(row));
  const names = Object.keys(data.rows[0] ?? {});
  const columns = names.map((name) => (name === 'id' ? 'id INTEGER PRIMARY KEY' : name));
  database.exec(`CREATE TABLE ${data.table} (${columns.join(', ')})`);

  const start = performance.now();
  database.exec('BEGIN');
  const places = names.map(() => '?').join(', ');
  const write = database.prepare(`REPLACE INTO ${data.table} VALUES (${places})`);
  for (const row of rows) write.bind(row).stepReset();
  write.finalize();
  database.exec('COMMIT');
  database.exec(`SELECT * FROM ${data.table}`, { rowMode: 'array', returnValue: 'resultRows' });
  postMessage(performance.now() - start);

  database.close();
  await files.removeVfs();
});
