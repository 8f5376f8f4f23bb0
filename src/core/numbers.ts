import formatted from 'locutus/php/strings/number_format';

/** A number as people read it, rounded: "1,234.50". A text that is no number stays as it is. */
export function formatNumber(value: unknown, decimals: unknown = 0): string {
  const places = Math.min(Math.max(Math.trunc(Number(decimals)) || 0, 0), 20);
  return Number.isFinite(Number(value)) ? formatted(Number(value), places) : String(value);
}

/** Without what the machine's way of counting adds far behind the point. */
export const rounded = (value: number, places: number): number => Number(value.toFixed(places));
