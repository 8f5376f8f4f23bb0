import { date, dateNoTz } from '../../../core/dates';
import { returnTimezone } from '../../../core/time-zone';
import { unixTime } from '../../../core/unix-time';
import type { Id } from '../../../core/values';
import { forSession, type Session } from '../../../records/session';
import { callBack } from '../../base/callbacks';
import { promiseExecuteQuery, transaction } from '../connection';
import { transactionError, withReport } from '../error-report';
import { columnNames, type StoredRow } from '../layout/tables';
import { operation, procedure, sessionProcedure } from '../operation';
import { type ColumnValues, deleteByIds, insertRow, updateColumns } from '../rows/change-rows';
import { keyById } from '../rows/key-by-id';
import { quoteIdentifier } from '../rows/quote-identifier';

/** The `status` of a form that has been uploaded with its job. */
export const SUBMITTED = 2;

/** A form that a worker has begun or opened on this device. Its answers lie in its store folder. */
export interface SavedForm extends Omit<StoredRow<'user_form'>, 'data'> {
  /** Milliseconds, as text: when it was begun, and the name of its store folder. */
  timestamp: string;
  /** When it was last opened, in unix seconds. */
  startTime: number;
  /** 0 outside a job. */
  jobID: number;
  data: string | null;
  /** 0 in progress, 1 completed within its job, 2 uploaded with its job. */
  status: number;
  /** The id that the server gave it; 0 before. */
  syncSFID: number;
  /** SHA-256 of the answers as last saved. */
  contentHash: string;
  /** 1 while the server hasn't got the latest save. */
  offlineSave: number;
  /** Unix seconds on the server's clock. */
  saveDate: number;
  /** 1 once the worker has asked for it to be submitted. */
  toSubmit: number;
}

/** The mirror file begins with these. */
const firstColumns =
  `id formID title timestamp description location dateCreated timeCreated latitude
  longitude startTime timezone userID jobID version data status`.split(/\s+/);
const columns = [...new Set([...firstColumns, ...columnNames('user_form')])];

/** Rows as last read, by id. Whatever changes a row drops it here. */
const cache = new Map<string, SavedForm>();

/** The row is the caller's own to change. */
async function read(id: Id): Promise<SavedForm | undefined> {
  const cached = cache.get(String(id));
  if (cached) return { ...cached };
  const [row] = await promiseExecuteQuery<SavedForm>('SELECT * FROM "user_form" WHERE "id" = ?', [
    id,
  ]);
  if (row) cache.set(String(id), { ...row });
  return row;
}

interface NewSavedForm {
  insertID: number;
  timestamp: string;
  formID: Id;
  version: Id;
  jobID: Id;
}

interface BegunForm {
  /** Left out, the row gets the next free one. */
  id?: Id | null;
  formID: Id;
  version: Id;
  jobID: Id;
  title?: string;
  description?: string;
  timestamp?: string;
  /** Of a form that the server has already. */
  syncSFID?: Id;
}

function begin({ userID }: Session, form: BegunForm): Promise<NewSavedForm> {
  const { id, formID, version, jobID, title = '', description = '' } = form;
  const { timestamp = String(Date.now()), syncSFID = 0 } = form;
  const row = {
    id,
    userID,
    formID,
    timestamp,
    title,
    description,
    longitude: '',
    latitude: '',
    location: '',
    dateCreated: date('dS M Y'),
    // biome-ignore lint/plugin: the server reckons it with the phone's zone beside it; people read `timestamp`.
    timeCreated: dateNoTz('h:i a'),
    version,
    jobID,
    syncSFID,
    status: 0,
    timezone: returnTimezone(),
    startTime: unixTime(),
  };
  return transaction(async (tx) => {
    const insertID = await insertRow(tx, 'user_form', row);
    cache.delete(String(insertID));
    return { insertID, timestamp, formID, version, jobID };
  });
}

const beginNow = forSession(begin);

const beginWith = (
  id: Id | null | undefined,
  formID: Id,
  version: Id,
  jobID: Id,
  ...[title, description, timestamp]: [title?: string, description?: string, timestamp?: string]
): Promise<NewSavedForm> => beginNow({ id, formID, version, jobID, title, description, timestamp });

const remove = operation(async (tx, id: Id): Promise<void> => {
  await deleteByIds(tx, 'user_form', [id]);
  cache.delete(String(id));
});

const notSubmitted = (names: string[]): string =>
  `SELECT ${names.map(quoteIdentifier).join(', ')} FROM "user_form" WHERE "status" <> 2`;
const newestFirst = 'ORDER BY CAST("timestamp" AS INTEGER) DESC';

export const saved = {
  /** Gives a form that somebody begins its row. */
  begin: beginNow,

  /** The same with each value as an argument of its own. */
  new: {
    promise: beginWith,
    /** The texts follow the callbacks. */
    query(
      id: Id | null | undefined,
      formID: Id,
      version: Id,
      jobID: Id,
      success?: (id: number, timestamp: string, formID: Id, version: Id, jobID: Id) => void,
      failure: (error: unknown) => void = transactionError,
      ...texts: [title?: string, description?: string, timestamp?: string]
    ): void {
      void callBack(
        beginWith(id, formID, version, jobID, ...texts),
        ({ insertID, timestamp }) => success?.(insertID, timestamp, formID, version, jobID),
        failure,
      );
    },
  },

  /** Sets single columns. A failure is shown to the worker, whoever else hears of it. */
  update: procedure(
    (id: Id, changes: ColumnValues): Promise<void> =>
      withReport(
        transaction(async (tx) => {
          await updateColumns(tx, 'user_form', changes, { id });
          cache.delete(String(id));
        }),
      ),
  ),

  /** The same for a row whose answers haven't been saved again since they had that digest. */
  updateUnchanged: operation(
    async (tx, id: Id, contentHash: string, changes: ColumnValues): Promise<void> => {
      await updateColumns(tx, 'user_form', changes, { id, contentHash });
      cache.delete(String(id));
    },
  ),

  delete: {
    promise: remove.promise,
    /** `done` is called after a failure too: what follows doesn't depend on the row. */
    query(id: Id, done?: (error?: unknown) => void): void {
      void callBack(remove.promise(id), () => done?.(), done ?? transactionError);
    },
  },

  /** Takes all forms of a job away, for when the job is closed. Their store folders stay. */
  deleteOfJob: operation(async (tx, jobID: Id): Promise<void> => {
    await tx.run('DELETE FROM "user_form" WHERE "jobID" = ?', [jobID]);
    cache.clear();
  }),

  get: {
    /** Rejects with false when there is no such row. */
    promise: async (id: Id): Promise<SavedForm> => (await read(id)) ?? Promise.reject(false),
    query(id: Id, success: (row: SavedForm) => void, failure: (error: unknown) => void): void {
      void callBack(
        read(id),
        (row) => (row ? success(row) : failure({ error: 1, msg: 'Could not find form.' })),
        failure,
      );
    },
  },

  /** The worker's own forms that aren't submitted yet. */
  list: {
    ...sessionProcedure(
      async ({ userID }): Promise<Record<string, SavedForm>> =>
        keyById(
          await promiseExecuteQuery<SavedForm>(
            `${notSubmitted(columns)} AND "userID" = ? ${newestFirst}`,
            [userID],
          ),
        ),
    ),

    /** The next form to be submitted but for some, by turns from the one after `last`; without any, the id 0. */
    toSubmit: forSession(
      async (
        { userID },
        last: Id = 0,
        except: readonly Id[] = [],
      ): Promise<{ id: number; toSubmit?: number }> => {
        const [next] = await promiseExecuteQuery<SavedForm>(
          `SELECT "id", "toSubmit" FROM "user_form" WHERE "userID" = ? AND "toSubmit" = 1
         AND "id" NOT IN (SELECT "value" FROM json_each(?)) ORDER BY "id" <= ?, "id" LIMIT 1`,
          [userID, JSON.stringify(except), last],
        );
        return next ?? { id: 0 };
      },
    ),
  },

  /** The same of everyone who uses this device. */
  listAll: procedure(
    (): Promise<Omit<SavedForm, 'timezone' | 'status'>[]> =>
      promiseExecuteQuery(
        `${notSubmitted(columns.filter((name) => name !== 'timezone' && name !== 'status'))}
         ${newestFirst}`,
      ),
  ),

  /** All forms of a job, whoever filled them, by id. */
  jobLoad: procedure(async (jobID: Id): Promise<Record<string, SavedForm>> => {
    const rows = await promiseExecuteQuery<SavedForm>(
      'SELECT * FROM "user_form" WHERE "jobID" = ?',
      [jobID],
    );
    return Object.fromEntries(rows.map((row) => [row.id, row]));
  }),
};
