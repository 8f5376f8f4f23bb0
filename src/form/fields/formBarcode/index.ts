import { attribute } from '../../../shell/template-helpers';
import { getTemplate } from '../../../shell/templates';
import { openForm } from '../../open-form';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';

interface CodeField extends FormElement {
  /** A list of assets has no room for the scan button and the details. */
  hideExtras?: boolean;
}

const isInAssetTable = ({ id }: FormElement): boolean =>
  openForm.formFlat[openForm.formSubheaders[id] ?? '']?.objecttype === 'formAsset';

export const formBarcode = fieldType({
  type: 'formBarcode',
  row(element: CodeField): string {
    element.hideExtras = false;
    return getTemplate('formObject_formBarcode')(element);
  },
  cell(element: CodeField): string {
    element.hideExtras = isInAssetTable(element);
    return getTemplate('formObjectElem_formBarcode')(element);
  },
  shown(_element: FormElement, answer?: AnswerRecord): string {
    const value = answer?.value as { text?: unknown } | undefined;
    return answer ? attribute('value', value?.text) : '';
  },
});
