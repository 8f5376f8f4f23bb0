type Unit = () => Promise<object>;

/** For records that an environment keeps nothing of: every operation answers at once with nothing. */
const silent =
  (...operations: string[]): Unit =>
  async () =>
    Object.fromEntries(operations.map((operation) => [operation, async () => undefined]));

/**
 * The package's own adapters, by environment and record type. Each loads when a screen first asks
 * for it, so that a screen pays for what it uses.
 */
export const units: Record<string, Record<string, Unit | undefined> | undefined> = {
  app: {
    location: async () => new (await import('./app/location')).LocationBridge(),
    client: silent('create', 'read', 'update'),
    clientNote: silent('list', 'create', 'update', 'delete', 'read'),
    contact: silent('list', 'read', 'create', 'update', 'makePrimary', 'delete'),
    crmTemplate: silent('list', 'create', 'update', 'delete', 'read'),
    resource: silent('list', 'create', 'update', 'delete', 'read'),
    zone: silent('list', 'create', 'update', 'delete', 'read'),
    appSettings: silent('read', 'update'),
    authentication: silent('login', 'logout', 'read'),
    device: silent('toggleOffline', 'readVersion', 'readOffline'),
  },
  network: {
    group: async () => new (await import('./network/group')).NetworkGroupAdapter(),
    user: async () => new (await import('./network/user')).NetworkUserAdapter(),
    authentication: silent('login', 'logout', 'read'),
    device: silent('toggleOffline', 'readVersion', 'readOffline'),
  },
};
