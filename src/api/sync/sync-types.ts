import type { Id } from '../../core/values';
import type { Session } from '../../records/session';
import { downloader } from '../background/downloader';
import { form } from '../db/form';
import { jobType } from '../db/job-type';
import { lead } from '../db/lead';
import { resourcesCategory } from '../db/resources/categories';
import { resources } from '../db/resources/resources';
import { isRemoved, type ServerRecord, type ServerRecords } from '../db/rows/server-records';
import type { SyncKey } from '../db/timestamp';
import { storeJobs } from '../job/store-job';
import { bringTable, type RegisteredTable } from '../lookup-tables/bring-table';
import { syncCommands } from '../network/catalogue/sync';
import { syncProgress } from '../sync-state/progress';
import { type EventCode, eventTypes } from './event-types';
import { showJobs } from './jobs';
import type { SyncRun } from './run';

declare global {
  interface WindowEventMap {
    /** Forms have come, changed or gone. */
    'forms.changed': Event;
    /** The same for documents, their categories and their files. */
    'resources.changed': Event;
    'jobs.changed': Event;
    'jobTypes.changed': Event;
    /** Tables of the company have been brought, its clients and their contacts among them. */
    'tables.changed': Event;
    /** Of the company's pipelines. */
    'stages.changed': Event;
  }
}

type Pipelines = Parameters<typeof lead.pipeline.update.promise>[0];

/** What the replies hold, each some of it. Lists may be records by id, and null where nothing is new. */
export interface Reply {
  syncTime: Id;
  data?: ServerRecords | null;
  forms?: ServerRecords | null;
  groups?: object | null;
  listData?: ServerRecords | null;
  pipelines?: object | null;
  resource?: ServerRecords | null;
  resourceCat?: ServerRecords | null;
}

/** Some records of a list, to be stored at one go. */
interface Portion {
  records: readonly ServerRecord[];
  /** Tells listeners and the bar of each record. */
  tell(): void;
  run: SyncRun;
  /** From when on the server was asked for changes. */
  time: number;
  /** When it was, by `performance.now()`. */
  asked: number;
  /** Has the next run ask for all of it once more. */
  askAgain(): void;
  /** Takes the failure of a record whose data can't be stored, or has not come; the type is asked for anew next time. */
  goOnWithout(failure: unknown): void;
}

/** In what the kinds of data differ that a synchronisation brings. */
export interface SyncType {
  /** The command that gives what has changed since a time of the server's. */
  ask: { for(session: Session, time: number): Promise<Reply> };
  /** When the next type is asked for; unless it's at once, half a second later. */
  next: 'at once' | 'after asking' | 'after the reply';
  start?: EventCode;
  progress?: EventCode;
  bar?: {
    setMax(count: number): void;
    setSynced(count: number): void;
    setTitle(text: string): void;
    /** Which field of a record says what is being brought. */
    name?: 'title' | 'name';
  };
  /** Stores what the reply holds beside its list. */
  storeRest?(reply: Reply, session: Session): Promise<unknown>;
  list?(reply: Reply): ServerRecords | null | undefined;
  /** Its records may be large, or bring large data along. */
  isLarge?: true;
  store?(portion: Portion): Promise<unknown>;
  /** A broken run resumes behind the last record that was stored. */
  resumes?: true;
  /** The run may finish though a record couldn't be stored. */
  isDispensable?: true;
  /** Follows once all of it is stored. */
  done?(): void;
}

/** In the order in which a whole synchronisation asks for them. */
export const syncTypes = {
  forms: {
    ask: syncCommands.forms,
    next: 'after asking',
    start: eventTypes.FORM_DOWNLOAD_START,
    progress: eventTypes.FORM_DOWNLOAD_PROGRESS,
    bar: {
      setMax: syncProgress.setMaxForms,
      setSynced: syncProgress.setSyncedForms,
      setTitle: syncProgress.setFormTitle,
      name: 'title',
    },
    storeRest: ({ groups, listData }, session) =>
      Promise.all([
        groups && form.access.update.for(session, groups),
        listData && form.list.update(listData),
      ]),
    list: ({ forms }) => forms,
    async store({ records, tell, run }) {
      tell();
      await form.update.all(run.session, records);
      records.forEach(queueForm);
      window.dispatchEvent(new Event('forms.changed'));
    },
    resumes: true,
    isDispensable: true,
  },
  jobs: {
    ask: syncCommands.jobs,
    next: 'after the reply',
    start: eventTypes.JOB_DOWNLOAD_START,
    progress: eventTypes.JOB_DOWNLOAD_PROGRESS,
    bar: {
      setMax: syncProgress.setMaxJobs,
      setSynced: syncProgress.setSyncedJobs,
      setTitle: syncProgress.setJobTitle,
      name: 'title',
    },
    list: ({ data }) => data,
    async store({ records, tell, run, asked, askAgain }) {
      if (!(await storeJobs(run.session, records, asked))) askAgain();
      window.dispatchEvent(new Event('jobs.changed'));
      tell();
    },
    resumes: true,
    done: showJobs,
  },
  resources: {
    ask: syncCommands.resources,
    next: 'after asking',
    start: eventTypes.RESOURCE_DOWNLOAD_START,
    progress: eventTypes.RESOURCE_DOWNLOAD_PROGRESS,
    bar: {
      setMax: syncProgress.setMaxResources,
      setSynced: syncProgress.setSyncedResources,
      setTitle: syncProgress.setResourceTitle,
      name: 'name',
    },
    list: ({ data }) => data,
    isLarge: true,
    async store({ records, tell, run }) {
      tell();
      await resources.update.all(run.session, records);
      records.forEach(queueDocument);
      window.dispatchEvent(new Event('resources.changed'));
    },
  },
  tables: {
    ask: syncCommands.tables,
    next: 'at once',
    start: eventTypes.TABLE_DOWNLOAD_START,
    bar: {
      setMax: syncProgress.setMaxDatabases,
      setSynced: syncProgress.setSyncedDatabases,
      setTitle: syncProgress.setDatabaseTitle,
    },
    list: ({ data }) => data,
    isLarge: true,
    async store({ records, tell, run, time, goOnWithout }) {
      for (const table of records as object[] as RegisteredTable[]) {
        await bringTable(run.session, run, table, time).catch(goOnWithout);
      }
      window.dispatchEvent(new Event('tables.changed'));
      // Told sooner, the last table would count as done while its rows are still on their way.
      tell();
    },
  },
  jobType: {
    ask: syncCommands.jobType,
    next: 'after asking',
    list: ({ data }) => data,
    async store({ records, run }) {
      await jobType.update.all(run.session, records);
      window.dispatchEvent(new Event('jobTypes.changed'));
    },
  },
  leadStatus: {
    ask: syncCommands.leadStatus,
    next: 'after the reply',
    storeRest: ({ pipelines }, session) =>
      lead.pipeline.update.for(session, (pipelines ?? []) as Pipelines),
    list: ({ data }) => data,
    async store({ records, run }) {
      await lead.update.all(run.session, records);
      window.dispatchEvent(new Event('stages.changed'));
    },
  },
  resource_cat: {
    ask: syncCommands.resourceCategory,
    next: 'after asking',
    async storeRest({ resource, resourceCat }) {
      await resourcesCategory.update.promise({
        resource: resource ?? [],
        resourceCat: resourceCat ?? [],
      });
      window.dispatchEvent(new Event('resources.changed'));
    },
  },
} satisfies Partial<Record<SyncKey, SyncType>>;

export type TypeName = keyof typeof syncTypes;

function queueForm({ id, icons, title, deleted }: ServerRecord): void {
  if (isRemoved(deleted)) return;
  void downloader.form(id as Id, icons as undefined, String(title));
}

/** The others are fetched when somebody opens them. */
function queueDocument({ id, name, deleted, required }: ServerRecord): void {
  if (isRemoved(deleted || 0) || String(required) === '0') return;
  downloader.resource(id as Id, String(name));
}
