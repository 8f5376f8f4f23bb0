/*
 * Describes the recording field by its two buttons and its check for a missing answer alone; it
 * brings no templates, and updating its view changes nothing.
 */
import { lacksEntries } from '../../answers/missing';
import { fieldType } from '../field-type';
import { addFile, play, record } from './clip';

const on = 'click';
const records = 'activeElement';

export const formRecord = fieldType({
  type: 'formRecord',
  missing: lacksEntries('file', 'Recording is required..'),
  actions: [
    { action: 'begin', on, at: 'record-begin', records, run: record },
    { action: 'play', on, at: 'record-play', records, run: play, reads: true },
  ],
  operations: {
    addFile,
    /** The field looks the same whatever has been recorded. */
    updateView(_node: Element): void {},
  },
});
