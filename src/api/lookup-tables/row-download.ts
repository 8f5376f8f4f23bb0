import { type asyncLIB, walkOn } from '../../core/task-runner';
import { myNS } from '../../namespace';
import type { Session } from '../../records/session';
import { log_error } from '../base/log-error';
import { promiseExecuteQuery, transaction } from '../db/connection';
import { withReport } from '../db/error-report';
import { storedColumns } from '../db/layout/table-layout';
import { quoteIdentifier } from '../db/rows/quote-identifier';
import {
  copyServerRecords,
  type ServerRecord,
  type ServerRecords,
} from '../db/rows/server-records';
import { failureText } from '../network/catalogue/notices';
import { syncCommands } from '../network/catalogue/sync';
import { HALF_AN_ANSWER, isOfLine } from '../network/errors';

const DEFAULT_PAGE_SIZE = 2000;
const FAILURES_ALLOWED = 4;

export type OnRows = (done: number, total: number) => void;

/**
 * Brings the rows that have changed since a time of the server's, page by page. When the server
 * refuses, the worker has been told.
 */
export async function downloadRows(
  session: Session,
  runner: asyncLIB,
  table: string,
  since: number,
  truncated: number,
  onRows?: OnRows,
): Promise<void> {
  const total = await changedRows(session, runner, table, since);
  if (truncated > since) await removeOlderRows(table, truncated);

  const size = pageSize();
  const starts = Array.from({ length: Math.ceil(total / size) }, (_none, page) => page * size);
  let done = 0;
  let failures = 0;

  async function page(start: number): Promise<ServerRecord[]> {
    for (;;) {
      try {
        return await requestPage(session, table, since, start, size);
      } catch (failure) {
        if (runner.cancelled) return [];
        failures += 1;
        if (failures >= FAILURES_ALLOWED) throw failure;
      }
    }
  }

  let ahead: Promise<ServerRecord[]> | undefined;
  await walkOn(runner, 'tableEntry', starts, async (start) => {
    const rows = await (ahead ?? page(start)).catch((failure) => {
      throw tellWorker(failure);
    });
    if (runner.cancelled) return;
    const next = start + size;
    // The server is busy with one page while the device stores the one before. The next step takes it.
    ahead = next < total ? page(next) : undefined;
    ahead?.catch(() => {});
    await withReport(storeRows(table, rows));
    done = Math.min(done + rows.length, total);
    onRows?.(done, total);
  });
}

function pageSize(): number {
  const chosen = Number(myNS.settings.databaseSync);
  return chosen > 0 ? chosen : DEFAULT_PAGE_SIZE;
}

async function changedRows(
  session: Session,
  runner: asyncLIB,
  table: string,
  since: number,
): Promise<number> {
  try {
    const { count } = await syncCommands.tableCount.for(session, table, since);
    if (count === undefined) throw HALF_AN_ANSWER;
    return Number(count);
  } catch (failure) {
    // A cancelled runner ends with its next step.
    if (runner.cancelled) return 0;
    throw tellWorker(failure);
  }
}

/** The rows of a page come in groups; both are lists, or records by any key. */
async function requestPage(
  session: Session,
  table: string,
  since: number,
  start: number,
  size: number,
): Promise<ServerRecord[]> {
  const { content } = await syncCommands.tableContent.for(session, table, since, start, size);
  // The server has counted rows there.
  if (!content) throw HALF_AN_ANSWER;
  const groups = Object.values(content) as ServerRecords[];
  return groups.flatMap((group) => Object.values(group));
}

/** Stores a page at one go. Values for which the table has no column are left out. */
export function storeRows(table: string, rows: readonly ServerRecord[]): Promise<void> {
  return transaction(async (tx) =>
    copyServerRecords(tx, table, await storedColumns(tx, table), rows),
  );
}

/** Removes what the company has cleared out. When that fails, the table only holds more than it should. */
async function removeOlderRows(table: string, time: number): Promise<void> {
  const statement = `DELETE FROM ${quoteIdentifier(table)} WHERE "dateModified" < ?`;
  await promiseExecuteQuery(statement, [time]).catch(log_error);
}

/** Tells why the server doesn't send the rows. Of a broken line nobody hears: the rest comes when there is one again. */
function tellWorker(failure: unknown): unknown {
  if (failure === HALF_AN_ANSWER) log_error(failure);
  if (isOfLine(failure)) return failure;
  const text = failureText(failure);
  window.alert(text);
  return new Error(text);
}
