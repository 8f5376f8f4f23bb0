/*
 * Defines the field for an asset with its row, its check for a missing id and the text it shows,
 * which is the stored name.
 */
import { attribute } from '../../../shell/template-helpers';
import { getTemplate } from '../../../shell/templates';
import { lacksID } from '../../answers/missing';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';

export const formAssetItem = fieldType({
  type: 'formAssetItem',
  missing: lacksID('id', 'Please select an asset.'),
  // The template is looked up at each drawing, not when this module loads.
  row: (element: FormElement): string => getTemplate('tFormAssetItem')(element),
  shown(_element: FormElement, answer?: AnswerRecord): string {
    const { id, name } = (answer?.value ?? {}) as { id?: unknown; name?: unknown };
    return id == null || name == null ? '' : attribute('value', name);
  },
});
