import { drawNothing, fieldType } from '../field-type';

/** Shapes the printed report only. */
export const formLineSpace = fieldType({
  type: 'formLineSpace',
  row: drawNothing,
  cell: drawNothing,
});
