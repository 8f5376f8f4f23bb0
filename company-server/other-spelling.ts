/** Answers go out as the worker's device wrote them: their digest is compared. */
const AS_WRITTEN = 'storeData';

/**
 * A reply as some company servers write it: numbers as text, an empty record as a list, and nothing
 * at all for what is empty.
 */
export function otherSpelling(value: unknown): unknown {
  if (typeof value === 'number') return String(value);
  if (Array.isArray(value)) return value.map(otherSpelling);
  if (typeof value !== 'object' || value === null) return value;
  const members = Object.entries(value).filter(([, member]) => !isNothing(member));
  if (members.length === 0) return [];
  return Object.fromEntries(
    members.map(([name, member]) => [name, name === AS_WRITTEN ? member : otherSpelling(member)]),
  );
}

const isNothing = (value: unknown): boolean =>
  value === '' || value === null || value === undefined;
