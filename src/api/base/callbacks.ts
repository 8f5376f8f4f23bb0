/**
 * Inside the app everything awaits promises. Callbacks are for callers outside it: other frames, and
 * whoever goes by the names in `quillaven` and on `window`. What they call is made of the promise here.
 */

/** Hears of every kind of failure. */
type OnFailure = (failure: never) => void;

/**
 * Calls one of the two when the work has ended, and settles then. Without `fail` a failure goes to the
 * error log.
 */
export function callBack<Result>(
  work: Promise<Result>,
  success?: (result: Result) => void,
  fail?: OnFailure,
): Promise<void> {
  return work.then(success, fail as ((failure: unknown) => void) | undefined);
}

/** For work that may come to nothing: then nobody is called. */
export const ifAny =
  <Result>(success: (result: Result) => void) =>
  (result: Result | undefined): void => {
    if (result !== undefined) success(result);
  };

type Callbacks<Result> = [success?: (result: Result) => void, fail?: (failure: unknown) => void];

export type WithCallbacks<Args extends unknown[], Result> = (
  ...args: [...Args, ...Callbacks<Result>]
) => void;

/**
 * The work for callers who hand over callbacks behind its arguments, all `count` of them. `unheard`
 * takes a failure for which there is no callback.
 */
export function withCallbacks<Args extends unknown[], Result>(
  work: (...args: Args) => Promise<Result>,
  count: number,
  unheard: (failure: unknown) => void,
): WithCallbacks<Args, Result> {
  return (...given: unknown[]) => {
    const [success, fail = unheard] = given.slice(count) as Callbacks<Result>;
    void callBack(work(...(given.slice(0, count) as Args)), success, fail);
  };
}

/** Work that answers with a promise, or to callers who hand over callbacks through these. */
export interface PromiseOrCallbacks<Args extends unknown[], Result> {
  (...args: Args): Promise<Result>;
  (
    ...args: [...Args, success: (result: Result) => void, fail?: (failure: unknown) => void]
  ): undefined;
}

/** The success callback is what tells the two apart. `unheard` is as above. */
export function promiseOrCallbacks<Args extends unknown[], Result>(
  work: (...args: Args) => Promise<Result>,
  unheard: (failure: unknown) => void = console.error,
): PromiseOrCallbacks<Args, Result> {
  return ((...given: unknown[]) => {
    const count = given.findIndex((argument) => typeof argument === 'function');
    if (count < 0) return work(...(given as Args));
    return withCallbacks<unknown[], Result>(work as never, count, unheard)(...given);
  }) as PromiseOrCallbacks<Args, Result>;
}
