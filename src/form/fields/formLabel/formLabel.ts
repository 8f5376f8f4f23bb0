/*
 * Registers the label: its helpers build the styled text with variables filled in, and
 * `fillMentions` adds the answers of other elements once the label is mounted.
 */
import { fieldType, silent } from '../field-type';
import formObject_formLabel from './formObject_formLabel.hbs';
import formObjectElem_formLabel from './formObjectElem_formLabel.hbs';
import { fillMentions } from './mentions';
import { formLabelHelper, formLabelStyler } from './text';

export const formLabel = fieldType({
  type: 'formLabel',
  ...silent,
  row: formObject_formLabel,
  cell: formObjectElem_formLabel,
  mount: fillMentions,
  helpers: { formLabelHelper, formLabelStyler },
});
