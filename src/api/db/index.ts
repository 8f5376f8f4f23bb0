/*
 * Gathers the stores of the database into one object, `db`. `Object.assign` writes them onto
 * `modules` itself and gives that same object back, so whatever is put on `modules` later can be
 * reached through `db` too.
 */
import { auth } from './auth';
import { compliance } from './compliance';
import { config } from './config';
import { init, promiseExecuteQuery } from './connection';
import { crm } from './crm';
import { transactionError } from './error-report';
import { form } from './form';
import { job } from './job';
import { jobType } from './job-type';
import { destroy } from './layout/destroy';
import { rebuild } from './layout/rebuild';
import { update } from './layout/update';
import { lead } from './lead';
import { modules, register } from './modules';
import { resourcesCategory } from './resources/categories';
import { resources } from './resources/resources';
import { session } from './session';
import { tableDescriptions } from './table-descriptions';
import { table } from './table-structure';
import { timestamp } from './timestamp';
import { user } from './user';

/**
 * These keys are the names by which callers reach the stores. One that `modules` already has is
 * replaced by the one here, and the type of `db` covers just these.
 */
const stores = {
  init,
  promiseExecuteQuery,
  register,
  transactionError,

  update,
  rebuild,
  destroy,

  auth,
  config,
  session,
  table,
  tables: tableDescriptions,
  user,
  timestamp,
  form,
  lead,
  job,
  jobType,
  compliance,
  crm,
  resources,
  resourcesCategory,
};

/** The device's database, as `quillaven.api.db`. Each store is a file of its own. */
export const db: typeof stores = Object.assign(modules, stores);
