/*
 * Describes the same type as formText.ts by its drawing, its values and its copy links alone, with
 * no page events and no storing.
 */
import { sameId } from '../../../core/values';
import { textValues } from '../../answers/answer-at';
import { link } from '../../definition/links';
import { fieldType } from '../field-type';
import { cell, row, shown } from './markup';

export const formText = fieldType({
  type: 'formText',
  index({ id, content }, { formCopyFromEvent }): void {
    if (!sameId(content.copyFrom, id)) link(formCopyFromEvent, content.copyFrom, id);
  },
  values: textValues,
  row,
  cell,
  shown,
});
