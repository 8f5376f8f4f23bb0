import { attribute } from '../../../shell/template-helpers';
import { getTemplate } from '../../../shell/templates';
import { lacksID } from '../../answers/missing';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType } from '../field-type';
import { type AssetValue, appendAssetData, displayText, setData } from './answer';
import { pickAsset } from './pick';

export const formAssetItem = fieldType({
  type: 'formAssetItem',
  holdsAssets: true,
  missing: lacksID('id', 'Please select an asset.'),
  row: (element: FormElement): string => getTemplate('tFormAssetItem')(element),
  shown(_element: FormElement, answer?: AnswerRecord): string {
    const { id, name } = (answer?.value ?? {}) as AssetValue;
    return id == null || name == null ? '' : attribute('value', displayText(id, name));
  },
  actions: [{ action: 'selectAsset', on: 'click', at: 'formAssetItem-search', run: pickAsset }],
  operations: { setData, appendAssetData },
});
