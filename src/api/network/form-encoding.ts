/**
 * Writes a record as a form-encoded body whose nested values travel under bracketed names, as the
 * company server reads them back: `data[start]=9&ids[]=1&rows[0][name]=A`. The order of the fields
 * is kept, null is an empty value, a missing value is left out.
 */
export function encodeForm(fields: object): string {
  const pairs = new URLSearchParams();
  for (const [name, value] of Object.entries(fields)) append(pairs, name, value);
  return String(pairs).replaceAll('+', '%20');
}

function append(pairs: URLSearchParams, name: string, value: unknown): void {
  if (value === undefined) return;
  if (Array.isArray(value)) {
    for (const [index, element] of value.entries()) {
      // Only a nested element needs its index: its members must find each other again.
      append(pairs, isNested(element) ? `${name}[${index}]` : `${name}[]`, element);
    }
  } else if (isNested(value)) {
    for (const [member, inner] of Object.entries(value)) append(pairs, `${name}[${member}]`, inner);
  } else {
    pairs.append(name, value === null ? '' : String(value));
  }
}

const isNested = (value: unknown): value is object => typeof value === 'object' && value !== null;
