import { deviceName } from '../../../core/device-name';
import type { Id } from '../../../core/values';
import { myNS, quillaven } from '../../../namespace';
import { type Asks, family, type OnReply, type Row } from './command';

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

const { callback } = family('sync').quietly;
const withoutHeader = family('sync').sent({ preloader: false, header: false });

/** The store that can't tell what the device holds reports in its own way. */
type OnSyncFailure = (failure?: unknown) => void;

type DeviceIds = Record<string, Id>;

const formChanges = callback(
  'formV8',
  (time: Id, ids: DeviceIds): Asks<FormChanges> => ({ time, ids: JSON.stringify(ids) }),
);

const jobChanges = callback(
  'jobV9',
  (time: Id, ids: DeviceIds): Asks<Changes> => ({ time, ids: JSON.stringify(ids) }),
);

/** What goes down to the device and back. Times are the server's; 0 asks for everything. */
export const sync = {
  /** Takes the last synchronisation of every type by its name. */
  check: callback('checkV2', (times: Record<string, Id>): Asks<Check> => ({ ...times })),
  /** Tells which forms the device holds, so that the server can name those that are gone. */
  forms(time: Id, success?: OnReply<FormChanges>, error?: OnSyncFailure): void {
    quillaven.api.db.form.ids.query((ids) => formChanges(time, ids, success, error), error);
  },
  jobs(time: Id, success?: OnReply<Changes>, error?: OnSyncFailure): void {
    quillaven.api.db.job.ids.query((ids) => jobChanges(time, ids, success, error), error);
  },
  resources: callback('resourceV4', (time: Id): Asks<Changes> => ({ time })),
  resourceCategory: callback('resourceCategory', (time: Id): Asks<CategoryChanges> => ({ time })),
  jobType: callback('jobType', (time: Id): Asks<Changes> => ({ time })),
  leadStatus: withoutHeader.callback(
    'leadStatus',
    (time: Id): Asks<Changes & { pipelines?: Row }> => ({ time }),
  ),
  tables: callback('tables', (time: Id): Asks<Changes> => ({ time })),
  table: callback('table', (name: string): Asks<{ data: Row }> => ({ name })),
  tableCount: callback('tableCount', (id: string, time: Id): Asks<{ count: Id }> => ({ time, id })),
  /** Rows from `start` on, at most `end` of them, in groups. */
  tableContent: callback(
    'tableContentV2',
    (id: string, time: Id, start: number, end: number): Asks<{ content: unknown[] }> => ({
      time,
      id,
      start,
      end,
    }),
  ),
  getFormIcons: callback(
    'getFormIcons',
    (formID: Id): Asks<Record<string, { file: string }>> => ({ formID }),
  ),
  sendPushID: callback('pushID', () => ({ device: deviceName(), pushID: myNS.session.pushID })),
  sendTimeData: callback(
    'timeData',
    (data: Record<keyof TakenRows, object>): Asks<TakenRows> => ({
      payload: JSON.stringify(data),
    }),
  ),
};
