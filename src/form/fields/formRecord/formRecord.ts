/*
 * Describes the recording field to the form: its templates, its check for a missing answer and its
 * two buttons. A tap runs record or play, which store or read the file's name and redraw the field
 * through showState.
 */
import { lacksEntries } from '../../answers/missing';
import { openForm } from '../../open-form';
import type { FormElement, RepeatIndex } from '../../types';
import { fieldType, silent } from '../field-type';
import { addFile, play, record } from './clip';
import './recording-field.css';
import formObject_formRecord from './formObject_formRecord.hbs';
import formObjectElem_formRecord from './formObjectElem_formRecord.hbs';
import { showState, stateOf } from './state';

const on = 'click';
const records = 'activeElement';

export const formRecord = fieldType({
  type: 'formRecord',
  ...silent,
  row: formObject_formRecord,
  cell: formObjectElem_formRecord,
  missing: lacksEntries('file', 'Recording is required..'),
  actions: [
    { action: 'begin', on, at: 'record-begin', records, run: record },
    { action: 'play', on, at: 'record-play', records, run: play, reads: true },
  ],
  helpers: {
    // Takes its text from stateOf, as showState does, so a freshly drawn field and a redrawn one
    // agree.
    getRecordingState: ({ id }: FormElement, repeatedCount: RepeatIndex): string =>
      stateOf({ id, repeatedCount }),
  },
  operations: {
    addFile,
    updateView: (node: Element): void => showState(openForm.getElement(node)),
  },
});
