import type { asyncLIB } from '../../core/task-runner';
import { currentSession, type Session } from '../../records/session';

export type Listener = (...told: unknown[]) => void;

/** In which the run under way began. */
let session: Session | undefined;
/** In which the line has broken. */
let interrupted: Session | undefined;

declare global {
  interface WindowEventMap {
    /** The line has broken, and some of what the company has isn't on the device yet. */
    'sync.interrupted': CustomEvent<{ isAnswered: boolean }>;
  }
}

/** Where the synchronisation stands. Screens read it as members of `quillaven.api.sync`. */
export const state = {
  /** A run is under way. Whoever signs in next needn't wait for it. */
  get inSync(): boolean {
    return session?.signal.aborted === false;
  },
  set inSync(isUnderWay: boolean) {
    session = isUnderWay ? currentSession() : undefined;
  },
  /** The server has been asked what there is. */
  isChecking: false,
  /** The rest of what the company has comes when there is a line again. */
  get isInterrupted(): boolean {
    return interrupted?.signal.aborted === false;
  },
  /** By type: 1 while it is being brought. Each run that begins with a check has a record of its own. */
  lock: {} as Record<string, 0 | 1>,
  /** The runner of what was begun last: a run, or the job list's refresh. */
  async: undefined as asyncLIB | undefined,
  /** By event code, in the order in which they were attached. */
  events: {} as Record<string, Listener[]>,
};

/** A broken line or a stray answer has ended what was under way; or something new has begun. */
export function setInterrupted(isBroken: boolean, isAnswered = false): void {
  interrupted = isBroken ? currentSession() : undefined;
  if (isBroken) {
    window.dispatchEvent(new CustomEvent('sync.interrupted', { detail: { isAnswered } }));
  }
}
