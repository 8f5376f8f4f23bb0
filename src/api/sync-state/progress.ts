import { type Area, newArea, percentageOf } from './area';

export type AreaName = 'form' | 'job' | 'resource' | 'database';

export const areas: Readonly<Record<AreaName, Area>> = {
  form: newArea(),
  job: newArea(),
  resource: newArea(),
  database: newArea(),
};

declare global {
  interface WindowEventMap {
    /** A synchronisation has come further, or a new one knows nothing yet. */
    'sync.progress': Event;
    /** There is nothing more to tell. */
    'sync.over': Event;
  }
}

const tellProgress = (): unknown => window.dispatchEvent(new Event('sync.progress'));

export const endProgress = (): unknown => window.dispatchEvent(new Event('sync.over'));

function change(name: AreaName, values: Partial<Area>): void {
  Object.assign(areas[name], values);
  tellProgress();
}

const setMax = (name: AreaName) => (count: number) => change(name, { max: count, checked: true });
const setSynced = (name: AreaName) => (count: number) => change(name, { synced: count });
const setTitle = (name: AreaName) => (text: string) => change(name, { title: text });

const setDatabaseTitle = setTitle('database');

/** How far a synchronisation is. The sync bar listens. */
export const syncProgress = {
  /** Nothing is known yet of what is about to come. */
  resetState(): void {
    for (const area of Object.values(areas)) Object.assign(area, newArea('Checking...'));
    tellProgress();
  },

  setMaxForms: setMax('form'),
  setMaxJobs: setMax('job'),
  setMaxResources: setMax('resource'),
  setMaxDatabases: setMax('database'),
  setSyncedForms: setSynced('form'),
  setSyncedJobs: setSynced('job'),
  setSyncedResources: setSynced('resource'),
  setSyncedDatabases: setSynced('database'),
  setFormTitle: setTitle('form'),
  setJobTitle: setTitle('job'),
  setResourceTitle: setTitle('resource'),
  setDatabaseTitle,
  /** The table that is being brought, and how much of it is there. */
  setSyncedDatabaseCurrent(done: number, total: number, table: string): void {
    setDatabaseTitle(`Syncing ${table} (${percentageOf({ max: total, synced: done })}%)`);
  },
};
