import { deviceName } from '../../../core/device-name';
import type { Id } from '../../../core/values';
import { myNS } from '../../../namespace';
import { currentSession, forSession } from '../../../records/session';
import { ids as formsHere } from '../../db/form/catalogue';
import { ids as jobsHere } from '../../db/job/workers-jobs';
import type { SessionProcedure } from '../../db/operation';
import { type Asks, type Command, family, type OnReply, type Row } from './command';

interface Check {
  crm?: Row & { lastModified: Id };
  compliance?: Row[];
  complianceLastModified?: Id;
  leadCount?: Id;
}

/** What changed since the given time. The next synchronisation asks from `syncTime` on. */
interface Changes {
  /** A list, or records by id. */
  data: Row[] | Record<string, Row>;
  syncTime: Id;
}

interface FormChanges {
  forms: Row[] | Record<string, Row>;
  /** The forms that the worker may use, by id. */
  groups: Row;
  listData: Row[] | Record<string, Row>;
  syncTime: Id;
}

interface CategoryChanges {
  resource: Row[];
  resourceCat: Row[];
  syncTime: Id;
}

/** The ids of the rows that the server took. */
export interface TakenRows {
  history: Id[];
  geoHistory: Id[];
}

const { command } = family('sync').repeatable.quietly;
const withoutHeader = family('sync').sent({ once: false, preloader: false, header: false });

type DeviceIds = Record<string, Id>;

const formChanges = command(
  'formV8',
  (time: Id, ids: DeviceIds): Asks<FormChanges> => ({ time, ids: JSON.stringify(ids) }),
);

const jobChanges = command(
  'jobV9',
  (time: Id, ids: DeviceIds): Asks<Changes> => ({ time, ids: JSON.stringify(ids) }),
);

/** Tells which records the device holds, so that the server can name those that are gone. */
function tellingWhatIsHere<Reply>(
  here: SessionProcedure<[], DeviceIds>,
  changes: Command<[time: Id, ids: DeviceIds], Reply>,
) {
  const withCallbacks = (
    time: Id,
    success?: OnReply<Reply>,
    /** The store that can't tell what the device holds reports in its own way. */
    error?: (failure?: unknown) => void,
  ): void => {
    const { signal } = currentSession();
    here.query((ids) => {
      if (!signal.aborted) changes(time, ids, success, error);
    }, error);
  };
  const promise = forSession(
    async (session, time: Id): Promise<Reply> =>
      changes.for(session, time, await here.for(session)),
  );
  return Object.assign(withCallbacks, { promise, for: promise.for });
}

/** What goes down to the device and back. Times are the server's; 0 asks for everything. */
export const syncCommands = {
  /** Takes the last synchronisation of every type by its name. */
  check: command('checkV2', (times: Record<string, Id>): Asks<Check> => ({ ...times })),
  forms: tellingWhatIsHere(formsHere, formChanges),
  jobs: tellingWhatIsHere(jobsHere, jobChanges),
  resources: command('resourceV4', (time: Id): Asks<Changes> => ({ time })),
  resourceCategory: command('resourceCategory', (time: Id): Asks<CategoryChanges> => ({ time })),
  jobType: command('jobType', (time: Id): Asks<Changes> => ({ time })),
  leadStatus: withoutHeader.command(
    'leadStatus',
    (time: Id): Asks<Changes & { pipelines?: Row }> => ({ time }),
  ),
  tables: command('tables', (time: Id): Asks<Changes> => ({ time })),
  table: command('table', (name: string): Asks<{ data: Row }> => ({ name })),
  tableCount: command('tableCount', (id: string, time: Id): Asks<{ count: Id }> => ({ time, id })),
  /** Rows from `start` on, at most `end` of them, in groups. */
  tableContent: command(
    'tableContentV2',
    (id: string, time: Id, start: number, end: number): Asks<{ content: unknown[] }> => ({
      time,
      id,
      start,
      end,
    }),
  ),
  getFormIcons: command(
    'getFormIcons',
    (formID: Id): Asks<Record<string, { file: string }>> => ({ formID }),
  ),
  sendPushID: command('pushID', () => ({ device: deviceName(), pushID: myNS.session.pushID })),
  sendTimeData: command(
    'timeData',
    (data: Record<keyof TakenRows, object>): Asks<TakenRows> => ({
      payload: JSON.stringify(data),
    }),
  ),
};
