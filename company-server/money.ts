/**
 * To the nearest cent, and half a cent up. To the machine 131.025 is a trace less than that, but in whole
 * hundred thousandths a half is exactly one.
 */
export const cents = (amount: number): number =>
  Math.round(Math.round(amount * 100_000) / 1000) / 100;

/** As in "2,373.80". */
export const written = (amount: unknown): string =>
  Number(amount).toLocaleString('en-AU', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
