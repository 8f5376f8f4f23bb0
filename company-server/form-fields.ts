/*
 * Turns a request's body into one nested record of fields. Each name is split into a path and its
 * value placed there, in records without a prototype. Lists come last, since only a complete
 * record shows whether its names run from 0 without a gap.
 */
import type { Fields } from './types.ts';

interface SentFields {
  fields: Fields;
  body: string;
}

/** Plain commands arrive url-encoded; uploads to the server itself arrive in parts, files as `Blob`. */
export async function readFields(request: Request): Promise<SentFields> {
  if (request.headers.get('content-type')?.startsWith('multipart/form-data')) {
    return { fields: decodeFields(await request.formData()), body: '' };
  }
  // A body can be read only once, so the text is kept and the fields are parsed from it.
  const body = await request.text();
  return { fields: decodeFields(new URLSearchParams(body)), body };
}

/** Reads `data[start]=…&ids[]=…&rows[0][id]=…` into nested records and lists. */
export function decodeFields(pairs: Iterable<[string, unknown]>): Fields {
  const fields = emptyRecord();
  for (const [name, value] of pairs) place(fields, pathOf(name), value);
  for (const name of Object.keys(fields)) fields[name] = withLists(fields[name]);
  return fields;
}

/** Without a prototype, so that a field may have any name. */
const emptyRecord = (): Fields => Object.create(null);

/**
 * The missing prototype tells records made here from an uploaded `Blob`, which stays whole.
 */
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === null;

function pathOf(name: string): [string, ...string[]] {
  const bracket = name.indexOf('[');
  // A name without a bracket, or beginning with one, is a single member.
  if (bracket < 1) return [name];
  const members = name.slice(bracket).matchAll(/\[([^\]]*)\]/g);
  return [name.slice(0, bracket), ...Array.from(members, ([, member]) => member ?? '')];
}

function place(holder: Fields, [step, ...rest]: string[], value: unknown): void {
  // An empty step takes the next number: in `ids[]=7&ids[]=9` the 9 finds one member and becomes
  // "1".
  const member = step || String(Object.keys(holder).length);
  if (rest.length === 0) {
    holder[member] = value;
    return;
  }
  // A plain value gives way to a record: `a=1&a[b]=2` leaves only `b` in `a`.
  if (!isRecord(holder[member])) holder[member] = emptyRecord();
  place(holder[member] as Fields, rest, value);
}

/** Members named 0, 1, 2 … are a list. */
function withLists(value: unknown): unknown {
  if (!isRecord(value)) return value;
  const members = Object.entries(value).map(([name, member]) => [name, withLists(member)] as const);
  // Whole-number names are listed in ascending order, however they were sent. 0 and 1 make a list;
  // 7 and 9 stay a record, as "7" isn't "0".
  const isList = members.every(([name], index) => name === String(index));
  return isList
    ? members.map(([, member]) => member)
    : Object.assign(emptyRecord(), Object.fromEntries(members));
}
