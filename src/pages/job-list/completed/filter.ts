import type { CompanyUser } from '../../../api/network/catalogue/scheduler';
import type { Id } from '../../../core/values';

/**
 * Which of the completed jobs are listed. It outlives the page; the server gets it as it is. The card
 * of a client asks for the client's own with nothing but a `clientID`.
 */
export const filter = {
  /** The answers of the filter's form by their names. */
  filterData: {} as Record<string, unknown>,
  /** The users whose jobs are asked for; none stands for all. */
  searchAssignedTo: [] as Id[],
  /** The company's users by their ids, once they were needed. */
  userCache: null as Record<string, CompanyUser> | null,

  clearFilters(): void {
    Object.assign(filter, { filterData: {}, searchAssignedTo: [], userCache: null });
  },
};
