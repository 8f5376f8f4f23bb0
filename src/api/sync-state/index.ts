import type { asyncLIB } from '../../core/task-runner';
import { currentSession, type Session } from '../../records/session';

export type Listener = (...told: unknown[]) => void;

/** In which the run under way began. */
let session: Session | undefined;

/** Where the synchronisation stands. Screens read it as members of `quillaven.api.sync`. */
export const state = {
  /** A run is under way. Whoever signs in next needn't wait for it. */
  get inSync(): boolean {
    return session?.signal.aborted === false;
  },
  set inSync(isUnderWay: boolean) {
    session = isUnderWay ? currentSession() : undefined;
  },
  /** By type: 1 while it is being brought. Each run that begins with a check has a record of its own. */
  lock: {} as Record<string, 0 | 1>,
  /** The runner of what was begun last: a run, or the job list's refresh. */
  async: undefined as asyncLIB | undefined,
  /** By event code, in the order in which they were attached. */
  events: {} as Record<string, Listener[]>,
};
