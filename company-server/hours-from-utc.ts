/** Kept, because each takes longer to make than all that it is asked. */
const clocks = new Map<string, Intl.DateTimeFormat>();

/** How far a time zone's clock is ahead of universal time at a moment. */
export function hoursFromUtc(timeZone: string, moment = new Date()): number {
  const there = new Date(clockIn(timeZone).format(moment));
  const utc = new Date(clockIn('UTC').format(moment));
  return (there.getTime() - utc.getTime()) / 3_600_000;
}

function clockIn(timeZone: string): Intl.DateTimeFormat {
  const known = clocks.get(timeZone);
  if (known) return known;
  const clock = new Intl.DateTimeFormat('en-US', {
    timeZone,
    dateStyle: 'short',
    timeStyle: 'medium',
  });
  clocks.set(timeZone, clock);
  return clock;
}
