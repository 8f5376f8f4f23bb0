import { isOn } from '../../core/values';
import { quillaven, quillavenState } from '../../namespace';
import type { Row } from '../../platform/database/types';
import { dialogs } from '../../platform/dialogs';
import { preloader } from '../../shell/page-kit';
import { promiseExecuteQuery } from '../db/connection';
import { table as stored } from '../db/table';
import { sync } from '../network/catalogue/sync';
import { AwaitedTable } from './awaited-table';
import { type LookupQuery, lookupStatement } from './lookup-query';
import { sqlAnalyze } from './sql-analyze';
import { tableOnDevice } from './table-name';

/** Tables that somebody waits for, by their names on the device. */
const arriving = new Map<string, Promise<string>>();

/**
 * Queries a lookup table by the name that the company gave it. One that isn't on the device is
 * downloaded first; when it can't be had, the worker is told and the promise rejects with nothing.
 */
export async function fetchRows(name: string, query: LookupQuery): Promise<Row[]> {
  const table = tableOnDevice(name);
  const statement =
    (await arriving.get(table)) ??
    (await stored.exists.promise(table)) ??
    (await bring(name, table));
  const columns = Object.keys(sqlAnalyze(statement));
  const { sql, parameters } = lookupStatement(table, columns, query);
  return promiseExecuteQuery(sql, parameters);
}

function bring(name: string, table: string): Promise<string> {
  const underWay = arriving.get(table);
  if (underWay) return underWay;
  const arrival = downloadTable(name, table).finally(() => arriving.delete(table));
  arriving.set(table, arrival);
  return arrival;
}

/** Gives the statement that made the table on the device. */
async function downloadTable(name: string, table: string): Promise<string> {
  const endPreloader = preloader.show(`Downloading table ${name}.`);
  try {
    // Off line nobody would answer.
    const isInPart = !isOn(quillavenState.offlineMode) && !(await download(name));
    // The next query would take it for the whole, unless a synchronisation is about to complete it.
    if (isInPart && !quillaven.api.sync?.inSync) await stored.drop.promise(table);
  } finally {
    endPreloader();
  }
  const statement = await stored.exists.promise(table);
  if (statement) return statement;
  void dialogs.alert(`Failed to download table ${name}.`);
  return Promise.reject();
}

/** Registers the table and brings its rows as a synchronisation does. Tells whether all of it came. */
function download(name: string): Promise<boolean> {
  return new Promise((resolve) => {
    const runner = new AwaitedTable();
    runner.setStack('table', [name]);
    runner.process(
      'table',
      (_runner, list, key) => {
        sync.table(
          name,
          ({ data }) => quillaven.api.sync?.tables.process(0, runner, list, key, data),
          () => runner.process(list),
        );
      },
      () => resolve(true),
      () => resolve(false),
    );
  });
}
