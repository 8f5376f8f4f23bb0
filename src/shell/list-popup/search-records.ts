/**
 * Whether any field of a record holds the query, whatever the case. Numbers count by their digits, so
 * an id finds its record; lists and records inside a record take no part.
 */
export function recordsWith(query: string): (record: object) => boolean {
  const wanted = query.trim().toLowerCase();
  return (record) => textOf(record).includes(wanted);
}

/** People search a whole client table with every key that they press. */
const texts = new WeakMap<object, string>();

/** The fields in small letters, each on a line of its own: a query is one line. */
function textOf(record: object): string {
  const known = texts.get(record);
  if (known !== undefined) return known;
  const fields = Object.values(record).filter((field) => typeof field !== 'object');
  const text = fields.join('\n').toLowerCase();
  texts.set(record, text);
  return text;
}
