/*
 * Describes a table of rows by what it holds: how it begins, what it counts and reports, and how
 * it is drawn. Its entries give the values, which are summed for a calculation. Once drawn, its
 * columns are lined up, and clicks in it lead to remove and repeat.
 */
import { getTemplate } from '../../../shell/templates';
import { sum } from '../../answers/amount';
import { settleSwitch } from '../../answers/flags';
import type { FormElement } from '../../types';
import { fieldType } from '../field-type';
import { countEntries, entryKeys, noEntries } from '../repeating';
import { remove, repeat } from './actions';
import { lineUpTables } from './line-up';
import { formRowEntry, formRowHeaders } from './rows';

const records = 'activeElement';

export const formRow = fieldType({
  type: 'formRow',
  empty: { opened: noEntries, prefilled: noEntries },
  values: countEntries,
  amount: sum,
  row(element: FormElement): string {
    // Both switches are settled before the template runs, since it is handed the same element with
    // the same content.
    settleSwitch(element.content, 'disableDelete');
    settleSwitch(element.content, 'disableNewRow');
    return getTemplate('tFormRow')(element);
  },
  mount: lineUpTables,
  helpers: { formRowHeaders, formRowEntry },
  report: { entries: entryKeys },
  actions: [
    { action: 'delete', on: 'click', at: 'formRow-delete', records, run: remove },
    { action: 'repeat', on: 'click', at: 'formRow-repeat', records, run: repeat },
  ],
});
