const TABLE_NAME = /^[^"(]*"(?:[^"]|"")*"/;
/** A name, in quotes when it may hold blanks and commas, and the rules up to the next column. */
const COLUMN = /\s*(?:"((?:[^"]|"")*)"|([^\s,]+))\s*(\w*)[^,]*/g;

const types = ['integer', 'char', 'text', 'float'];

/**
 * The columns of a table by the statement that made it: each name with its type in lower case, or
 * with "" for any other. False without a statement.
 */
export function sqlAnalyze(statement?: string): Record<string, string> | false {
  if (!statement) return false;
  const definition = statement.replace(TABLE_NAME, '');
  const columns = definition.slice(definition.indexOf('(') + 1, definition.lastIndexOf(')'));
  return Object.fromEntries(
    Array.from(columns.matchAll(COLUMN), ([, quoted, bare = '', word = '']) => {
      const type = word.toLowerCase();
      const name = quoted?.replaceAll('""', '"') ?? bare.replaceAll('`', '');
      return [name, types.includes(type) ? type : ''];
    }),
  );
}
