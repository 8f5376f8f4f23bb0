/*
 * Offers the shared client functions unchanged, checked against the ClientAdapter type.
 */
import { create, read, update } from '../../network/client';
import type { ClientAdapter } from '../types';

export default { create, read, update } satisfies ClientAdapter;
