/*
 * Describes the repeatable block to the form: how entries are added and shown, what its buttons do
 * and which operations others may call. The work on entries is done in paging, where the buttons
 * act on the entry on show.
 */
import { settleSwitch } from '../../answers/flags';
import tFormRepeatable from '../../page/tFormRepeatable.hbs';
import type { FormElement } from '../../types';
import { fieldType } from '../field-type';
import { repeatingType } from '../repeating';
import {
  addPage,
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
  ...repeatingType(tFormRepeatable),
  repeats: {
    bodyClass: 'formRepeatable-content',
    add: addPage,
    // The same switch stops the next button from making an entry after the last.
    takesEntries: ({ content }) => !settleSwitch(content, 'disableNewRow'),
    show: changePage,
    showNone: updateCounter,
  },
  helpers: {
    /** The place among the entries before any is on show. */
    displayFormRepeatablePage({ id, repeatedCount = '0' }: FormElement): string {
      // With three entries this gives "1/3"; updateCounter later writes the real place in the same
      // form, and "0/0" for none.
      const count = getMax(id, repeatedCount);
      return count > 0 ? `1/${count}` : '0/0';
    },
  },
  actions: [
    {
      action: 'delete',
      on: 'click',
      at: 'formRepeatable-delete',
      records,
      now: askAndRemove,
      run: remove,
    },
    { action: 'next', on: 'click', at: 'formRepeatable-next', records, run: next, reads: true },
    { action: 'back', on: 'click', at: 'formRepeatable-back', records, run: back, reads: true },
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
