import type { Id } from '../../core/values';
import { promiseExecuteQuery } from './connection';
import { fetchAgain } from './layout/schema';
import { operation, sessionProcedure } from './operation';
import { emptyRow, NO_ID, type ServerRecords, writeServerRecords } from './rows/server-records';

declare global {
  interface WindowEventMap {
    /** Workflow registers have come or changed: these are all that there are now. */
    'workflows.listLoaded': CustomEvent<{ id: Id; title: string }[]>;
  }
}

/** A workflow register with a tile of its own on the worker's main menu. */
interface Workflow {
  id: number;
  title: string;
  /** Class name of the tile's icon. */
  icon: string;
}

const defaults = emptyRow('compliance_list', { id: NO_ID, icon: 'gi gi-align_left' });

/** The workflow registers that the company shows to its workers. */
export const compliance = {
  /** The worker's own, by id. Registers that can't be read are none. */
  list: sessionProcedure(async ({ userID }): Promise<Record<string, Workflow>> => {
    const rows = await promiseExecuteQuery<Workflow>(
      'SELECT "id", "title", "icon" FROM "compliance_list" WHERE "userID" = ?',
      [userID],
    ).catch(() => []);
    return Object.fromEntries(rows.map((row) => [row.id, row]));
  }),

  /** Tells the main menu of them. */
  update: operation(async (tx, workflows: ServerRecords): Promise<ServerRecords> => {
    // A register has one row, which the next worker takes: whoever loses it has it sent again.
    await fetchAgain(tx, 'compliance_list');
    const written = await writeServerRecords(tx, 'compliance_list', defaults, workflows);
    if (written.length > 0) {
      const workers = [...new Set(written.map(({ userID }) => userID))];
      const detail = await tx.run<{ id: Id; title: string }>(
        `SELECT "id", "title" FROM "compliance_list"
         WHERE "userID" IN (${workers.map(() => '?')}) ORDER BY "id"`,
        workers,
      );
      window.dispatchEvent(new CustomEvent('workflows.listLoaded', { detail }));
    }
    return workflows;
  }),
};
