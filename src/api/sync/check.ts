import { currentSession, type Session } from '../../records/session';
import { compliance } from '../db/compliance';
import { settings } from '../db/crm/settings';
import { transactionError } from '../db/error-report';
import type { ServerRecord, ServerRecords } from '../db/rows/server-records';
import type { SyncKey } from '../db/timestamp';
import type { OnFailure } from '../network/catalogue/command';
import { syncCommands } from '../network/catalogue/sync';
import { isAnswered, isOfLine } from '../network/errors';
import { syncProgress } from '../sync-state/progress';
import { setInterrupted, state } from '../sync-state/sync-state';
import { timestamp } from '../timestamp';
import { reportFailure } from './failure';
import { hasBegunSince, perform, runsSoFar } from './perform';

declare global {
  interface WindowEventMap {
    /** How many leads the company has. */
    'sync.leadCount': CustomEvent<unknown>;
  }
}

interface Check {
  crm?: ServerRecord;
  compliance?: ServerRecords;
  complianceLastModified?: unknown;
  leadCount?: unknown;
}

/**
 * Starts a synchronisation, of all types or of those in the list, unless one is under way. Off line,
 * or when the server doesn't answer, nothing happens but that `onFailure` hears of it.
 */
export async function init(forceList?: readonly string[], onFailure?: OnFailure): Promise<void> {
  if (state.inSync) return;
  syncProgress.resetState();
  // A part of it leaves the rest to be brought.
  if (!forceList?.length) setInterrupted(false);
  const session = currentSession();
  const runsBefore = runsSoFar();
  try {
    const times = await timestamp.get.for(session);
    state.isChecking = true;
    const reply = await syncCommands.check
      .for(session, times)
      .finally(() => {
        state.isChecking = false;
      })
      .catch((failure) => {
        if (session.signal.aborted) return;
        if (isOfLine(failure)) setInterrupted(true, isAnswered(failure));
        onFailure?.(failure);
      });
    if (!reply || session.signal.aborted) return;
    take(session, reply);
    // On a slow line people ask again before the first answer has come.
    if (hasBegunSince(runsBefore, forceList)) return;
    state.lock = {};
    await perform(forceList);
  } catch (failure) {
    reportFailure(failure);
  }
}

function take(session: Session, reply: Check): void {
  const { crm, compliance: workflows, complianceLastModified, leadCount } = reply;
  /** What couldn't be stored comes again with the next synchronisation. */
  const moveAfter = (stored: Promise<unknown>, key: SyncKey, time: unknown): void => {
    stored.then(() => timestamp.update.for(session, key, time)).catch(transactionError);
  };
  if (crm) moveAfter(settings.update.for(session, crm), 'crm', crm.lastModified);
  if (workflows) {
    moveAfter(compliance.update.promise(workflows), 'compliance', complianceLastModified);
  }
  if (leadCount !== undefined) {
    window.dispatchEvent(new CustomEvent('sync.leadCount', { detail: leadCount }));
  }
}
