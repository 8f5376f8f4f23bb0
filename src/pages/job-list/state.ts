import { transactionError } from '../../api/db/error-report';
import { getList, type ListedForm } from '../../api/db/form/catalogue';
import { list as readJobs } from '../../api/db/job/listed-jobs';
import { type Id, isSetId, sameId } from '../../core/values';
import { myNS } from '../../namespace';
import { appFlags } from '../../records/permissions';
import { currentSession, type Session } from '../../records/session';
import { type JobRow, jobRow } from './rows';
import { countViews, type View } from './views';

/**
 * The worker's jobs as the lists of the app show them: that of this page, of a client and of the
 * diary. `joblistPage` is the same object.
 */
export const jobs = {
  /** In the order in which they are due, by "_" and the row's own id. */
  list: {} as Record<string, JobRow>,
  /** Leads from a job's id on the server to its key in `list`. */
  jobIDToList: {} as Record<string, string>,
  forms: {} as Record<string, ListedForm>,
  count: { all: 0, day: 0, week: 0, taxi: 0 } as Record<View, number>,
  currentTab: 'all' as View,
  currentFilter: 'active' as 'active' | 'completed',
};

/** All jobs as they were read last, for a time when they can't be read. */
let lastRead: { session: Session; list: Record<string, JobRow> } | undefined;

/** Reads the jobs of the device anew, with a client's id that client's alone. */
export async function readList(clientID: Id = 0): Promise<Record<string, JobRow>> {
  const session = currentSession();
  try {
    const [forms, rows] = await Promise.all([
      getList.for(session),
      readJobs.for(session, clientID),
    ]);
    jobs.forms = forms;
    const { PHONE_CALENDAR_EDIT_OWN, PHONE_CALENDAR_EDIT_ALL, PHONE_CALENDAR_DELETE } = myNS.flags;
    const rights = {
      canEdit: appFlags(PHONE_CALENDAR_EDIT_OWN) || appFlags(PHONE_CALENDAR_EDIT_ALL),
      canDelete: appFlags(PHONE_CALENDAR_DELETE),
    };
    const entries = Object.entries(rows).map(([key, job]) => [key, jobRow(job, rights)] as const);
    jobs.list = Object.fromEntries(entries);
    if (!isSetId(clientID)) lastRead = { session, list: jobs.list };
  } catch (error) {
    transactionError(error);
    jobs.list = lastKnown(clientID);
  }
  const rows = Object.entries(jobs.list);
  jobs.jobIDToList = Object.fromEntries(rows.map(([key, { jobID }]) => [jobID, key]));
  jobs.count = countViews(Object.values(jobs.list));
  return jobs.list;
}

function lastKnown(clientID: Id): Record<string, JobRow> {
  if (!lastRead || lastRead.session.signal.aborted) return {};
  const entries = Object.entries(lastRead.list);
  return Object.fromEntries(
    entries.filter(([, job]) => !isSetId(clientID) || sameId(job.crmid, clientID)),
  );
}

/** Every list is read anew when it is next shown. */
export function clearJobList(): void {
  Object.assign(jobs, { list: {}, forms: {} });
  document.getElementById('joblistPage_content')?.replaceChildren();
}
