import { create, list } from '../../network/clientNote';
import { nothing } from '../nothing';
import type { ClientNoteAdapter } from '../types';

/** The server takes new notes only: it has no command that changes, deletes or reads one. */
export default {
  list,
  create,
  update: nothing,
  delete: nothing,
  read: nothing,
} satisfies ClientNoteAdapter;
