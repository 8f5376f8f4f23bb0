/**
 * Compact JSON in plain ASCII: every other character is written as \uXXXX. Digests are taken over
 * this text, so it must come out the same for the same value on every device.
 */
export function writeJson(value: unknown): string {
  return JSON.stringify(value).replace(
    /[\x7f-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
}

/**
 * Reads a JSON file's text. Where the server has nothing to list it writes an empty list, and the
 * readers expect a record. A file in which a second value follows the first gives the first.
 */
export function readJson(text: string): unknown {
  try {
    return JSON.parse(text, emptyListAsRecord);
  } catch {
    return JSON.parse(firstValue(text), emptyListAsRecord);
  }
}

const emptyListAsRecord = (_key: string, value: unknown): unknown =>
  Array.isArray(value) && value.length === 0 ? {} : value;

/** The text up to where its first record or list closes, not counting brackets inside quotes. */
function firstValue(text: string): string {
  let depth = 0;
  for (const { 0: token, index } of text.matchAll(/"[^"\\]*(?:\\.[^"\\]*)*"|[{}[\]]/gs)) {
    if (token === '{' || token === '[') depth += 1;
    if (token === '}' || token === ']') depth -= 1;
    if (depth === 0) return text.slice(0, index + token.length);
  }
  return text;
}
