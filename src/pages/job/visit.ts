/**
 * The open job and the worker's visit to it. There is one at a time; all pieces of the job screen
 * share this record, and `jobeditPage` is the same object.
 *
 * Opening a job (`open.ts`) writes every field anew. When the server sends the open job again, only
 * `job` changes: what the worker has begun goes on. Beside that, each field is written by the piece
 * under whose name it stands.
 */
import type { ListedForm } from '../../api/db/form/catalogue';
import type { SavedForm } from '../../api/db/form/saved';
import type { ListedJob } from '../../api/db/job/listed-jobs';
import type { JobTime } from '../../api/db/job/time';
import type { Point } from '../../api/network/geo';
import type { Id } from '../../core/values';

/** Form ids by form id. */
export type FormMap = Record<string, Id>;

/** A job as the screen shows it: dates and priority in words, the lists of forms read. */
export interface OpenJob
  extends Omit<
    ListedJob,
    'forms' | 'safetyForms' | 'webForms' | 'dueDate' | 'deliveryDate' | 'priority'
  > {
  forms: FormMap;
  safetyForms: FormMap;
  webForms: FormMap;
  /** 0 at no set time. */
  dueDate: Id;
  deliveryDate: Id;
  priority: Id;
}

/** What the worker did, from when to when, as the sums of the drive timer need it. */
export type Session = Pick<JobTime, 'type' | 'startTime' | 'endTime' | 'note'>;

const newVisit = () => ({
  job: null as OpenJob | null,
  /** The job's id on the server: for commands, sessions and saved forms. */
  jobID: 0 as Id,
  /** As the job's row had it; empty without one. */
  primaryContactPhone: '',
  /** Where the way back leads. */
  from: 'joblist' as 'joblist' | 'calendar',
  /** The job's forms on this device by their row's id, as they were when the job was opened. */
  savedList: {} as Record<string, SavedForm>,

  // forms/
  hasSafetyFirst: false,
  doneSafetyFirst: false,
  hasWebForms: false,

  // clock/
  /** The worker has begun the work and not ended it: the forms are on screen. */
  isWorking: false,
  driveSession: [] as Session[],
  /** When the session that runs now began, in unix seconds; 0 when none does. */
  startOnRouteTime: 0,
  /** The first and the latest position of this visit. */
  startLatLng: null as Point | null,
  currentLatLng: null as Point | null,
  /** Ends the trail of positions. */
  stopGeoCoords: true,

  // completion/
  /** From the start of the uploads until the job is closed or its completion has ended. */
  inCompleteJob: false,
});

export const visit = {
  ...newVisit(),
  /** What the worker may fill in, "_" and the form's id before each. It outlives the visit. */
  forms: {} as Record<string, ListedForm>,
};

export type Visit = ReturnType<typeof newVisit>;

/** Begins a visit: nothing of the one before is left. */
export function beginVisit(fields: Partial<Visit>): void {
  Object.assign(visit, newVisit(), fields);
}
