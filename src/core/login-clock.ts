import { unixTime } from './unix-time';

/** The server's time as it was told at the last sign-in, and the phone's time at that moment. */
let serverSeconds = 0;
let deviceSeconds = unixTime();

export function updateLoginDate(serverTime: number): void {
  serverSeconds = Number(serverTime);
  deviceSeconds = unixTime();
}

/** The server's time now, whatever the phone's clock is set to: the save date of forms. */
export function getSaveDate(): number {
  return serverSeconds + unixTime() - deviceSeconds;
}
