/**
 * What follows a change a little later: an answer is stored once its field has been quiet, sums are
 * done again, rules run. Its timers can be flushed, and it remembers what has led to it.
 */

export interface Pending {
  /** Does it now. */
  flush(): void;
  cancel(): void;
}

const pending = new Set<Pending>();

/** The changes that have led to what is being done now, the first one first. */
let causes: readonly string[] = [];

function actBecauseOf(these: readonly string[], act: () => void): void {
  const before = causes;
  causes = these;
  try {
    act();
  } finally {
    causes = before;
  }
}

/** Answers may change each other until they agree. Those that still don't after so many times never will. */
const MOST_ROUNDS = 3;

/** Makes a change that may cause others. False, and nothing done, when it causes itself again and again. */
export function follow(change: string, act: () => void): boolean {
  if (causes.filter((cause) => cause === change).length === MOST_ROUNDS) return false;
  actBecauseOf([...causes, change], act);
  return true;
}

/** Makes a function that has the causes of this moment, whenever it is called. */
export function asEffect<Given extends unknown[]>(
  act: (...given: Given) => void,
): (...given: Given) => void {
  const these = causes;
  return (...given) => actBecauseOf(these, () => act(...given));
}

/** Does something after a delay, or when everything pending is flushed. */
export function schedule(delay: number, act: () => void): Pending {
  const effect = asEffect(act);
  const step: Pending = {
    flush(): void {
      step.cancel();
      effect();
    },
    cancel(): void {
      clearTimeout(timer);
      pending.delete(step);
    },
  };
  const timer = setTimeout(step.flush, delay);
  pending.add(step);
  return step;
}

/** Only what goes in circles unseen could get there. */
const MOST_STEPS = 10_000;

/**
 * Does at once whatever is pending, and what follows from it. Before a form is saved or left, so that
 * the last thing typed is among its answers, and in its sums.
 */
export function flushPending(): void {
  let steps = 0;
  // A set that is being walked gives what is added on the way too, and nothing that has been cancelled.
  for (const { flush } of pending) {
    try {
      flush();
    } catch (error) {
      reportError(error);
    }
    steps += 1;
    if (steps === MOST_STEPS) return;
  }
}

/** The same when a form is left: nothing of it may be done in the next one. */
export function endPending(): void {
  flushPending();
  for (const { cancel } of pending) cancel();
}
