/*
 * Describes a table of rows as a repeating field type, drawn by tFormRow. Clicks come in through
 * the actions with the node that was pressed, while code without a node adds a row by id and
 * repeat index through `repeats`.
 */
import { containerOf } from '../../instances/containers';
import tFormRow from '../../page/tFormRow.hbs';
import { fieldType } from '../field-type';
import { repeatingType } from '../repeating';
import { addRow, remove, repeat } from './actions';
import { lineUpTables } from './line-up';
import { formRowEntry, formRowHeaders } from './rows';

const records = 'activeElement';

export const formRow = fieldType({
  type: 'formRow',
  ...repeatingType(tFormRow),
  repeats: {
    bodyClass: 'formRow-tbody',
    add: addRow,
    // Does nothing while the table isn't on the page.
    showNone(id, repeatIndex): void {
      const table = containerOf(id, repeatIndex);
      if (table) lineUpTables(table);
    },
    hasColumns: true,
  },
  mount: lineUpTables,
  helpers: { formRowHeaders, formRowEntry },
  actions: [
    { action: 'delete', on: 'click', at: 'formRow-delete', records, run: remove },
    { action: 'repeat', on: 'click', at: 'formRow-repeat', records, run: repeat },
  ],
});
