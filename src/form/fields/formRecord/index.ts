import { lacksEntries } from '../../answers/missing';
import { fieldType } from '../field-type';

export const formRecord = fieldType({
  type: 'formRecord',
  missing: lacksEntries('file', 'Recording is required..'),
  operations: {
    /** The field looks the same whatever has been recorded. */
    updateView(_node: Element): void {},
  },
});
