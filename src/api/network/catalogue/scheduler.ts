import { type Id, isSetId } from '../../../core/values';
import { type Asks, family, ofExisting, type Row } from './command';
import { diaryAlert } from './notices';

export interface CompanyUser {
  id: Id;
  name: string;
  userName: string;
}

/** An occurrence of a recurring job that doesn't take place. */
export interface Skip {
  maintenanceID: Id;
  skipDate: Id;
}

/** User ids, as a list or as the diary's filter map. */
type Users = Id[] | Record<string, unknown>;

const diary = family('scheduler');
const quietRead = diary.sent({ once: false, preloader: false, notice: diaryAlert });
const read = diary.sent({ once: false, notice: diaryAlert });
const quietlyOnce = diary.sent({ preloader: false, once: true });

/** The diary. Times are unix seconds, durations seconds. */
export const schedulerCommands = {
  getJobs: quietRead.command(
    'getJobs',
    (userIDs: Users, fromDate: Id, toDate: Id): Asks<{ jobs: Row[] }> => ({
      fromDate,
      toDate,
      userIDs,
    }),
  ),
  /** Recurring jobs come as their definitions. */
  getMaintenanceJobs: quietRead.command(
    'getMaintenanceJobs',
    (
      userIDs: Users,
      fromDate: Id,
      toDate: Id,
    ): Asks<{ jobs: Record<string, Row>; skips: Skip[] }> => ({
      fromDate,
      toDate,
      userIDs,
    }),
  ),
  getCompanyInfo: read.command(
    'getCompanyInfo',
    (): Asks<{ data: Record<string, CompanyUser> }> => ({}),
  ),
  getJobDetails: ofExisting(
    'job',
    read.command(
      'getJob',
      (jobType: 'job' | 'maintenance', id: Id): Asks<{ data: Row }> => ({ id, jobType }),
    ),
    ({ data }) => isSetId(data?.id),
  ),
  updateJob: diary.repeatable.quietly.command(
    'updateJob',
    (id: Id, jobType: string, payload: Row) => ({
      id,
      payload,
      jobType,
    }),
  ),
  /** Moves or resizes a dispatched job of a series and all that follow it. */
  updateDispatchedRecurring: quietlyOnce.command(
    'jobMoveFollowing',
    (maintid: Id, dueDate: Id, moveAmount: Id, isResizeEvent: boolean) => ({
      maintid,
      dueDate,
      isResizeEvent: isResizeEvent ? '1' : '0',
      moveAmount,
    }),
  ),
  /** Turns one occurrence of a series into a job of its own. */
  createJobFromMaintenance: quietlyOnce.command(
    'createSingleMaintenanceJob',
    (id: Id, eventDate: Id, dueDate: Id, duration: Id) => ({ id, eventDate, dueDate, duration }),
  ),
};
