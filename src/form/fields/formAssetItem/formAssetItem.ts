/*
 * Defines the field that holds one asset: how it is drawn, when its answer is missing and what a
 * click on its search button runs. That click leads to pickAsset, which comes back to the two
 * operations here through openForm.objects.
 */
import { attribute } from '../../../shell/template-helpers';
import { lacksID } from '../../answers/missing';
import type { AnswerRecord, FormElement } from '../../types';
import { fieldType, silent } from '../field-type';
import { type AssetValue, appendAssetData, displayText, setData } from './answer';
import formObjectElem_formAssetItem from './formObjectElem_formAssetItem.hbs';
import { pickAsset } from './pick';
import tFormAssetItem from './tFormAssetItem.hbs';

export const formAssetItem = fieldType({
  type: 'formAssetItem',
  ...silent,
  cell: formObjectElem_formAssetItem,
  holdsAssets: true,
  missing: lacksID('id', 'Please select an asset.'),
  row: tFormAssetItem,
  shown(_element: FormElement, answer?: AnswerRecord): string {
    const { id, name } = (answer?.value ?? {}) as AssetValue;
    // Tests for null, not for emptiness: { id: 3001, name: '' } shows "Asset id#3001", an answer
    // without a name shows nothing.
    return id == null || name == null ? '' : attribute('value', displayText(id, name));
  },
  actions: [{ action: 'selectAsset', on: 'click', at: 'formAssetItem-search', run: pickAsset }],
  operations: { setData, appendAssetData },
});
