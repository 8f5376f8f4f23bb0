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
import type { AccountsDocument } from '../../api/network/catalogue/accounts';
import type { Point } from '../../api/network/geo';
import { Latest } from '../../core/latest';
import { type Id, isSetId, sameId } from '../../core/values';
import { activePage, type Popup } from '../../page-kit';
import type { Marker, ServiceMap } from '../../platform/maps';

/** Form ids by form id. */
export type FormMap = Record<string, Id>;

/** The lists of a job's forms. The server leaves out those that have none. */
export type FormMaps = Partial<Record<'forms' | 'safetyForms' | 'webForms', FormMap>>;

/** A job as the screen shows it: dates and priority in words, the lists of forms read. */
export interface OpenJob
  extends Omit<
    ListedJob,
    'forms' | 'safetyForms' | 'webForms' | 'dueDate' | 'deliveryDate' | 'priority' | 'invoiceID'
  > {
  forms: FormMap;
  safetyForms: FormMap;
  webForms: FormMap;
  /** 0 at no set time. */
  dueDate: Id;
  deliveryDate: Id;
  priority: Id;
  /** Its quote or invoice; 0 or -1 for none. */
  invoiceID: Id;
}

/** Everything but "nothing" and "work" goes on in the timer popup. */
export type Activity = 'nothing' | 'drive' | 'driveBreak' | 'work' | 'workBreak';

/** What the worker did, from when to when, as the sums of the drive timer need it. */
export type TimeEntry = Pick<JobTime, 'type' | 'startTime' | 'endTime' | 'note'>;

const visits = new Latest();

const newVisit = () => ({
  /** Ends with the visit. */
  signal: visits.begin(),
  job: null as OpenJob | null,
  /** The job's id on the server: for commands, time entries and saved forms. */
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
  /** What the worker does here now; `clock/steps.ts` tells what may follow. */
  activity: 'nothing' as Activity,
  driveSession: [] as TimeEntry[],
  /** The `steadyTime` at which what the worker does now began; 0 when nothing is timed. */
  startOnRouteTime: 0,
  /** What the drive timer showed last, in seconds. */
  travelTime: 0,
  /** The first and the latest position of this visit. */
  startLatLng: null as Point | null,
  currentLatLng: null as Point | null,
  /** Ends the trail of positions. */
  stopGeoCoords: true,

  // map/
  /** The map is on the screen, under the job's address. */
  mapshown: false,
  /** Where the job is, once the map has found its address. */
  destination: { lat: '', lng: '' } as { lat: number | ''; lng: number | '' },
  gmap: null as ServiceMap | null,
  /** Stands on the map where the worker is. */
  currMarker: null as Marker | null,

  // invoice/
  /** The job's quote or invoice, once it has been read. */
  invoiceData: null as AccountsDocument | null,
  /** Why it couldn't be read, if it couldn't. */
  invoiceProblem: '',

  // completion/
  /** The job whose completion goes on, or has failed and not been given up; 0 without one. */
  completingJob: 0 as Id,
});

export const visit = {
  ...newVisit(),
  /** The open job is being completed: the next press on the button stops it. */
  get inCompleteJob(): boolean {
    return isSetId(visit.completingJob) && sameId(visit.completingJob, visit.jobID);
  },
  /** The worker has a break, from the drive or from the work. */
  get inPause(): boolean {
    return visit.activity === 'driveBreak' || visit.activity === 'workBreak';
  },
  /** What the worker may fill in, "_" and the form's id before each. It outlives the visit. */
  forms: {} as Record<string, ListedForm>,
  /** The positions that were found since the app began. */
  geoCoordCount: 0,
  /** The timer popup while it is open, and its tick. */
  startOnRouteModal: null as Popup | null,
  startOnRouteTimer: undefined as ReturnType<typeof setInterval> | undefined,
};

export type Visit = ReturnType<typeof newVisit>;

/** Begins a visit: nothing of the one before is left. */
export function beginVisit(fields: Partial<Visit>): void {
  Object.assign(visit, newVisit(), fields);
}

/** Whether the screen shows this job now. */
export const isOnScreen = (jobID: unknown): boolean =>
  activePage()?.name === 'jobedit' && sameId(visit.jobID, jobID);

/** A break is part of the work. */
export const isAtWork = (): boolean => visit.activity === 'work' || visit.activity === 'workBreak';
