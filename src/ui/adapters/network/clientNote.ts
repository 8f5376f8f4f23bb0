import { create, list } from '../../network/clientNote';
import type { ClientNoteAdapter } from '../types';

/** The server takes new notes only: it has no command that changes, deletes or reads one. */
export default {
  list,
  create,
  update: async () => undefined,
  delete: async () => undefined,
  read: async () => undefined,
} satisfies ClientNoteAdapter;
