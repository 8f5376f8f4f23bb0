import { steadyTime } from './steady-clock';

/** The server's time as it was told at the last sign-in, and the device's time at that moment. */
let serverSeconds = 0;
let deviceSeconds = steadyTime();

export function updateLoginDate(serverTime: number): void {
  serverSeconds = Number(serverTime);
  deviceSeconds = steadyTime();
}

/** The server's time now, whatever the phone's clock is set to: the save date of forms. */
export function getSaveDate(): number {
  return serverSeconds + steadyTime() - deviceSeconds;
}
