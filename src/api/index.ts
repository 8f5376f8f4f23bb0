import { db } from './db';
import { file } from './file';
import { paths } from './helper/paths';
import { network } from './network';
import { timestamp } from './timestamp';

/** The services without a screen, as `quillaven.api`. */
export const api = { db, file, helper: { paths }, network, timestamp };

export type Api = typeof api;
