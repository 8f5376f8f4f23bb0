/** How often commands may be sent again, all commands together, before the worker is asked. */
const LIMIT = 4;
const FORGET_AFTER = 90_000;

let count = 0;
let forgetting: ReturnType<typeof setTimeout> | undefined;

export const networkRetryCount = (): number => count;

/** Counts one silent retry, or refuses it and begins to count afresh. */
export function takeSilentRetry(): boolean {
  if (count < LIMIT) {
    count += 1;
    clearNetworkRetryCount();
    return true;
  }
  stopNetworkRetryCountClear();
  count = 0;
  return false;
}

/** The count is forgotten 90 seconds after the last silent retry. */
export function clearNetworkRetryCount(): void {
  stopNetworkRetryCountClear();
  forgetting = setTimeout(() => {
    count = 0;
  }, FORGET_AFTER);
}

export function stopNetworkRetryCountClear(): void {
  clearTimeout(forgetting);
}
