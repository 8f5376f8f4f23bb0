import { forSession, type Session } from '../../records/session';
import { update } from '../db/job/write-jobs';
import type { ServerRecord } from '../db/rows/server-records';

/** Keeps jobs as the company server sends them; one that doesn't say `deleted` "0" goes. */
export const storeJobs = (session: Session, records: readonly ServerRecord[]): Promise<void> =>
  update.all(session, records.map(withTexts));

export const storeJob = forSession(
  (session, record: ServerRecord): Promise<void> => storeJobs(session, [record]),
);

/** Lists and records are stored as JSON text. What the server leaves open gets the store's default. */
function withTexts(record: ServerRecord): ServerRecord {
  const filled = Object.entries(record).filter(([, value]) => value !== null);
  return Object.fromEntries(
    filled.map(([name, value]) => [
      name,
      typeof value === 'object' ? JSON.stringify(value) : value,
    ]),
  );
}
