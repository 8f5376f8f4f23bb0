/** The company's wall clock. People see its times, and the phone may be in another zone. */
import { dateNoTz, zoneDate } from './dates';

const DAY = 86_400;

/** What the clock shows at an instant, as the unix seconds at which a clock on UTC shows the same. */
export const wallClock = (instant: number): number =>
  Date.parse(zoneDate('YYYY-MM-DDTHH:mm:ss[Z]', instant)) / 1000;

/** The instant at which the clock shows this. */
function instantOf(wall: number): number {
  const near = wall - (wallClock(wall) - wall);
  return wall - (wallClock(near) - near);
}

/** The same time of day so many days later. */
export const daysLater = (instant: number, days: number): number =>
  instantOf(wallClock(instant) + days * DAY);

/** When the day that the phone's calendar shows at an instant begins on the company's clock. */
export const dayOfPhone = (instant: number): number =>
  instantOf(Date.parse(dateNoTz('Y-m-d', instant)) / 1000);
