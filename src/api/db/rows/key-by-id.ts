/**
 * Rows under "_" and their id. The sign keeps them in the order of the query: a plain object would
 * sort bare numbers.
 */
export function keyById<R extends { id?: unknown }>(rows: readonly R[]): Record<string, R> {
  return Object.fromEntries(rows.map((row) => [`_${row.id}`, row]));
}
