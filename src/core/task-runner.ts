type Key = string | number;

/** A step starts its work and, once that is done, calls `runner.process(name)` or `runner.stop()`. */
export type TaskStep<Value = unknown> = (
  runner: asyncLIB,
  name: string,
  key: Key,
  value: Value,
) => void;

export type TaskList<Value> = readonly Value[] | Readonly<Record<string, Value>>;

export interface Cancellation {
  /** The list whose step was due or under way. */
  sub: string;
  /** True when a step didn't report back in time, false after `stop`. */
  timeout: boolean;
}

interface Position {
  /** Steps started so far, which is the number of the current one. */
  stackX: number;
  currentX: number;
  maxStack: number;
}

/**
 * Walks lists of asynchronous work one entry at a time, with a rest before each step so that the
 * page stays responsive. Several named lists may share one runner: one watchdog, one end.
 */
export class asyncLIB {
  stack: Record<string, [Key, unknown][]> = {};
  sub: Record<string, Position> = {};
  success: Record<string, TaskStep> = {};
  finish: Record<string, () => void> = {};
  cancel?: (cancellation: Cancellation) => void;
  restTime = 25;
  /** How long a step may take; 0 for as long as it likes. */
  timeout = 60_000;
  timeoutProc?: ReturnType<typeof setTimeout>;
  cancelled = false;
  cancelledCalled = false;

  setStack(name: string, list: TaskList<unknown>): void {
    this.stack[name] = Array.isArray(list) ? [...list.entries()] : Object.entries(list);
    this.begin(name);
  }

  begin(name: string): void {
    this.sub[name] = { stackX: 0, currentX: 0, maxStack: this.stack[name]?.length ?? 0 };
    clearTimeout(this.timeoutProc);
    this.cancelledCalled = false;
  }

  /** Goes on to the next entry: true when there is one, nothing when the run has ended. */
  process(
    name: string,
    step?: TaskStep,
    finish?: () => void,
    cancel?: (cancellation: Cancellation) => void,
  ): boolean | undefined {
    if (finish) this.finish[name] = finish;
    if (cancel) this.cancel = cancel;
    clearTimeout(this.timeoutProc);
    if (this.cancelled) {
      if (this.cancel && !this.cancelledCalled) {
        this.cancelledCalled = true;
        this.cancel({ sub: name, timeout: false });
      }
      return undefined;
    }

    const position = this.sub[name] as Position;
    position.currentX = position.stackX;
    position.stackX += 1;
    const entry = this.stack[name]?.[position.currentX];
    if (!entry) {
      const active = Object.keys(this.sub).find((other) => this.isActive(other));
      if (active !== undefined) this.watch(active);
      this.finish[name]?.();
      return false;
    }

    this.watch(name);
    if (step) this.success[name] = step;
    const run = (): void => this.success[name]?.(this, name, ...entry);
    if (this.restTime > 0) setTimeout(run, this.restTime);
    else run();
    return true;
  }

  /** The step under way has told that it gets on: its time begins anew. */
  goOnWaiting(name: string): void {
    if (this.cancelled) return;
    clearTimeout(this.timeoutProc);
    this.watch(name);
  }

  stop(): void {
    this.cancelled = true;
    clearTimeout(this.timeoutProc);
  }

  private isActive(name: string): boolean {
    const { stackX, maxStack } = this.sub[name] as Position;
    return stackX >= 1 && stackX <= maxStack;
  }

  private watch(sub: string): void {
    if (this.timeout <= 0) return;
    this.timeoutProc = setTimeout(() => {
      this.cancelled = true;
      this.cancelledCalled = true;
      this.cancel?.({ sub, timeout: true });
    }, this.timeout);
  }
}

/** Walks one list and gives its runner. */
export function asyncHelper<Value>(
  list: TaskList<Value>,
  name: string,
  step: TaskStep<Value>,
  finish?: () => void,
  cancel?: (cancellation: Cancellation) => void,
): asyncLIB {
  const runner = new asyncLIB();
  runner.setStack(name, list);
  runner.process(name, step as TaskStep, finish, cancel);
  return runner;
}

/**
 * Walks a list on a runner that may have others, one step after the other. A step that fails ends
 * the walk; a run that ends before the list does leaves it pending.
 */
export function walkOn<Value>(
  runner: asyncLIB,
  name: string,
  list: readonly Value[],
  step: (value: Value) => Promise<unknown>,
): Promise<void> {
  return new Promise((resolve, reject) => {
    const next = (): unknown => runner.process(name);
    runner.setStack(name, list);
    runner.process(
      name,
      (_runner, _name, _key, value) => step(value as Value).then(next, reject),
      resolve,
    );
  });
}

/** The same on a runner that has no other list: whatever ends the run before fails the walk. */
export function walkAlone<Value>(
  runner: asyncLIB,
  name: string,
  list: readonly Value[],
  step: (value: Value) => Promise<unknown>,
): Promise<void> {
  return new Promise((resolve, reject) => {
    runner.cancel = reject;
    walkOn(runner, name, list, step).then(resolve, reject);
  });
}
