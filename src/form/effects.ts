/**
 * What follows a change a little later: an answer is stored once its field has been quiet, sums are
 * done again, rules run. All of it can be brought forward, and it remembers which change it follows.
 */

/** How often each thing has been done because of one change. */
type Followed = Map<string, number>;

export interface Pending {
  run(): void;
  cancel(): void;
}

const pending = new Set<Pending>();
let followed: Followed | undefined;

/** Makes a function that acts, whenever it is called, on account of the change that is at work now. */
export function asEffect<Given extends unknown[]>(
  act: (...given: Given) => void,
): (...given: Given) => void {
  const change = followed ?? new Map();
  return (...given) => {
    const before = followed;
    followed = change;
    try {
      act(...given);
    } finally {
      followed = before;
    }
  };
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

/** Answers may set each other off a few times over, until they agree. Those that never do go in circles. */
const MOST_TIMES = 10;

/** Whether one change has led here again and again, and should lead no further. */
export function goesInCircles(what: string): boolean {
  const times = (followed?.get(what) ?? 0) + 1;
  followed?.set(what, times);
  return times > MOST_TIMES;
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
