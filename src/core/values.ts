/** Readers for values that arrive as text, number or boolean from the server or from stored rows. */

/** Ids come from stored rows, replies and page attributes, as number or text. */
export type Id = number | string;

/** Read it with `isOn`: stored settings come back as text. */
export type Switch = boolean | number | string;

/** A switch: on for true, 1 and "1" (and "true", as stored settings write it). */
export function isOn(value: unknown): boolean {
  return value === true || value === 1 || value === '1' || value === 'true';
}

/** A wish in a server's reply: whatever isn't plainly a no has to be granted. */
export function isAsked(value: unknown): boolean {
  return Boolean(value) && value !== '0' && value !== 'false';
}

/** An id that names something: 0, "0", "", null and a missing value name nothing. */
export function isSetId(id: unknown): id is Id {
  return (
    (typeof id === 'number' && id !== 0) || (typeof id === 'string' && id !== '' && id !== '0')
  );
}

/** Two ids of which either may be text or number. */
export function sameId(a: unknown, b: unknown): boolean {
  return a != null && b != null && String(a) === String(b);
}

/** A record or list that may still be JSON text; an empty record when it is neither. */
export function recordIn(stored: unknown): object {
  if (!stored) return {};
  if (typeof stored === 'object') return stored;
  try {
    const value: unknown = JSON.parse(String(stored));
    return typeof value === 'object' && value ? value : {};
  } catch {
    return {};
  }
}
