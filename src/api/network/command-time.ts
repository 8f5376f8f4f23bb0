const KEPT = 'lastCommand';

let last = 0;

/**
 * The time in milliseconds, but never the same for two commands of a device, in whichever tab and
 * however its clock is set. Browsers repeat a command by themselves when its line dies; the server
 * knows it by this number and does nothing twice.
 */
export function commandTime(): number {
  last = Math.max(Date.now(), last + 1, Number(localStorage.getItem(KEPT)) + 1);
  try {
    localStorage.setItem(KEPT, String(last));
  } catch {
    // A full device: what this page remembers has to do.
  }
  return last;
}
