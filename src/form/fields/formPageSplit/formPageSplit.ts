import { drawNothing, fieldType } from '../field-type';

/** Shapes the printed report only. */
export const formPageSplit = fieldType({
  type: 'formPageSplit',
  row: drawNothing,
  cell: drawNothing,
});
