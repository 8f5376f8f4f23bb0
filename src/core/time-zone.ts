import { myNS } from '../namespace';

/** Keeps what the sign-in tells. Times are shown by the zone's name, which knows daylight saving. */
export function setTimezoneOffset(hoursEast: number | string): void {
  myNS.session.timezoneOffset = Number(hoursEast) || 0;
}

/** The phone's offset from UTC, as saved forms record it: "+1000". */
export function returnTimezone(): string {
  const west = new Date().getTimezoneOffset();
  const twoDigits = (n: number) => String(n).padStart(2, '0');
  const minutes = Math.abs(west);
  return `${west < 0 ? '+' : '-'}${twoDigits(Math.floor(minutes / 60))}${twoDigits(minutes % 60)}`;
}
