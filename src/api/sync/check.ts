import { compliance } from '../db/compliance';
import { settings } from '../db/crm/settings';
import { transactionError } from '../db/error-report';
import type { ServerRecord, ServerRecords } from '../db/rows/server-records';
import type { SyncKey } from '../db/timestamp';
import { sync as request } from '../network/catalogue/sync';
import { currentSession } from '../network/session';
import { state } from '../sync-state';
import { syncProgress } from '../sync-state/progress';
import { timestamp } from '../timestamp';
import { reportFailure } from './failure';
import { perform } from './perform';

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
 * or when the server doesn't answer, nothing happens.
 */
export async function init(forceList?: readonly string[]): Promise<void> {
  if (state.inSync) return;
  syncProgress.resetState();
  const session = currentSession();
  try {
    request.check(await timestamp.get(), (reply) => {
      // On a slow line people ask again before the first answer has come.
      if (session.aborted || state.inSync) return;
      state.inSync = true;
      state.lock = {};
      take(reply);
      void perform(forceList);
    });
  } catch (failure) {
    reportFailure(failure);
  }
}

function take({ crm, compliance: workflows, complianceLastModified, leadCount }: Check): void {
  if (crm) moveAfter(settings.update(crm), 'crm', crm.lastModified);
  if (workflows) {
    moveAfter(compliance.update.promise(workflows), 'compliance', complianceLastModified);
  }
  if (leadCount !== undefined) {
    window.dispatchEvent(new CustomEvent('sync.leadCount', { detail: leadCount }));
  }
}

/** What couldn't be stored comes again with the next synchronisation. */
function moveAfter(stored: Promise<unknown>, key: SyncKey, time: unknown): void {
  stored.then(() => timestamp.update(key, time)).catch(transactionError);
}
