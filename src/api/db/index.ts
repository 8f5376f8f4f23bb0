import { init, promiseExecuteQuery } from './connection';
import { transactionError } from './error-report';
import { modules, register } from './modules';

const stores = {
  init,
  promiseExecuteQuery,
  register,
  transactionError,
};

/** The device's database, as `quillaven.api.db`. Each store is a file of its own. */
export const db: typeof stores = Object.assign(modules, stores);
