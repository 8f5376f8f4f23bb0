import type { CompanyUser, Skip } from '../../api/network/catalogue/scheduler';
import type { UserFilter } from './protocol';

/** What the pieces of the diary share. `calendarPage` is the same object. */
export const diary = {
  /** The company's users by their ids. */
  users: {} as Record<string, CompanyUser>,
  /** Whose jobs are on show; the settings hold the same record. */
  userFilterSelected: {} as UserFilter,
  /** The occurrences of recurring jobs that don't take place. */
  maintenanceSkips: [] as Skip[],
  /** The job whose popup was opened last, as the server has it. */
  viewJobData: {} as Record<string, unknown>,
};
