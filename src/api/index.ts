/*
 * Gathers the service modules into one object without logic of its own; callers reach `paths`
 * under `helper` and `lookupTables` as `tables`, the others under their import names.
 */
import { asset } from './asset';
import { crm } from './crm';
import { db } from './db';
import { file } from './file/file';
import { paths } from './file-tree/paths';
import { form } from './form';
import { formsync } from './formsync';
import { job } from './job';
import { lookupTables } from './lookup-tables';
import { network } from './network';
import { resource } from './resource';
import { sync } from './sync';
import { timestamp } from './timestamp';
import { upload } from './upload/upload';

/** The services without a screen, as `quillaven.api`. */
export const api = {
  asset,
  db,
  crm,
  file,
  form,
  formsync,
  helper: { paths },
  job,
  network,
  resource,
  sync,
  tables: lookupTables,
  timestamp,
  upload,
};

/**
 * Taken from the object itself, so a service added, renamed or dropped above changes this type
 * too.
 */
export type Api = typeof api;
