import type { Database as Connection, PreparedStatement } from '@sqlite.org/sqlite-wasm';
import type { Row } from './types';

const ROW = ' row';

/**
 * Whether a table is in order, if it is there. Not every damage makes a statement fail: of a page that
 * is half gone the engine gives empty rows.
 */
export function isInOrder(connection: Connection, table: string): boolean {
  try {
    const isThere = connection.selectValue(
      `SELECT 1 FROM "sqlite_master" WHERE "type" = 'table' AND "name" = ?`,
      [table],
    );
    return !isThere || connection.selectValue(`PRAGMA quick_check("${table}")`) === 'ok';
  } catch {
    return false;
  }
}

/** The rows of a table that can still be read, and whether these are all and in order. */
export function readableRows(
  connection: Connection,
  table: string,
  condition: string,
): { rows: Row[]; areAll: boolean } {
  const rows = new Map<unknown, Row>();
  // What lies behind the damage is reached from the other end.
  for (const order of ['ASC', 'DESC']) {
    let statement: PreparedStatement | undefined;
    try {
      statement = connection.prepare(
        `SELECT rowid AS "${ROW}", * FROM "${table}" WHERE ${condition} ORDER BY rowid ${order}`,
      );
      while (statement.step()) {
        const { [ROW]: id, ...row } = statement.get({}) as Row;
        rows.set(id, row);
      }
      return { rows: [...rows.values()], areAll: isInOrder(connection, table) };
    } catch {
      // The next order, or what has been read.
    } finally {
      finalize(statement);
    }
  }
  return { rows: [...rows.values()], areAll: false };
}

/** The statements that made the tables, as far as they can be read. */
export function tableStatements(connection: Connection): string[] {
  try {
    return connection.selectValues(
      `SELECT "sql" FROM "sqlite_master" WHERE "type" = 'table' AND "name" NOT LIKE 'sqlite\\_%' ESCAPE '\\'`,
    ) as string[];
  } catch {
    return [];
  }
}

/** All rows of a table as the JSON text of a list. The engine writes it many times as fast as we would. */
export function rowsAsText(connection: Connection, table: string, condition: string): string {
  const columns = connection.selectValues('SELECT "name" FROM pragma_table_info(?)', [table]);
  const members = columns.map((name) => `'${name}', "${name}"`);
  return String(
    connection.selectValue(
      `SELECT json_group_array(json_object(${members})) FROM "${table}" WHERE ${condition}`,
    ),
  );
}

function finalize(statement?: PreparedStatement): void {
  try {
    statement?.finalize();
  } catch {
    // It repeats the failure of its last step.
  }
}
