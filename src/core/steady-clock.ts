/**
 * Unix seconds by a clock that nobody sets, to measure how long something takes: phones set theirs
 * right now and then, by seconds or by days. It begins with the page, at what the phone's clock
 * showed then. `performance.now()` counts for it, but may stand still while the phone sleeps, which
 * it does only behind another app or a dark screen. So a leap of the phone's clock counts as sleep
 * if it comes while nobody sees the page, and for nothing otherwise.
 */

/** Nobody drives, works or talks for so long without a look at the app. */
const LONGEST_SLEEP = 12 * 3600 * 1000;

const phoneAhead = (): number => Date.now() - performance.now();

let ahead = phoneAhead();
let aheadWhenLastSeen = ahead;

export const steadyTime = (): number => Math.floor((performance.now() + ahead) / 1000);

/** The seconds by which the phone's clock has been set since the page began. */
export const clockSetBy = (): number => Math.round((phoneAhead() - ahead) / 1000);

/** From now on the phone may sleep. */
export function beginSleep(): void {
  aheadWhenLastSeen = phoneAhead();
}

export function endSleep(): void {
  const slept = phoneAhead() - aheadWhenLastSeen;
  if (slept > 0 && slept < LONGEST_SLEEP) ahead += slept;
  beginSleep();
}
