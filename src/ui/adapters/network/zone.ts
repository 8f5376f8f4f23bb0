import { create, del, update } from '../../network/zone';
import type { ZoneAdapter } from '../types';

/** Zones come with their location: the server has no command that lists or reads them. */
export default {
  list: async () => undefined,
  create,
  update,
  delete: del,
  read: async () => undefined,
} satisfies ZoneAdapter;
