import dayjs, { type Dayjs } from 'dayjs';

/** The server counts in seconds, and takes nothing for the first one of 1970. */
export function unixSeconds(date: Dayjs | Date | number | null | undefined): number | '' {
  const seconds = date ? Math.trunc(dayjs(date).valueOf() / 1000) : 0;
  return seconds || '';
}

export const dateOf = (seconds: unknown): Dayjs => dayjs(Number(seconds) * 1000);
