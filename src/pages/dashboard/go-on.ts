/** A synchronisation that a lost signal or the offline mode has broken off goes on by itself. */
import { sync } from '../../api/sync';
import { ResumeChain } from '../../core/life-cycle-chains';
import { isOn } from '../../core/values';
import { quillavenState } from '../../namespace';
import { OFFLINE_MODE_SWITCHED } from '../../shell/offline-mode';
import { followSync } from './follow-sync';

/** A weak signal comes and goes without a word from the phone. */
const TRY_AGAIN_AFTER = 30_000;

let nextTry: ReturnType<typeof setTimeout> | undefined;

function goOn(): void {
  clearTimeout(nextTry);
  if (!sync.isInterrupted || isOn(quillavenState.offlineMode)) return;
  // What is under way may be about to bring it, or to lose the line as well.
  if (sync.inSync) tryLater();
  else {
    followSync();
    void sync.init();
  }
}

function tryLater(): void {
  clearTimeout(nextTry);
  nextTry = setTimeout(goOn, TRY_AGAIN_AFTER);
}

window.addEventListener('sync.interrupted', tryLater);
window.addEventListener('online', goOn);
window.addEventListener(OFFLINE_MODE_SWITCHED, goOn);
ResumeChain.synchronisation = (state): void => {
  if (state === 'resume') goOn();
};
