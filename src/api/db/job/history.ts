import { unixTime } from '../../../core/unix-time';
import type { Id } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import { forSession } from '../../../records/session';
import { columnNames, type StoredRow } from '../layout/tables';
import { sessionProcedure } from '../operation';
import { jobEntries } from './entries';

/** What became of a job: accepted, rejected, rescheduled … */
interface JobEvent extends Omit<StoredRow<'job_history'>, 'externalID' | 'synced'> {
  /** Unix seconds. */
  date: number;
  /** Where it happened; empty until the phone knows. */
  lat: string;
  lng: string;
}

const columns = columnNames('job_history', ['externalID', 'synced']);

const { add, update, nonSynced, setSynced } = jobEntries<JobEvent>('job_history', columns);

/** Records what became of a job, now. */
export const addHistory = {
  ...sessionProcedure(
    (
      session,
      jobID: Id,
      status: Parameter,
      note: string,
      lat: Parameter,
      lng: Parameter,
    ): Promise<number> => add(session, jobID, { date: unixTime(), status, note, lat, lng }),
  ),
  update,
  setSynced,
  /**
   * The oldest that the office hasn't got, from before the given time. Those that seem to lie ahead are
   * from before the phone's clock was set back.
   */
  nonSynced: forSession(
    (session, before: number): Promise<Record<string, JobEvent>> =>
      nonSynced(session, '"date" NOT BETWEEN ? AND ?', before, unixTime()),
  ),
};
