/*
 * Offers the shared location functions as one adapter, with del as delete.
 */
import { create, del, list, read, update } from '../../network/location';
import type { LocationAdapter } from '../types';

export default { list, create, update, delete: del, read } satisfies LocationAdapter;
