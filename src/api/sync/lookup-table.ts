import type { asyncLIB } from '../../core/task-runner';
import type { Id } from '../../core/values';
import { isOn } from '../../core/values';
import { tables as registry } from '../db/tables';
import { syncbar } from '../syncbar';
import { AwaitedTable } from '../tables/awaited-table';
import { type TableDescriptor, update } from '../tables/update';
import { reportFailure } from './failure';

interface Descriptor extends TableDescriptor {
  id: Id;
  title?: string;
  /** 9: the rows stay on the server. */
  type: Id;
}

const SERVER_ONLY = '9';

/** Registers a lookup table and brings what has changed in it since a time of the server's. */
export async function bringTable(runner: asyncLIB, record: object, time: number): Promise<void> {
  const descriptor = record as Descriptor;
  const { id, title, name, type, headers, deleted } = descriptor;
  if (isOn(deleted)) await registry.delete(id);
  else await registry.write({ id, title, name, type, schema: JSON.stringify(headers) });
  if (String(type) === SERVER_ONLY) return;

  await new Promise<void>((resolve, reject) => {
    update(runner, descriptor, time, resolve, reject, (table, done, total) =>
      syncbar.setSyncedDatabaseCurrent(done, total, table),
    );
  });
}

/** The same as a step of a list, also of one outside a synchronisation. */
export function process(
  time: number,
  runner: asyncLIB,
  list: string,
  _key: Id,
  descriptor: object,
): void {
  bringTable(runner, descriptor, time).then(
    () => runner.process(list),
    (failure) => {
      if (runner instanceof AwaitedTable) runner.giveUp();
      reportFailure(failure);
    },
  );
}
