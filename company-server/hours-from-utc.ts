/** How far a time zone's clock is ahead of universal time now. */
export function hoursFromUtc(timeZone: string): number {
  const now = new Date();
  const there = new Date(now.toLocaleString('en-US', { timeZone }));
  const utc = new Date(now.toLocaleString('en-US', { timeZone: 'UTC' }));
  return (there.getTime() - utc.getTime()) / 3_600_000;
}
