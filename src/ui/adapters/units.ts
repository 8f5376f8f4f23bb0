import { nothing } from './nothing';

type Unit = () => Promise<object>;

/** A copy, so that what a screen does to its adapter stays with that screen. */
const own =
  (load: () => Promise<{ default: object }>): Unit =>
  async () => ({ ...(await load()).default });

/** For records that an environment keeps nothing of: every operation answers at once with nothing. */
const silent =
  (...operations: string[]): Unit =>
  async () =>
    Object.fromEntries(operations.map((operation) => [operation, nothing]));

/** Neither the app nor a test keeps these. */
const elsewhere = {
  client: silent('create', 'read', 'update'),
  clientNote: silent('list', 'create', 'update', 'delete', 'read'),
  contact: silent('list', 'read', 'create', 'update', 'makePrimary', 'delete'),
  crmTemplate: silent('list', 'create', 'update', 'delete', 'read'),
  resource: silent('list', 'create', 'update', 'delete', 'read'),
};

/**
 * The package's own adapters, by environment and record type. Each loads when a screen first asks
 * for it, so that a screen pays for what it uses.
 */
export const units: Record<string, Record<string, Unit | undefined> | undefined> = {
  app: {
    location: own(() => import('./app/location')),
    ...elsewhere,
    zone: silent('list', 'create', 'update', 'delete', 'read'),
    appSettings: silent('read', 'update'),
    authentication: silent('login', 'logout', 'read'),
    device: silent('toggleOffline', 'readVersion', 'readOffline'),
  },
  network: {
    accounts: own(() => import('./network/accounts')),
    client: own(() => import('./network/client')),
    clientNote: own(() => import('./network/clientNote')),
    clientPortalAccess: own(() => import('./network/clientPortalAccess')),
    contact: own(() => import('./network/contact')),
    crmTemplate: own(() => import('./network/crmTemplate')),
    group: own(() => import('./network/group')),
    history: own(() => import('./network/history')),
    invoice: own(() => import('./network/invoice')),
    invoices: own(() => import('./network/invoices')),
    job: own(() => import('./network/job')),
    leads: own(() => import('./network/leads')),
    location: own(() => import('./network/location')),
    marlo: own(() => import('./network/marlo')),
    pipeline: own(() => import('./network/pipeline')),
    reminder: own(() => import('./network/reminder')),
    resource: own(() => import('./network/resource')),
    submittedForm: own(() => import('./network/submittedForm')),
    tasks: own(() => import('./network/tasks')),
    user: own(() => import('./network/user')),
    zone: own(() => import('./network/zone')),
    authentication: silent('login', 'logout', 'read'),
    device: silent('toggleOffline', 'readVersion', 'readOffline'),
  },
  // Sample records, for tests and previews: they don't go into the shipped app.
  test: import.meta.env.DEV
    ? {
        accounts: own(() => import('./test/accounts')),
        appSettings: own(() => import('./test/appSettings')),
        authentication: own(() => import('./test/authentication')),
        device: own(() => import('./test/device')),
        invoice: own(() => import('./test/invoice')),
        location: own(() => import('./test/location')),
        zone: own(() => import('./test/zone')),
        ...elsewhere,
      }
    : undefined,
};
