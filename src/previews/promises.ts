/** Shows whether promises are left pending for ever, under a steady load of them. */
import { SuperNewPromise } from './super-new-promise';

const { activePromises, caughtPromises, resolvedPromises, sleep } = SuperNewPromise;
const READING = 1000;
const PAUSE = 500;

// Replaced before the loops start, so that `new Promise` below makes a counted one. Async
// functions still return the browser's own kind.
window.Promise = SuperNewPromise as PromiseConstructor;
const pendingTime = document.querySelector('#pending_time') as HTMLInputElement;
const output = document.querySelector('output') as HTMLOutputElement;

async function monitor(): Promise<never> {
  for (;;) {
    const counts = `Currently ${activePromises()} Promises pending. ${resolvedPromises()} resolved. ${caughtPromises()} caught.`;
    console.log(counts);
    output.textContent = counts;
    await sleep(READING);
  }
}

async function runLoops(): Promise<never> {
  for (;;) {
    await sleep(PAUSE);
    // The chain is not waited for, so chains overlap: with a pending time of 3000, a new one every
    // 500 ms keeps about six waiting.
    new Promise<string>((resolve) => resolve('test'))
      .then(async () => {
        await sleep(Number(pendingTime.value));
        return 'loop promise';
      })
      .catch(() => {});
  }
}

void monitor();
void runLoops();
