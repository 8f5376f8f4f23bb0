const entities: Record<string, string> = {
  '&': '&amp;',
  '"': '&quot;',
  "'": '&#39;',
  '<': '&lt;',
  '>': '&gt;',
};

/** Text as it may stand in markup, inside an attribute too. */
export function attrEncode(text: string): string {
  return text.replace(/[&"'<>]/g, (character) => entities[character] ?? character);
}

/** What a list shows of a text that people read elsewhere. */
export const beginning = (text: string, most = 1000): string =>
  text.length > most ? `${text.slice(0, most)}…` : text;

/** The ordinal suffix that the app writes after a number: 1st, 12th, 23rd. */
export function nth(n: number): string {
  if (n >= 4 && n <= 20) return 'th';
  return { 1: 'st', 2: 'nd', 3: 'rd' }[n % 10] ?? 'th';
}

/** A random name for a record, 8-4-4-4-12 upper-case hexadecimal digits. Not for secrets. */
export function generateGuid(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-').toUpperCase();
}
