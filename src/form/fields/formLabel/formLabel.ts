import { fieldType } from '../field-type';
import { fillMentions } from './mentions';
import { formLabelHelper, formLabelStyler } from './text';

export const formLabel = fieldType({
  type: 'formLabel',
  mount: fillMentions,
  helpers: { formLabelHelper, formLabelStyler },
});
