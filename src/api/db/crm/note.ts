import type { Id } from '../../../core/values';
import type { Parameter } from '../../../platform/database/types';
import { sessionProcedure } from '../operation';
import { tableNames } from './table-names';
import { writeRow } from './write-row';

export const note = {
  /** Replaces the whole note. Screens ask the server for notes; these are for what looks them up. */
  edit: sessionProcedure(
    (
      session,
      id: Id,
      clientID: Id,
      text: string,
      date: Parameter,
      createdBy: Parameter,
    ): Promise<void> => {
      const table = tableNames.note.for(session);
      return writeRow(table, { id, clientID, note: text, date, createdBy });
    },
  ),
};
