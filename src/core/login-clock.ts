/** The server's time as it was told at the last sign-in, and the phone's time at that moment. */
let serverSeconds = 0;
let deviceSeconds = now();

function now(): number {
  return Math.floor(Date.now() / 1000);
}

export function updateLoginDate(serverTime: number): void {
  serverSeconds = Number(serverTime);
  deviceSeconds = now();
}

/** The server's time now, whatever the phone's clock is set to: the save date of forms. */
export function getSaveDate(): number {
  return serverSeconds + now() - deviceSeconds;
}
