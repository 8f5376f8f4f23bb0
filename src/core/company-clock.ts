/**
 * The company's wall clock, on which people read and write all times: the office does too, and the
 * phone may be in another zone. `date` and `zoneDate` show an instant on it, `readTime` reads it.
 */
import { myNS } from '../namespace';

const DAY = 86_400;

/** What the clock shows at an instant, as the unix seconds at which a clock on UTC shows the same. */
export const wallClock = (instant: number): number => instant + aheadOfUTC(instant);

/** The instant at which the clock shows this. */
export const instantOf = (wall: number): number => wall - aheadOfUTC(wall - aheadOfUTC(wall));

/** The same time of day so many days later. */
export const daysLater = (instant: number, days: number): number =>
  instantOf(wallClock(instant) + days * DAY);

/** Zones change their clocks on the quarter of an hour. */
const QUARTER = 900;
/** Asking for an offset takes long, and a diary asks for many thousands. */
const known = { zone: '', offsets: new Map<number, number>() };
const MOST_KNOWN = 50_000;

function aheadOfUTC(instant: number): number {
  const zone = myNS.settings.timezoneValue;
  if (known.zone !== zone || known.offsets.size > MOST_KNOWN) {
    Object.assign(known, { zone, offsets: new Map() });
  }
  const quarter = Math.floor(instant / QUARTER);
  const ahead = known.offsets.get(quarter) ?? offsetOf(clockOf(zone), quarter * QUARTER);
  known.offsets.set(quarter, ahead);
  return ahead;
}

function offsetOf(clock: Intl.DateTimeFormat, instant: number): number {
  if (Number.isNaN(instant)) return Number.NaN;
  const field: Partial<Record<Intl.DateTimeFormatPartTypes, number>> = {};
  for (const part of clock.formatToParts(instant * 1000)) field[part.type] = Number(part.value);
  const { year = 0, month = 1, day, hour, minute, second } = field;
  return Date.UTC(year, month - 1, day, hour, minute, second) / 1000 - instant;
}

const clocks = new Map<string, Intl.DateTimeFormat>();

function clockOf(zone: string): Intl.DateTimeFormat {
  let clock = clocks.get(zone);
  if (!clock) {
    const shape: Intl.DateTimeFormatOptions = {
      hourCycle: 'h23',
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      second: 'numeric',
    };
    try {
      clock = new Intl.DateTimeFormat('en', { ...shape, timeZone: zone });
    } catch {
      clock = new Intl.DateTimeFormat('en', shape); // no such zone: the phone's own
    }
    clocks.set(zone, clock);
  }
  return clock;
}
