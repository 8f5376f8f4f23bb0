import type { Id } from '../../../core/values';

/** A recurring job as the server sends it. Moments are unix seconds; numbers may come as text. */
export interface RecurringJob {
  id: Id;
  title: string;
  billingName: string;
  location: string;
  startDate: Id;
  /** None takes place before it. */
  nextDate: Id;
  /** "0" to "8", as the job editor keeps it. */
  intervalType: Id;
  intervalAmount: Id;
  duration: Id;
  /** 0 after a number of jobs, otherwise on a date. */
  endType: Id;
  /** The number of jobs, 0 for no end; of one that ends on a date, when it is over. */
  endAmount: Id;
  endDate?: Id;
  /** The weekdays on which it doesn't take place, "Mon" to "Sun" by themselves. */
  skip?: object | string;
  /** 1 to 4 for the first to the fourth such weekday of the month, 5 for the last. */
  repeatType?: Id;
  /** 0 for Monday to 6 for Sunday. */
  repeatTypeDayOfWeek?: Id;
  assignedTo: Id;
  /** User ids by themselves, beside the "groups" that they were chosen from. */
  massDispatchList?: unknown;
}
