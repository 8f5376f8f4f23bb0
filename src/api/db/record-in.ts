/** The record that a JSON text holds; an empty one when it holds none. */
export function recordIn(text: string): object {
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value ? value : {};
  } catch {
    return {};
  }
}
