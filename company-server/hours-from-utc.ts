/** How far a time zone's clock is ahead of universal time at a moment. */
export function hoursFromUtc(timeZone: string, moment = new Date()): number {
  const there = new Date(moment.toLocaleString('en-US', { timeZone }));
  const utc = new Date(moment.toLocaleString('en-US', { timeZone: 'UTC' }));
  return (there.getTime() - utc.getTime()) / 3_600_000;
}
