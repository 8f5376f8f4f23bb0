import { promiseOrCallbacks } from '../base/callbacks';
import { fetchRows } from './fetch-rows';
import { sqlAnalyze } from './sql-analyze';
import { tableOnDevice } from './table-name';
import { update } from './update';

/** The lookup tables that the company has designed, as `quillaven.api.tables`. */
export const lookupTables = {
  __getName: tableOnDevice,
  update,
  fetch: promiseOrCallbacks(fetchRows),
  sqlAnalyze,
};
