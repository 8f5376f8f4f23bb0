import type { Fields } from '../host-page';

/**
 * A record as the server's forms have it: `billing[zip]`, `contact[0][name]`. A list of plain values
 * at the top has one field `status[]` for each. What isn't set sends no field.
 */
export function formBody(record: Fields): URLSearchParams {
  const body = new URLSearchParams();
  for (const [key, value] of Object.entries(record)) {
    const name = key.trim();
    if (Array.isArray(value) && !value.some(hasMembers)) {
      for (const element of value) append(body, `${name.replace(/\[\]$/, '')}[]`, element);
    } else {
      append(body, name, value);
    }
  }
  return body;
}

function append(body: URLSearchParams, name: string, value: unknown): void {
  if (value === undefined || value === null) return;
  if (value instanceof Date) body.append(name, value.toISOString());
  else if (!hasMembers(value)) body.append(name, String(value));
  else
    for (const [key, member] of Object.entries(value))
      append(body, `${name}[${key.trim()}]`, member);
}

const hasMembers = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !(value instanceof Date);
