import formatted from 'locutus/php/strings/number_format';

/** A number as people read it, rounded: "1,234.50". A text that is no number stays as it is. */
export function formatNumber(value: unknown, decimals: unknown = 0): string {
  const places = Math.min(Math.max(Math.trunc(Number(decimals)) || 0, 0), 20);
  return Number.isFinite(Number(value)) ? formatted(Number(value), places) : String(value);
}

const exponential = /^\s*-?(\d+\.?\d*|\.\d+)e[-+]?\d+\s*$/i;

/** "3e-7", as machines write what is very small or large, as people do. Other texts stay as they are. */
export const withoutExponent = (text: string): string =>
  exponential.test(text)
    ? Number(text).toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 })
    : text;

/** Without what the machine's way of counting adds far behind the point. */
export const rounded = (value: number, places: number): number => Number(value.toFixed(places));

/**
 * An amount as people and offices write it: "1,320.00", "$1 320", "1.320,00", "(50.00)" for money given
 * back. Nothing when it is none.
 */
export function readAmount(written: unknown): number | undefined {
  const text = String(written ?? '').trim();
  if (text !== '' && Number.isFinite(Number(text))) return Number(text);
  const [, before = '', digits = ''] = /^(\D*?)([.,]?\d(?:[\d.,'’\s]*\d)?)/.exec(text) ?? [];
  const point = decimalPoint(digits);
  const whole = digits.slice(0, point);
  // "12 15" and "05.03.2024" are several numbers.
  if (digits === '' || !isWhole.test(whole)) return undefined;
  const value = Number(`${whole.replace(/\D/g, '')}.${digits.slice(point + 1)}`);
  return /[-−(]/.test(before) ? -value : value;
}

/** One mark parts the thousands, and in India the hundreds of thousands as well. */
const isWhole = /^(\d*|\d{1,3}([.,'’]|\s+)(\d{2,3}\2)*\d{3})$/;

/** The last mark, unless it parts thousands as others do: "1,320,000" and "1,320" have no decimals. */
function decimalPoint(digits: string): number {
  const last = digits.search(/[.,]\d*$/);
  const partsThousands =
    digits.indexOf(digits.charAt(last)) !== last || /^[1-9]\d{0,2},\d{3}$/.test(digits);
  return last < 0 || partsThousands ? digits.length : last;
}
