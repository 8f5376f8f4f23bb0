import { db } from './db';
import { file } from './file';
import { paths } from './helper/paths';
import { network } from './network';
import { resource } from './resource';
import { timestamp } from './timestamp';
import { upload } from './upload';

/** The services without a screen, as `quillaven.api`. */
export const api = { db, file, helper: { paths }, network, resource, timestamp, upload };

export type Api = typeof api;
