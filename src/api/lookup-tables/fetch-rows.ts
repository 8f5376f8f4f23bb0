import { asyncLIB } from '../../core/task-runner';
import type { Row } from '../../platform/database/types';
import { DeviceFullError } from '../../platform/device-full';
import { dialogs } from '../../platform/dialogs';
import { currentSession, type Session } from '../../records/session';
import { log_error } from '../base/log-error';
import { promiseExecuteQuery } from '../db/connection';
import { syncCommands } from '../network/catalogue/sync';
import { waitForAnswer } from '../network/wait-for-answer';
import { bringTable, type RegisteredTable } from './bring-table';
import { type LookupQuery, lookupStatement } from './lookup-query';
import { wholeTable } from './partial-tables';
import { sqlAnalyze } from './sql-analyze';
import { tableOnDevice } from './table-name';

const LONGEST_STEP = 15 * 60_000;

/** Tables that somebody waits for, by their names on the device. */
const arriving = new Map<string, Promise<string>>();

/**
 * Queries a lookup table by the name that the company gave it. One that isn't on the device, or only
 * a part of it, is downloaded first; when it can't be had, the worker is told and the promise rejects with nothing.
 */
export async function fetchRows(name: string, query: LookupQuery): Promise<Row[]> {
  const session = currentSession();
  const table = tableOnDevice.for(session, name);
  const statement =
    (await arriving.get(table)) ??
    (await wholeTable.promise(table)) ??
    (await bring(session, name, table));
  const columns = Object.keys(sqlAnalyze(statement));
  const { sql, parameters } = lookupStatement(table, columns, query);
  return promiseExecuteQuery(sql, parameters);
}

function bring(session: Session, name: string, table: string): Promise<string> {
  const underWay = arriving.get(table);
  if (underWay) return underWay;
  const arrival = downloadTable(session, name, table).finally(() => arriving.delete(table));
  arriving.set(table, arrival);
  return arrival;
}

/** Gives the statement that made the table on the device. */
async function downloadTable(session: Session, name: string, table: string): Promise<string> {
  const ending = new AbortController();
  const wanted = AbortSignal.any([session.signal, ending.signal]);
  let isFull = false;
  try {
    await waitForAnswer(download(session, name, wanted), `Downloading table ${name}.`);
  } catch (failure) {
    ending.abort();
    log_error(failure);
    isFull = failure instanceof DeviceFullError;
  }
  const statement = await wholeTable.promise(table);
  if (statement) return statement;
  if (!isFull) void dialogs.alert(`Failed to download table ${name}.`);
  return Promise.reject();
}

async function download(session: Session, name: string, wanted: AbortSignal): Promise<void> {
  const { data } = await syncCommands.table.for(session, name);
  wanted.throwIfAborted();
  const runner = new asyncLIB();
  runner.timeout = LONGEST_STEP;
  await new Promise((resolve, reject) => {
    runner.cancel = reject;
    wanted.addEventListener('abort', () => runner.stop());
    bringTable(session, runner, data as object as RegisteredTable, 0).then(resolve, reject);
  });
}
