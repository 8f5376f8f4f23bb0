/** What values come to in a calculation. */
export const sumBy = (values: unknown[], read: (value: string) => number): number =>
  values.reduce<number>((total, value) => total + read(String(value)), 0);

export const sum = (values: unknown[]): number => sumBy(values, Number);

/** Keeps digits and what may stand around them in a number. */
export const numberOf = (text: string): number => Number(text.replace(/[^\d.:()?=-]/g, ''));
