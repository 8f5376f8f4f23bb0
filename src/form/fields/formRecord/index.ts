import { fieldType } from '../field-type';

export const formRecord = fieldType({
  type: 'formRecord',
  operations: {
    /** The field looks the same whatever has been recorded. */
    updateView(_node: Element): void {},
  },
});
