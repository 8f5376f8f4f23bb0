import { drawNothing, fieldType, silent } from '../field-type';

/** Shapes the printed report only. */
export const formPageSplit = fieldType({
  type: 'formPageSplit',
  ...silent,
  row: drawNothing,
  cell: drawNothing,
});
