/** A synchronisation that a lost signal or the offline mode has broken off goes on by itself. */
import { sync } from '../../api/sync';
import { ResumeChain } from '../../core/life-cycle-chains';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { OFFLINE_MODE_SWITCHED } from '../../shell/offline-mode';
import { followSync } from './follow-sync';

/** A weak signal comes and goes without a word from the phone. */
const TRY_AGAIN_AFTER = 30_000;
/** A fault of the server's may stay for hours, and each try asks for everything: they grow rare. */
const LONGEST_REST = 15 * 60_000;

let rest = TRY_AGAIN_AFTER;
let nextTry: ReturnType<typeof setTimeout> | undefined;

function goOn(): void {
  clearTimeout(nextTry);
  if (!sync.isInterrupted || isOn(quillavenState.offlineMode)) return;
  // What is under way may be about to bring it, or to lose the line as well.
  if (sync.inSync) tryAfter(TRY_AGAIN_AFTER);
  else {
    rest = Math.min(2 * rest, LONGEST_REST);
    followSync();
    void sync.init();
  }
}

function tryAfter(time: number): void {
  clearTimeout(nextTry);
  nextTry = setTimeout(goOn, time);
}

function beginAnew(): void {
  goOn();
  // Whatever becomes of this try.
  rest = TRY_AGAIN_AFTER;
}

window.addEventListener('sync.interrupted', ({ detail }) => {
  // On a weak line each try brings some more.
  if (!detail.isAnswered) rest = TRY_AGAIN_AFTER;
  tryAfter(rest);
});
window.addEventListener('sync.over', () => {
  // The end of an older run may come while the server is being asked anew.
  if (!sync.isInterrupted && !sync.isChecking) rest = TRY_AGAIN_AFTER;
});
window.addEventListener('online', beginAnew);
window.addEventListener(OFFLINE_MODE_SWITCHED, beginAnew);
ResumeChain.synchronisation = (state): void => {
  if (state === 'resume') beginAnew();
};
