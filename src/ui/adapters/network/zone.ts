import { create, del, update } from '../../network/zone';
import { nothing } from '../nothing';
import type { ZoneAdapter } from '../types';

/** Zones come with their location: the server has no command that lists or reads them. */
export default {
  list: nothing,
  create,
  update,
  delete: del,
  read: nothing,
} satisfies ZoneAdapter;
