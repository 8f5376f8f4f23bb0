/**
 * What the diary and the calendar in its frame ask of each other. Each calls the other's functions by
 * name: the calendar those of `window.parent.calendarPage`, the diary those of the frame's window.
 */
import type { Id } from '../../core/values';

export type EventType = 'job' | 'maintenance';

/** A job, or one occurrence of a recurring job, as the calendar shows it. */
export interface CalendarEvent {
  id: Id;
  eventType: EventType;
  start: Date;
  end: Date | null;
  title: string;
  color?: string;
  textColor?: string;

  /** Only of a job. */
  jobid?: Id;
  assignedTo?: Id;
  /** The job comes from a recurring one. */
  isMaintenance?: boolean;
  maintenanceID?: Id;

  /** Only of an occurrence: its recurring job, and whose work it is. */
  maintid?: Id;
  resourceIds?: Id[];
}

export type Answer = (events: CalendarEvent[]) => void;

/** User ids by themselves. 0 stands for jobs of nobody, -1 for those that anybody may take. */
export type UserFilter = Record<string, Id>;

/** A period that is on show. */
export interface ShownPeriod {
  start: Date;
  end: Date;
}

/** What the calendar asks of the diary. */
export interface Diary {
  iFrameInit(): void;
  returnDefaultView(): string;
  returnHiddenDays(): unknown[];
  returnSlotDuration(): string;
  isSelectable(): boolean;
  onFinishRender(view: ShownPeriod): void;
  onClickJob(event: CalendarEvent, tap: Event, view: ShownPeriod): void;
  onCreateJob(start: Date, seconds: number): void;
  network: {
    loadJobs(start: Date, end: Date, from: string, to: string, answer: Answer): void;
    loadMaintenanceJobs(
      calendar: unknown,
      start: Date,
      end: Date,
      from: number,
      to: number,
      answer: Answer,
    ): void;
    /** `moved` in seconds, later ones above 0. `undo` puts the event back, its times with it. */
    dropJob(event: CalendarEvent, moved: number, undo: () => void): void;
    resizeJob(event: CalendarEvent, moved: number, undo: () => void, isResize: boolean): void;
  };
}

/** What the diary asks of the calendar, on the frame's window. */
export interface CalendarWindow {
  refetchEvents(): void;
  addNewJobEvent(jobID: Id, job: unknown): void;
  updateSchedulerView(view: string): void;
  updateSchedulerInterval(slot: string): void;
  updateSchedulerHideDays(days: readonly number[]): void;
  changeDate(milliseconds: number): void;
  calendarDateNext(): void;
  calendarDatePrev(): void;
  passesMonthFilter(filter: UserFilter, assignedTo: Id, users: readonly Id[]): boolean;
}

/** A tap there picks the event for resizing. */
export const isOnResizeHandle = ({ target }: Event): boolean =>
  (target as Element | null)?.closest?.('.fc-event-resizer') != null;

/** Whether any of these users is among the chosen ones. */
export const passesMonthFilter: CalendarWindow['passesMonthFilter'] = (filter, assignedTo, users) =>
  [assignedTo, ...users].some((id) => Object.hasOwn(filter, id));
