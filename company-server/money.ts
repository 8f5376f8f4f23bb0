/**
 * To the nearest cent, and half a cent up. To the machine 131.025 is a trace less than that, but in whole
 * hundred thousandths a half is exactly one.
 */
export const cents = (amount: number): number =>
  Math.round(Math.round(amount * 100_000) / 1000) / 100;
