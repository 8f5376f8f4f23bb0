import { asyncLIB, type Cancellation, type TaskStep } from '../../core/task-runner';
import type { Session } from '../../records/session';
import { endProgress } from '../sync-state/progress';
import { state } from '../sync-state/sync-state';
import { type EventCode, eventTypes } from './event-types';
import { clean, tell } from './listeners';

const MINUTE = 60_000;
const LOOK_AGAIN_AFTER = 1000;

/** Runs may overlap. Each goes on to its end, and this one, the latest, tells of it. */
let current: SyncRun | undefined;

/** One pass over the types: their lists go on side by side, with one watchdog over all of them. */
export class SyncRun extends asyncLIB {
  /** The runner's own watchdog rests when a list ends; the run's lasts until the run ends. */
  override timeout = 0;
  private stepTime = MINUTE;
  private watchdog?: ReturnType<typeof setTimeout>;
  private nextLook?: ReturnType<typeof setTimeout>;
  private readonly held = new Set<string>();
  /** Held types that nothing more is done for. */
  private readonly failed = new Set<string>();
  private readonly listeners = state.events;

  override cancel = (cancellation: Cancellation): void =>
    this.end(cancellation.timeout ? eventTypes.TIMEOUT : eventTypes.CANCELLED, cancellation);

  private constructor(
    /** Whose data it brings. */
    readonly session: Session,
    private readonly locks: typeof state.lock,
  ) {
    super();
    session.signal.addEventListener('abort', this.leave);
  }

  static start(session: Session, locks: typeof state.lock): SyncRun {
    current = new SyncRun(session, locks);
    state.async = current;
    return current;
  }

  /** Somebody has signed in or out since the run began. */
  get isLate(): boolean {
    return this.session.signal.aborted;
  }

  hold(type: string): void {
    this.held.add(type);
    this.locks[type] = 1;
  }

  release(type: string): void {
    this.held.delete(type);
    this.locks[type] = 0;
    this.lookSoon();
  }

  /** The run lacks some of the type's records. It stays held, so that the run doesn't pass for finished. */
  fail(type: string): void {
    this.failed.add(type);
    this.lookSoon();
  }

  /** Ends the run at once: nothing more can be stored. */
  giveUp(sub: string): void {
    this.stop();
    this.cancel({ sub, timeout: false });
  }

  /** For steps that bring large data. */
  allowLongSteps(): void {
    this.stepTime = 15 * MINUTE;
  }

  override process(
    name: string,
    step?: TaskStep,
    finish?: () => void,
    cancel?: (cancellation: Cancellation) => void,
  ): boolean | undefined {
    const goesOn = super.process(name, step && this.unlessStopped(step), finish, cancel);
    if (goesOn) this.expectStepWithin(name);
    return goesOn;
  }

  /** Ends the run as soon as no type is held any more, or nothing but failed ones. */
  finishWhenReleased(): void {
    const locked = Object.keys(this.locks).filter((type) => this.locks[type] === 1);
    // Another run that brings the same type may have unlocked it sooner.
    const held = [...new Set([...this.held, ...locked])];
    const [sub] = held;
    if (sub === undefined) this.end(eventTypes.FINISHED, {});
    else if (held.every((type) => this.failed.has(type))) this.expire(sub);
    else this.nextLook = setTimeout(() => this.finishWhenReleased(), LOOK_AGAIN_AFTER);
  }

  /** Only this run's own types end with a call of this. For those of other runs it looks every second. */
  private lookSoon(): void {
    if (this.nextLook === undefined) return;
    clearTimeout(this.nextLook);
    this.nextLook = setTimeout(() => this.finishWhenReleased());
  }

  /** The run may be stopped in the rest before a step. */
  private unlessStopped(step: TaskStep): TaskStep {
    return (runner, name, key, value) => {
      if (this.cancelled) this.process(name);
      else step(runner, name, key, value);
    };
  }

  private expectStepWithin(sub: string): void {
    clearTimeout(this.watchdog);
    this.watchdog = setTimeout(() => this.expire(sub), this.stepTime);
  }

  private expire(sub: string): void {
    this.stop();
    this.cancel({ sub, timeout: true });
  }

  private readonly leave = (): void => this.stop();

  private end(code: EventCode, told: object): void {
    clearTimeout(this.watchdog);
    clearTimeout(this.nextLook);
    this.nextLook = undefined;
    this.session.signal.removeEventListener('abort', this.leave);
    // Runs that share the locks needn't wait for types that this one hasn't finished.
    for (const type of this.held) this.release(type);
    // The latest may have ended between two types of this one, which then is the last to end.
    if (!current || this === current) tellEnd(code, told, this.listeners);
  }
}

/** Ends the synchronisation for people, once: its bar goes, and its listeners hear how it has ended. */
export function tellEnd(code: EventCode, told: object, listeners = state.events): void {
  current = undefined;
  state.inSync = false;
  endProgress();
  // Listeners that were attached after the run began wait for the next one.
  if (listeners !== state.events) return;
  tell(code, told);
  clean();
}

/** The current run ends before its next step, and so does a refresh of the job list. */
export function cancel(): void {
  current?.stop();
  state.async?.stop();
}
