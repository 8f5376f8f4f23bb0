/*
 * Describes the repeatable block to the form: its drawing, its empty value, its count and sum, its
 * report entries and its buttons. Paging does the work behind the buttons and operations; deletion
 * asks through askAndRemove, which then has remove executed.
 */
import { getTemplate } from '../../../shell/templates';
import { sum } from '../../answers/amount';
import { settleSwitch } from '../../answers/flags';
import type { FormElement } from '../../types';
import { fieldType } from '../field-type';
import { countEntries, entryKeys, noEntries } from '../repeating';
import {
  askAndRemove,
  back,
  changePage,
  getMax,
  getNewEntryNumber,
  getNextEntry,
  getPreviousEntry,
  next,
  remove,
  updateCounter,
} from './paging';

const records = 'activeElement';

export const formRepeatable = fieldType({
  type: 'formRepeatable',
  empty: { opened: noEntries, prefilled: noEntries },
  values: countEntries,
  amount: sum,
  // The results of both switches are dropped: they are settled for their effect on the content,
  // before the template gets the element.
  row(element: FormElement): string {
    settleSwitch(element.content, 'disableDelete');
    settleSwitch(element.content, 'disableNewRow');
    return getTemplate('tFormRepeatable')(element);
  },
  helpers: {
    /** The place among the entries before any is on show. */
    displayFormRepeatablePage({ id, repeatedCount = '0' }: FormElement): string {
      // Two entries give "1/2", as nothing tells yet which is on show; updateCounter writes the
      // true place later.
      const count = getMax(id, repeatedCount);
      return count > 0 ? `1/${count}` : '0/0';
    },
  },
  report: { entries: entryKeys },
  actions: [
    {
      action: 'delete',
      on: 'click',
      at: 'formRepeatable-delete',
      records,
      now: askAndRemove,
      run: remove,
    },
    { action: 'next', on: 'click', at: 'formRepeatable-next', records, run: next },
    { action: 'back', on: 'click', at: 'formRepeatable-back', records, run: back },
  ],
  operations: {
    updateCounter,
    getMax,
    getPreviousEntry,
    getNextEntry,
    getNewEntryNumber,
    changePage,
  },
});
