import { drawNothing, fieldType, silent } from '../field-type';

/** Shapes the printed report only. */
export const formLineSpace = fieldType({
  type: 'formLineSpace',
  ...silent,
  row: drawNothing,
  cell: drawNothing,
});
