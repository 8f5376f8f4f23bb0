/**
 * An operation that answers with a promise, or, to older callers, through the success and failure
 * callbacks that they hand over after the arguments.
 */
export interface PromiseOrCallbacks<Args extends unknown[], Result> {
  (...args: Args): Promise<Result>;
  (
    ...args: [...Args, success: (result: Result) => void, fail?: (error: unknown) => void]
  ): undefined;
}

/** A failure goes to `unheard` when the caller handed over a success callback alone. */
export function promiseOrCallbacks<Args extends unknown[], Result>(
  operation: (...args: Args) => Promise<Result>,
  unheard: (error: unknown) => void = console.error,
): PromiseOrCallbacks<Args, Result> {
  return ((...args: unknown[]) => {
    const at = args.findIndex((argument) => typeof argument === 'function');
    if (at < 0) return operation(...(args as Args));
    const [success, fail = unheard] = args.slice(at) as ((value: unknown) => void)[];
    operation(...(args.slice(0, at) as Args)).then(success, fail);
    return undefined;
  }) as PromiseOrCallbacks<Args, Result>;
}
