import type { Id } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import { forSession, type Session } from '../../../records/session';
import { promiseExecuteQuery } from '../connection';
import { columnNames, type StoredRow } from '../layout/tables';
import { sessionProcedure } from '../operation';
import { jobEntries } from './entries';

/** What a worker did for a job, from when to when and where. Times are unix seconds. */
export interface JobTime extends Omit<StoredRow<'job_time'>, 'externalID'> {
  /** "job", "drive", "pause" and others. */
  type: string;
  /** The form and its submission, where the entry is about one. */
  extraValue1: string;
  extraValue2: string;
}

const columns = columnNames('job_time', ['externalID']);

const { add, update, nonSynced, setSynced } = jobEntries<JobTime>('job_time', columns);

type Kept = Pick<JobTime, 'startTime' | 'endTime' | 'type' | 'note'>;
type Place = 'startLat' | 'startLng' | 'endLat' | 'endLng';
type NewTimeEntry = Kept & Record<Place | 'extraValue1' | 'extraValue2', Parameter>;

/** Keeps what a worker did for a job until the office has it. Gives the entry's id. */
export const addTimeEntry = (session: Session, jobID: Id, entry: NewTimeEntry): Promise<number> =>
  add(session, jobID, entry);

/** The time that workers spend on jobs: driving, at work, in a break, with a form. */
export const time = {
  /** `addTimeEntry` for callers from outside. */
  add: sessionProcedure(
    (
      session,
      jobID: Id,
      startTime: number,
      endTime: number,
      type: string,
      note: string,
      extraValue1: Parameter,
      extraValue2: Parameter,
      startLat: Parameter,
      startLng: Parameter,
      endLat: Parameter,
      endLng: Parameter,
    ): Promise<number> =>
      addTimeEntry(session, jobID, {
        startTime,
        endTime,
        type,
        note,
        extraValue1,
        extraValue2,
        startLat,
        startLng,
        endLat,
        endLng,
      }),
  ),

  update,
  setSynced,
  /** The oldest that the office hasn't got. */
  nonSynced: forSession((session): Promise<Record<string, JobTime>> => nonSynced(session)),

  /** All that is known of a job, whoever did it. */
  getTimes: sessionProcedure(
    ({ companyID }, jobID: Id): Promise<(Kept & Pick<JobTime, 'id'>)[]> =>
      promiseExecuteQuery(
        `SELECT "id", "startTime", "endTime", "type", "note" FROM "job_time"
         WHERE "companyID" = ? AND "jobID" = ?`,
        [companyID, jobID],
      ),
  ),
};
