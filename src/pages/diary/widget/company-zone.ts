/*
 * Lets the calendar reckon by the company's clock: it turns instants into wall-clock fields, and
 * such fields into an offset from UTC.
 */
import { createPlugin } from '@fullcalendar/core';
import { NamedTimeZoneImpl } from '@fullcalendar/core/internal';
import { instantOf, wallClock } from '../../../core/company-clock';

const SECOND = 1000;

/** Puts the events where the company's clock has them. That knows the company's zone by itself. */
class CompanyZone extends NamedTimeZoneImpl {
  offsetForArray([year = 0, ...fields]: number[]): number {
    const wall = Date.UTC(year, ...(fields as [number])) / SECOND;
    // In minutes: a wall clock one hour ahead of UTC gives 3600 / 60 = 60.
    return (wall - instantOf(wall)) / 60;
  }

  timestampToArray(instant: number): number[] {
    // Already shifted, so the UTC getters read the company's time.
    const clock = new Date(wallClock(instant / SECOND) * SECOND);
    return [
      clock.getUTCFullYear(),
      clock.getUTCMonth(),
      clock.getUTCDate(),
      clock.getUTCHours(),
      clock.getUTCMinutes(),
      clock.getUTCSeconds(),
      clock.getUTCMilliseconds(),
    ];
  }
}

export default createPlugin({ name: 'company-zone', namedTimeZonedImpl: CompanyZone });
