/**
 * What follows a change a little later: an answer is stored once its field has been quiet, sums are
 * done again, rules run. All of it can be brought forward, and it remembers what has led to it.
 */

export interface Pending {
  run(): void;
  cancel(): void;
}

const pending = new Set<Pending>();

/** What has led to the things that are being done now, from the change on. */
let way: readonly string[] = [];

function goOn(from: readonly string[], act: () => void): void {
  const before = way;
  way = from;
  try {
    act();
  } finally {
    way = before;
  }
}

/** Answers may set each other off until they agree. Those that never do have gone round often enough. */
const MOST_ROUNDS = 3;

/** Does something that may set off other things. False when they lead here again and again: in circles. */
export function follow(what: string, act: () => void): boolean {
  if (way.filter((one) => one === what).length === MOST_ROUNDS) return false;
  goOn([...way, what], act);
  return true;
}

/** Makes a function that goes on from here, whenever it is called. */
export function asEffect<Given extends unknown[]>(
  act: (...given: Given) => void,
): (...given: Given) => void {
  const from = way;
  return (...given) => goOn(from, () => act(...given));
}

export function soon(delay: number, act: () => void): Pending {
  const effect = asEffect(act);
  const step: Pending = {
    run(): void {
      step.cancel();
      effect();
    },
    cancel(): void {
      clearTimeout(timer);
      pending.delete(step);
    },
  };
  const timer = setTimeout(step.run, delay);
  pending.add(step);
  return step;
}

/** Only what goes in circles unseen could get there. */
const MOST_STEPS = 10_000;

/**
 * Does at once whatever is pending, and what follows from it. Before a form is saved or left, so that
 * the last thing typed is among its answers, and in its sums.
 */
export function runPending(): void {
  let steps = 0;
  // A set that is being walked gives what is added on the way too, and nothing that has been cancelled.
  for (const { run } of pending) {
    try {
      run();
    } catch (error) {
      reportError(error);
    }
    steps += 1;
    if (steps === MOST_STEPS) return;
  }
}

/** The same when a form is left: nothing of it may be done in the next one. */
export function endPending(): void {
  runPending();
  for (const { cancel } of pending) cancel();
}
