/**
 * Counts promises in three global numbers, which start at zero when the module loads. The
 * constructor adds one to the active count and wraps both callbacks, so that settling moves the
 * promise to another count. `then` and `catch` build their results with the same constructor,
 * which is how chained promises get counted.
 */
declare global {
  /** Made and not yet settled. */
  var PROMISE_COUNTER: number;
  var PROMISE_RESOLVED: number;
  /** Rejected. */
  var PROMISE_CATCH: number;
}

Object.assign(globalThis, { PROMISE_COUNTER: 0, PROMISE_RESOLVED: 0, PROMISE_CATCH: 0 });

/**
 * Keeps the native class for `sleep`, even if the global `Promise` is replaced later.
 */
const PlatformPromise = Promise;

/** Counts itself, and every promise that is chained to it. */
export class SuperNewPromise<Value> extends PlatformPromise<Value> {
  constructor(executor: ConstructorParameters<typeof PlatformPromise<Value>>[0]) {
    PROMISE_COUNTER += 1;
    super((resolve, reject) => {
      const rejectCounted = (reason?: unknown): void => {
        PROMISE_COUNTER -= 1;
        PROMISE_CATCH += 1;
        reject(reason);
      };
      const resolveCounted: typeof resolve = (value) => {
        PROMISE_COUNTER -= 1;
        PROMISE_RESOLVED += 1;
        resolve(value);
      };
      executor(resolveCounted, rejectCounted);
    });
  }

  static activePromises = (): number => PROMISE_COUNTER;
  static caughtPromises = (): number => PROMISE_CATCH;
  static resolvedPromises = (): number => PROMISE_RESOLVED;

  /** Isn't counted. */
  static sleep = (time: number): Promise<void> =>
    new PlatformPromise((resolve) => setTimeout(resolve, time));
}
